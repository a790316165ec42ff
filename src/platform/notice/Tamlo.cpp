/*
 * Holds the one shared Tamlo client, the conversions its calls need, and the list of operations by
 * which the phone reaches TamloHandler.
 */
#include "platform/notice/Tamlo.hpp"

#include "base/Codec.hpp"
#include "base/Text.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(TamloHandler)

std::shared_ptr<Tamlo>& Tamlo::Instance()
{
    static std::shared_ptr<Tamlo> instance = std::make_shared<TamloAndroid>();
    return instance;
}

// A time 1.5 seconds after UnixEpoch gives 1500; fractions of a millisecond are cut off. No time
// zone is applied.
int64_t Tamlo::ConvertUnixTime(Time time) { return (time - UnixEpoch).Ticks / (TicksPerSecond / 1000); }

void TamloAndroid::NotificationRegist(
    const std::string& message, SendOS os, const std::map<std::string, std::string>& option)
{
    Map<Text, Text> texts;
    for (const auto& [name, value] : option)
        texts[name] = value;
    _class.Call("registNotification", message, std::string(NameOf(os)), ToJson(texts));
}

void TamloHandler::Bind(SceneFields& fields)
{
    // Phone::Tell finds an operation by its name among these, so one left out can't be reached.
    fields.BindOperations(this,
        NAMED(&TamloHandler::OnDeviceTokenReceived, &TamloHandler::OnDeviceTokenReceiveError,
            &TamloHandler::OnDeviceTokenRegistered, &TamloHandler::OnRemoteNotificationReceived,
            &TamloHandler::OnTamloDebugMessage));
}

} // namespace App
