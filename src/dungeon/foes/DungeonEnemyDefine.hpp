#pragma once
#include <cstdint>

namespace App::DungeonEnemyDefine
{

enum class ActionStatus : int32_t // what the sign over a foe says
{
    None,
    FoundPlayer,
    CallEnemy,
    Support, // it was called
    NotFoundPlayer // somebody is there, and can't be seen
};

constexpr bool IsAlarmed(ActionStatus status)
{
    return status == ActionStatus::FoundPlayer || status == ActionStatus::CallEnemy || status == ActionStatus::Support;
}

} // namespace App::DungeonEnemyDefine
