#pragma once
#include "engine/Maths.hpp"

namespace App
{

// A foe that the player has bumped into.
struct EncountInfo
{
    int32_t SymbolNo = 0;
    int32_t Lv = 0;
    Engine::Vector3 Forward, EnemyPos; // of the foe
    bool IsNormalAttack = false, IsDashAttack = false; // the player struck it
};

} // namespace App
