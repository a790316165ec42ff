// Abilities that wait for something to happen.
#pragma once
#include "battle/rules/status/EntityStatus.hpp"

namespace App
{

// Everything of somebody that waits for the trigger; `other` is whom that is about. Returns what has worked.
EntityStatus::Abilities InvokeAbility(
    EntityStatus& owner, MstAbilityTriggerEnum trigger, EntityStatus* other = nullptr);
// Of those that wait for an attack, what works on each one hit.
EntityStatus::Abilities InvokeAbilityAttackOther(EntityStatus& owner, EntityStatus& other);
// One element on one target; whether it has worked.
bool InvokeAbilityElementData(EntityStatus& owner, const Ref<AbilityElementData>& element, EntityStatus* target);

} // namespace App
