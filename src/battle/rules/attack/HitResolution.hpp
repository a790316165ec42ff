// What an attack does to its target, all at once: also what comes back, and whatever else it sets off.
#pragma once
#include "battle/rules/attack/AttackData.hpp"

namespace App
{

void ResolveAttack(EntityStatus& target, AttackData& attack);

// ---- resistances, per ten thousand

bool IsResistDebuff(const EntityStatus& target, MstCharaStatusTypeEnum statusType); // a draw
int64_t GetDefenseByStatusAilment(const EntityStatus& target, MstStatusAilmentEnum ailment);
int64_t GetDefenseByProcType(const EntityStatus& target, MstProcTypeEnum procType);

} // namespace App
