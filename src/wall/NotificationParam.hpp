#pragma once
#include "core/App.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/wall_defense.hpp"

namespace App
{

// Who has done what to a foe that is gone, as chores count it: any boss among the weak ones is a weak one.
struct NotificationParam
{
    NotificationParam() = default;
    explicit NotificationParam(const WalldefenseHelpNotification* notification); // none: nobody did anything

    MstWdEnemyTypeEnum EnemyType{};
    int64_t MvpUserId = 0, SearcherUserId = 0, FinisherUserId = 0;
    bool NeedMissionCountUpSearch = false;
};

} // namespace App
