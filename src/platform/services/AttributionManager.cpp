/*
 * Writes attribution events as lines of text into the "attribution" note. Initialize notes the app
 * and the player, then listens for the device token. The Send methods end in SendCustomEvent,
 * which puts an event and its values on one line.
 */
#include "platform/services/AttributionManager.hpp"

#include "engine/ComponentClass.hpp"
#include "platform/notice/NotificationManager.hpp"
#include "platform/phone/Phone.hpp"

#include <charconv>

namespace App
{

HOVRA_COMPONENT(AttributionManager)

namespace
{

void Note(const std::string& line) { Phone::Note("attribution", line); }

// to_chars ignores the locale and writes the shortest text that reads back as the same number:
// 4.99 stays "4.99", never "4,99". That always fits into 64 characters.
std::string WithPoint(double number) // whatever the device's language
{
    char text[64];
    const auto [end, error] = std::to_chars(text, text + sizeof(text), number);
    return {text, end};
}

} // namespace

// A service would take the key; a book on this machine must not have it.
void AttributionManager::Initialize(const std::string&, const std::string& appId, int64_t userId)
{
    if (std::exchange(_initialized, true))
        return;
    Note("begins" + (appId.empty() ? "" : " for " + appId));
    SetUserId(userId);
    const auto notifications = NotificationManager::Instance();
    if (!notifications)
        return;
    notifications->DeviceTokenReceived.Add({this, &AttributionManager::OnDeviceTokenReceived});
    // A token that came before the subscription would otherwise be missed.
    if (!notifications->DeviceToken.empty())
        OnDeviceTokenReceived(notifications->DeviceToken);
}

void AttributionManager::SetUserId(int64_t userId) { Note("player " + std::to_string(userId)); }

void AttributionManager::OnDeviceTokenReceived(const std::string& deviceToken)
{
    // The exchange stores the new token and compares the one before it, so a repeated token adds
    // no line.
    if (std::exchange(_latestRequestDeviceToken, deviceToken) != deviceToken)
        Note("device " + deviceToken);
}

void AttributionManager::SendPurchase(
    const std::string& productId, double revenue, const std::string& currency, int32_t quantity)
{
    SendCustomEvent("af_purchase",
        {{"af_content_id", productId}, {"af_currency", currency}, {"af_revenue", WithPoint(revenue)},
            {"af_quantity", std::to_string(quantity)}});
}

void AttributionManager::SendCustomEvent(const std::string& eventName, const Values& param)
{
    // The map sorts by name, whatever order the caller wrote: "af_purchase af_content_id=gem
    // af_currency=USD af_quantity=1 af_revenue=4.99".
    std::string line = eventName;
    for (const auto& [name, value] : param)
        line += " " + name + "=" + value;
    Note(line);
}

} // namespace App
