/*
 * Passes reminders on to NotificationManager, each under the number of its kind, so that it can be
 * cancelled by kind later. Initialize() must have succeeded after a login before Schedule() does
 * anything; cancelling only needs the instance.
 */
#include "platform/notice/AppNotification.hpp"

#include "engine/ComponentClass.hpp"
#include "hub/HubBase.hpp"
#include "platform/notice/NotificationManager.hpp"
#include "records/master/home.hpp"

namespace App
{

HOVRA_COMPONENT(AppNotification)

void AppNotification::Initialize()
{
    const auto self = Instance();
    // Before the login the flag stays false, so a later call can still succeed; after the first
    // success further calls do nothing.
    if (!self || self->_isInitialized || !Hub()->IsLogin)
        return;
    self->_isInitialized = true;
    NotificationManager::AutoRefreshDeviceToken = true;
    NotificationManager::RequestDeviceToken();
}

void AppNotification::Schedule(MstNotificationLocalEnum localType, Time time, const std::string& msg)
{
    const auto self = Instance();
    if (self && self->_isInitialized && !msg.empty())
        NotificationManager::RegisterLocal(int32_t(localType), msg, time, 1, {});
}

void AppNotification::CancelSchedule(MstNotificationLocalEnum localType)
{
    if (Instance())
        NotificationManager::UnRegisterLocal(int32_t(localType));
}

void AppNotification::CancelAll()
{
    // Walks the enum itself, so a newly added kind is cancelled without a change here.
    for (const EnumMember& localType : ValuesOf<MstNotificationLocalEnum>())
        if (localType.Value != int64_t(MstNotificationLocalEnum::Invalid))
            CancelSchedule(MstNotificationLocalEnum(localType.Value));
}

} // namespace App
