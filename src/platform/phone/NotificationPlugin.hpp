#pragma once
#include "platform/phone/Phone.hpp"
#include "records/user/phone.hpp"

namespace App
{

// What the phone tells of itself to those who send notices.
class NotificationPlugin final : public PhonePlugin
{
public:
    static constexpr const char* ClassName = "com.drell.qel.qelnotification.NotificationManager";
    NotificationPlugin();
};

// The phone's notices. No one shows them here: those that wait stand in a file, each until its time or until it is
// withdrawn. What would go out to the push service is written down.
class PushPlugin final : public PhonePlugin
{
public:
    static constexpr const char* ClassName = "com.drell.tamlo.TamloUtil";
    PushPlugin();

    static List<Ref<PhoneReminder>> GetReminders();

private:
    static void SetReminders(const List<Ref<PhoneReminder>>& reminders);
    bool _isHidden = false;
};

// By which the phone's side tells this device from others.
std::string GetDeviceId();

} // namespace App
