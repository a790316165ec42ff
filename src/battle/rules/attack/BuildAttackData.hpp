// Attacks as they leave whoever makes them. What they do is up to the target: EntityStatus::ExecAttackData.
#pragma once
#include "battle/rules/attack/AttackData.hpp"

namespace App
{

AttackData BuildAttackData(EntityStatus* attacker);
// One blow of a skill. Only the last one brings whatever isn't damage. A barrier that the skill feeds on is gone.
AttackData BuildAttackData(
    EntityStatus& attacker, const MstSkillRecord& skill, int64_t motionDamageRate, bool isLastHit);
// Of a counter or a pursuit; 0 for no attributions.
AttackData BuildAttackDataCustom(EntityStatus* attacker, int64_t rateValue, int64_t attributionSetKeyId);
// One element that always works, and always hits.
AttackData BuildAttackDataElement(
    EntityStatus* attacker, const OverrideValue& element, int64_t turn = 0, Ref<AbilityElementData> ability = nullptr);

AttackData BuildAttackDataPercentageDamage(EntityStatus* attacker, int64_t rateValue); // of what is left
AttackData BuildAttackDataHeal(EntityStatus* attacker, int64_t rateValue, int64_t addValue,
    MstCharaStatusTypeEnum targetParam, MstBattleExtraPointTypeEnum extraPointType = {});
AttackData BuildAttackDataStatusAilment(EntityStatus* attacker, const EntityStatus* target,
    MstStatusAilmentEnum ailment, int64_t addValue, int64_t breakValue, int32_t overwrite);
AttackData BuildAttackDataDeath(EntityStatus& self); // takes everything that is left, barrier and all

MstPlayerSkillSlotEnum GetSkillSlotEnum(const EntityStatus* attacker, const MstSkillRecord& skill);
bool IsMatchWeaponAttribute(const EntityStatus* attacker); // whose weapon suits the coat

} // namespace App
