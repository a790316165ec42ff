// When an element of an ability works, and what it costs whoever has it.
#pragma once
#include "battle/rules/status/EntityStatus.hpp"

namespace App
{

// `other` is whom it is about; a condition about somebody who isn't there holds. With the lottery a draw decides, too.
bool IsValid(const AbilityElementData& element, const EntityStatus* owner, const EntityStatus* other,
    bool isLotteryAction, const List<MstAttributionEnum>& attributions = {}, int64_t addLotteryAction = 0);
void Use(AbilityElementData& element, EntityStatus* owner);
void CheckAndUse(AbilityElementData& element, EntityStatus* owner); // an ailment is used when it comes

void AddConditionCount(AbilityElementData& element, const EntityStatus* owner, int32_t count);
void UpdateHitAttributionCount(AbilityElementData& element, const EntityStatus* owner, MstAttributionEnum attribution);

// Tells that it has worked.
void Announce(const AbilityElementData& element, EntityStatus* owner, bool isCutIn = false);

// Those with this effect that work now; each one is used.
std::vector<Ref<AbilityElementData>> GetValidAbility(EntityStatus& owner, const EntityStatus* other,
    MstAbilityEffectEnum effect, const List<MstAttributionEnum>& attributions = {}, int64_t addLotteryAction = 0);
Ref<AbilityElementData> GetValidGuts(EntityStatus& owner); // none without

} // namespace App
