/*
 * Leaves the question of a valid target to the ObjectActor; an entity without one is no target.
 */
#include "battle/status/ObjectEntityStatus.hpp"

#include "battle/objects/ObjectActor.hpp"

namespace App
{

bool ObjectEntityStatus::IsValidTarget(const CombatantView& attacker, MstSkillTargetEnum target) const
{
    const auto* object = dynamic_cast<const ObjectActor*>(EntityActor());
    return object && object->IsValidTarget(attacker, target);
}

} // namespace App
