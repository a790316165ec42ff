#include "shop/ShopManager.hpp"

#include "core/Message.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/HubBase.hpp"
#include "platform/purchase/AppPurchase.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

void ShopManager::Join() { AppPurchase::ShowPurchaseSuccessDialog = &ShopManager::ShowPurchaseSuccessDialog; }

Routine ShopManager::CheckIncompletePurchase()
{
    const Handle<AppPurchase> purchase = AppPurchase::Instance();
    if (!purchase || !IsPrologueFinish(&Hub()->User()))
        co_return;
    purchase->BuyCallback = {};
    if (!purchase->IsInitialized)
        co_return;
    if (purchase->HasPurchaseTransaction())
        co_yield DialogManager::OpenNotice(Message::Get(MstMessageTypeEnum::RemainingPurchaseTitle),
            Message::Get(MstMessageTypeEnum::RemainingPurchaseMessage));
    co_yield purchase->CompleteRemainingPurchase();
}

Routine ShopManager::ShowPurchaseSuccessDialog(std::string title)
{
    using enum MstMessageTypeEnum;
    return DialogManager::OpenNotice(Message::Get(PurchaseSuccessTitle),
        title.empty() ? Message::Get(PurchaseSuccess) : Message::Get(PurchaseSuccessMessage, {title}));
}

} // namespace App
