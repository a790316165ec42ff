/*
 * Passes a player's milestones on to AttributionManager and drops them silently while that manager
 * is absent or not initialized. Initialize has to come first, with the user id already in
 * NetworkManager. The other functions go through Started, which gives null until then.
 */
#include "platform/services/AppAttribution.hpp"

#include "core/define/LinkDefine.hpp"
#include "net/NetworkManager.hpp"
#include "platform/services/AttributionManager.hpp"

namespace App::AppAttribution
{

namespace
{

Handle<AttributionManager> Started() // none before the first login
{
    const auto manager = AttributionManager::Instance();
    return manager && manager->IsInitialized() ? manager : nullptr;
}

} // namespace

void Initialize(bool isRegisterUser)
{
    const auto manager = AttributionManager::Instance();
    // A repeated call ends here, so a registration is reported only by the call that initializes
    // the manager.
    if (!manager || manager->IsInitialized())
        return;
    manager->Initialize(std::string(AttributionDefine::DeveloperKey()), std::string(AttributionDefine::AppStoreId),
        NetworkManager::UserId);
    if (isRegisterUser)
        manager->SendRegisterAccount();
}

void CompleteTutorial()
{
    if (const auto manager = Started())
        manager->SendCompleteTutorial();
}

void PurchaseView()
{
    if (const auto manager = Started())
        manager->SendPurchaseView();
}

void Purchase(const std::string& productId, const AppPurchase::Product& product)
{
    const auto manager = Started();
    if (manager && !productId.empty())
        manager->SendPurchase(productId, product.PriceAmount, product.PriceCurrencyCode, 1);
}

} // namespace App::AppAttribution
