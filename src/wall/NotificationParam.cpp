/*
 * Copies a help notification into plain values and folds the weak boss types into Weak, so that
 * they count as one; without a notification the defaults stay.
 */
#include "wall/NotificationParam.hpp"

#include "data/queries/event/MstWdRecordExtensions.hpp"

namespace App
{

NotificationParam::NotificationParam(const WalldefenseHelpNotification* notification)
{
    if (!notification)
        return;
    EnemyType = IsAnyWeakBoss(notification->EnemyType) ? MstWdEnemyTypeEnum::Weak : notification->EnemyType;
    MvpUserId = notification->MvpUserId;
    SearcherUserId = notification->SearcherUserId;
    FinisherUserId = notification->FinisherUserId;
    NeedMissionCountUpSearch = notification->NeedMissionCountUpSearch;
}

} // namespace App
