/*
 * Lets a thing on the field be targeted only when its stance exists and agrees.
 */
#include "battle/rules/status/ObjectEntityStatus.hpp"

#include "battle/rules/status/Stance.hpp"

namespace App
{

bool ObjectEntityStatus::IsValidTarget(const CombatantView& attacker, MstSkillTargetEnum target) const
{
    return Stance() && Stance()->IsOpenTo(attacker, target);
}

} // namespace App
