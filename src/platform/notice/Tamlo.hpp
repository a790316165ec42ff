/*
 * Defines the client for the push service and the component that hears its answers. Tamlo is the
 * interface, with defaults that do nothing; TamloAndroid turns each method into one named
 * operation of a phone class. The replies don't come back as return values: the phone calls an
 * operation of TamloHandler by name, which passes the text to a static delegate.
 * NotificationManager stands at both ends, calling Tamlo::Instance() and filling delegates.
 */
#pragma once
#include "base/Time.hpp"
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "platform/phone/Phone.hpp"

#include <map>
#include <memory>
#include <string>

namespace App
{

// The client of the makers' push service, whose library on the phone also keeps the notices of the game itself.
class Tamlo
{
public:
    // Counts on from 1, so Android is 2 and iOSAndAndroidAndKindle is 5. The table at the end of
    // the file repeats these numbers and must change along with them.
    enum class SendOS
    {
        iOS = 1,
        Android,
        iOSAndAndroid,
        iOSKindle,
        iOSAndAndroidAndKindle
    };
    // Returns the pointer itself by reference, so another client can be put in its place, and
    // callers that ask anew each time get that one. It must not be set to null:
    // NotificationManager uses it unchecked.
    static std::shared_ptr<Tamlo>& Instance();

    virtual ~Tamlo() = default;
    // The defaults from here on let a client override only what it supports; without an override,
    // notices count as not hidden.
    virtual bool IsNotificationHidden() { return false; }
    virtual void HideNotification(bool /* isHidden */) {}
    virtual void RequestDeviceToken() {}
    virtual void DeviceRegist(const std::string& /* deviceToken */, const std::string& /* appId */,
        const std::string& /* secretKey */, const std::string& /* guid */, const std::string& /* vonskId */)
    {
    }
    virtual void DeviceUnregist() {}
    virtual void MessageRegist(const std::string& /* senderGuid */, const std::string& /* receiverGuids */,
        const std::string& /* message */, const std::string& /* launchOption */)
    {
    }
    virtual void MessageToVonskIds(const std::string& /* senderGuid */, const std::string& /* receiverVonskIds */,
        const std::string& /* message */, const std::string& /* launchOption */)
    {
    }
    virtual void MessageCounter(const std::string& /* messageId */) {}
    virtual void TagRegist(const std::string& /* tags */, const std::string& /* guid */) {}
    virtual void TagRegist(int32_t /* tag */, int32_t /* index */, const std::string& /* guid */) {}
    virtual void NotificationRegist(
        const std::string& /* message */, SendOS /* os */, const std::map<std::string, std::string>& /* option */)
    {
    }
    virtual void RegisterLocalPush(int32_t /* pushId */, const std::string& /* message */, Time /* time */,
        const std::string& /* sound */, int32_t /* badge */)
    {
    }
    virtual void UnregisterLocalPush(int32_t /* pushId */) {}

    static int64_t ConvertUnixTime(Time time); // in milliseconds
};

class TamloAndroid final : public Tamlo
{
public:
    bool IsNotificationHidden() override { return _class.Call<bool>("isNotificationHidden"); }
    void HideNotification(bool isHidden) override { _class.Call("hideNotification", isHidden); }
    void RequestDeviceToken() override { _class.Call("requestDeviceToken"); }
    void DeviceRegist(const std::string& deviceToken, const std::string& appId, const std::string& secretKey,
        const std::string& guid, const std::string& vonskId) override
    {
        // The order matters, since all five are texts and a swap would go unnoticed. PushPlugin
        // writes down only the operation's name, not these values.
        _class.Call("registDevice", deviceToken, appId, secretKey, guid, vonskId);
    }
    void DeviceUnregist() override { _class.Call("unregistDevice"); }
    void MessageRegist(const std::string& senderGuid, const std::string& receiverGuids, const std::string& message,
        const std::string& launchOption) override
    {
        _class.Call("sendMessage", senderGuid, receiverGuids, message, launchOption);
    }
    void MessageToVonskIds(const std::string& senderGuid, const std::string& receiverVonskIds,
        const std::string& message, const std::string& launchOption) override
    {
        _class.Call("sendMessageToVonskIds", senderGuid, receiverVonskIds, message, launchOption);
    }
    void MessageCounter(const std::string& messageId) override { _class.Call("sendMessageCounter", messageId); }
    void TagRegist(const std::string& tags, const std::string& guid) override { _class.Call("registTags", tags, guid); }
    void TagRegist(int32_t tag, int32_t index, const std::string& guid) override
    {
        // Needs a name of its own beside registTags: a plugin keeps its operations by name alone,
        // so C++ overloads can't share one.
        _class.Call("registSingleTag", tag, index, guid);
    }
    void NotificationRegist(
        const std::string& message, SendOS os, const std::map<std::string, std::string>& option) override;
    void RegisterLocalPush(
        int32_t pushId, const std::string& message, Time time, const std::string& sound, int32_t badge) override
    {
        // The time must go out as int64_t. A plugin reads each argument by its exact type, and an
        // int32_t here would arrive as 0.
        _class.Call("registerLocalPush", pushId, message, ConvertUnixTime(time), sound, badge);
    }
    void UnregisterLocalPush(int32_t pushId) override { _class.Call("unregisterLocalPush", pushId); }

private:
    // Looked up once, when the client is made, and held from then on, so a plugin given to
    // Phone::SetClass later isn't seen by this client. If the lookup throws, the client isn't
    // made, and the next Tamlo::Instance() tries again.
    const PhoneObject _class = PhoneObject::Class("com.drell.tamlo.TamloUtil");
};

// Hears what the phone's side reports. Its object is called like the class.
class TamloHandler final : public QelComponent
{
public:
    // Static, so they can be filled before a handler exists, and whichever handler is told passes
    // the text to the same receiver.
    static inline Callback<void(std::string)> deviceTokenReceivedDelegate, deviceTokenReceiveErrorDelegate,
        deviceTokenRegisteredDelegate, remoteNotificationReceivedDelegate, tamloDebugMessageDelegate;

private:
    void Bind(SceneFields& fields) override;
    // This and the four below take a single const std::string&, the form that Phone::Tell looks
    // for.
    void OnDeviceTokenReceived(const std::string& token) { deviceTokenReceivedDelegate(token); }
    void OnDeviceTokenReceiveError(const std::string& error) { deviceTokenReceiveErrorDelegate(error); }
    void OnDeviceTokenRegistered(const std::string& token) { deviceTokenRegisteredDelegate(token); }
    void OnRemoteNotificationReceived(const std::string& json) { remoteNotificationReceivedDelegate(json); }
    void OnTamloDebugMessage(const std::string& message) { tamloDebugMessageDelegate(message); }
};

} // namespace App

// Stands outside the namespace, hence the full name of the enum.
ENUM_MEMBERS(App::Tamlo::SendOS, {"iOS", 1}, {"Android", 2}, {"iOSAndAndroid", 3}, {"iOSKindle", 4},
    {"iOSAndAndroidAndKindle", 5});
