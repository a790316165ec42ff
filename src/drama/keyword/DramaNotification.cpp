/*
 * Queues short notices and plays them one at a time, in the order they were added; a type without
 * an entry in _instances is dropped.
 */
#include "drama/keyword/DramaNotification.hpp"

#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DramaNotification)

void DramaNotification::AddNotification(const Ref<const DramaCommandNotification>& notification)
{
    if (!notification)
        return;
    const auto found = std::ranges::find(_instances, notification->Notification, &NotificationObject::Type);
    if (found == _instances.end())
        return;
    _notificationQueue.push_back(found->Player);
    // A notice leaves the queue only after its clip has ended, so a size of 1 means ShowAll is not
    // running. Later ones are picked up by its loop.
    if (_notificationQueue.size() == 1)
        Run(ShowAll());
}

Routine DramaNotification::ShowAll()
{
    while (!_notificationQueue.empty())
    {
        const Handle<ClipPlayer> notice = _notificationQueue.front();
        UIUtil::SetDisplay(notice, true);
        co_yield UIUtil::WaitForPlayAnimation(notice, "Default");
        UIUtil::SetDisplay(notice, false);
        _notificationQueue.pop_front();
    }
}

} // namespace App
