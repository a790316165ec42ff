// What skills and abilities make of somebody for some turns, with the words that float up.
#pragma once
#include "battle/rules/attack/AttackData.hpp"
#include "hub/battle/BattleBasicData.hpp"

namespace App
{

void AddInitialStatusEffect(EntityStatus* target, const InitialStatusEffect& effect);
void AddStatusEffectBySkillElement(EntityStatus& target, EntityStatus* sender, const SkillElementData& element);
void AddStatusEffectByAbility(EntityStatus& target, EntityStatus* sender, const Ref<AbilityElementData>& ability);
// Gives somebody an element of an ability; nothing for an unknown one.
void AddAbilityElement(EntityStatus* target, int64_t abilityElementId, int64_t turn);

// The picture's name in its container: "0910_Poison", "Atr01_Fire", "340_Buff"; empty for none.
std::string GetStatusEffectSprite(const StatusEffectData& effect, bool commonIcon);

} // namespace App
