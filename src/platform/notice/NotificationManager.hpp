#pragma once
#include "core/SingletonComponent.hpp"
#include "engine/SceneFields.hpp"
#include "platform/notice/Tamlo.hpp"

#include <optional>
#include <vector>

namespace App
{

// The game's side of the phone's notices. A phone that fails at them is no reason to stop playing: the failure is
// passed over, and a text is empty.
class NotificationManager final : public SingletonComponent<NotificationManager>
{
public:
    static constexpr const char* AndroidClassName = "com.drell.qel.qelnotification.NotificationManager";
    static inline bool AutoRefreshDeviceToken = false; // at every return to the game

    std::string DeviceToken; // as last reported
    Event<std::string> DeviceTokenReceived;
    Callback<void(std::string)> DeviceTokenRegistered, RemoteNotificationReceived;

    static std::string DeviceId() { return GetText("getDeviceId"); }
    static std::string OsVersion() { return GetText("getOsVersion"); }
    static std::string TimeZone() { return GetText("getTimeZone"); }
    static std::string Language() { return GetText("getLanguage"); }
    static void RequestDeviceToken();
    static void InitDefaultChannel();

    static void RegisterLocal(
        int32_t pushId, const std::string& message, Time pushTime, int32_t badge, const std::string& sound);
    static void UnRegisterLocal(int32_t pushId);
    void RegisterDevice(const std::string& appId, const std::string& secretKey, const std::string& guid) const;
    static void UnRegisterDevice();
    static void RegisterGlobal(const std::string& fromGuid, const std::string& toGuid, const std::string& message,
        const std::string& launchOption);
    static void RegisterTag(const std::string& tags, const std::string& guid);
    static void RegisterTag(int32_t tag, int32_t index, const std::string& guid);
    static bool IsHidden() { return Tamlo::Instance()->IsNotificationHidden(); }
    static void Hide(bool isHidden) { Tamlo::Instance()->HideNotification(isHidden); }
    std::vector<std::string> PopMids() { return std::exchange(_mids, {}); } // of notices that have come

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_autoHide)); }
    void OnSingletonAwake() override;
    void OnSingletonDestroy() override { _class = _plugin = {}; }
    void OnApplicationPause(bool isPaused);
    void RefreshMid();
    static const PhoneObject& Check();
    static std::string GetText(const char* operation);

    bool _autoHide = false; // no notices of this game while it is in front
    std::vector<std::string> _mids;
    static inline PhoneObject _class, _plugin;
};

} // namespace App
