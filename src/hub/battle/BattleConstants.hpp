#pragma once
#include <cstdint>

namespace App::BattleConstants
{

enum class BattleResultEnum : int32_t
{
    None, // not decided yet
    Win,
    Lose,
    Break, // out of time or turns
    TimeUp // caught by an escape's line
};

enum class VictoryConditions : int32_t
{
    Normal, // all enemies
    DefeatLeader
};

enum class SpawnType : int32_t
{
    All,
    Wave,
    Max
};

enum class EncountType : int32_t
{
    Normal,
    PreemptiveAttack,
    BackAttack,
    SurroundingsAttack,
    Max
};

enum class EncountDirection : int32_t
{
    Up,
    Down,
    Left,
    Right,
    Max
};

} // namespace App::BattleConstants
