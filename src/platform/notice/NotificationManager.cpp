/*
 * Carries the game's requests about notices to the phone and brings its news back. Requests go to
 * the plugin that Check() hands out or to Tamlo::Instance(), and a failure inside Try ends as a
 * warning in the log. News comes the other way, through static delegates of TamloHandler that
 * OnSingletonAwake() fills. What getMid yields gathers in _mids until PopMids() takes it.
 */
#include "platform/notice/NotificationManager.hpp"

#include "base/Log.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"

namespace App
{

HOVRA_COMPONENT(NotificationManager)

namespace
{

// Catches std::exception and whatever derives from it, which covers the errors that PhoneObject
// itself throws. A result has to be set up before the call, as in GetText(), where the text stays
// empty on failure.
template <class F>
void Try(F&& call)
{
    try
    {
        call();
    }
    catch (const std::exception& error)
    {
        Log::Warning("phone", "no notices: ", error.what());
    }
}

} // namespace

void NotificationManager::OnSingletonAwake()
{
    Scene::KeepForever(GetSceneObject());
    TamloHandler::deviceTokenReceivedDelegate = {this, [this](std::string token)
        {
            // Stored before the event goes out, so a listener can already use RegisterDevice().
            DeviceToken = token;
            DeviceTokenReceived(token);
        }};
    TamloHandler::deviceTokenRegisteredDelegate = {
        this, [this](std::string token) { DeviceTokenRegistered(std::move(token)); }};
    TamloHandler::remoteNotificationReceivedDelegate = {
        this, [this](std::string json) { RemoteNotificationReceived(std::move(json)); }};
    Background::OnChange.Add({this, &NotificationManager::OnApplicationPause});
    RefreshMid();
}

void NotificationManager::OnApplicationPause(bool isPaused)
{
    // On return isPaused is false, which gives Hide(true); on leaving, Hide(false).
    if (_autoHide)
        Hide(!isPaused);
    if (!isPaused && AutoRefreshDeviceToken)
        RequestDeviceToken();
    RefreshMid();
}

// Looks both up at first use and keeps them until OnSingletonDestroy() empties them. It can throw,
// so it is called inside Try.
const PhoneObject& NotificationManager::Check()
{
    if (!_class)
        _class = PhoneObject::Class(AndroidClassName);
    if (!_plugin)
        _plugin = _class.Call<PhoneObject>("getInstance");
    return _plugin;
}

std::string NotificationManager::GetText(const char* operation)
{
    std::string text;
    Try([&] { text = Check().Call<std::string>(operation); });
    return text;
}

void NotificationManager::RequestDeviceToken()
{
    Try([] { Check().Call("requestDeviceToken"); });
}

void NotificationManager::InitDefaultChannel()
{
    Try([] { Check().Call("initDefaultChannel"); });
}

void NotificationManager::RefreshMid()
{
    Try(
        [this]
        {
            // New entries go behind those not yet popped. The phone's list is cleared only after
            // the loop, because getMid goes by index.
            for (int32_t i = 0; i < Check().Call<int32_t>("getMidCount"); ++i)
                _mids.push_back(Check().Call<std::string>("getMid", i));
            Check().Call("clearMids");
        });
}

void NotificationManager::RegisterLocal(
    int32_t pushId, const std::string& message, Time pushTime, int32_t badge, const std::string& sound)
{
    // Sound and badge change places here: Tamlo takes the sound first.
    Try([&] { Tamlo::Instance()->RegisterLocalPush(pushId, message, pushTime, sound, badge); });
}

void NotificationManager::UnRegisterLocal(int32_t pushId)
{
    Try([&] { Tamlo::Instance()->UnregisterLocalPush(pushId); });
}

void NotificationManager::RegisterDevice(
    const std::string& appId, const std::string& secretKey, const std::string& guid) const
{
    // Without a reported token nothing is sent. The empty last argument is the vonskId.
    if (!DeviceToken.empty())
        Try([&] { Tamlo::Instance()->DeviceRegist(DeviceToken, appId, secretKey, guid, {}); });
}

void NotificationManager::UnRegisterDevice()
{
    Try([] { Tamlo::Instance()->DeviceUnregist(); });
}

void NotificationManager::RegisterGlobal(
    const std::string& fromGuid, const std::string& toGuid, const std::string& message, const std::string& launchOption)
{
    Try([&] { Tamlo::Instance()->MessageRegist(fromGuid, toGuid, message, launchOption); });
}

void NotificationManager::RegisterTag(const std::string& tags, const std::string& guid)
{
    Try([&] { Tamlo::Instance()->TagRegist(tags, guid); });
}

void NotificationManager::RegisterTag(int32_t tag, int32_t index, const std::string& guid)
{
    Try([&] { Tamlo::Instance()->TagRegist(tag, index, guid); });
}

} // namespace App
