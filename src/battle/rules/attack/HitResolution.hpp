// What an attack does to its target, all at once: also what comes back, and whatever else it sets off.
#pragma once
#include "battle/rules/attack/AttackData.hpp"

namespace App
{

void ResolveAttack(EntityStatus& target, AttackData& attack);

} // namespace App
