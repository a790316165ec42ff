// What has to be so for an element of an ability to work, and for whom and where it works at all.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/ability_names.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/common_names.hpp"

#include <string>

namespace App
{

bool IsValidValue(const MstAbilityConditionRecord& condition, int64_t value);
bool IsValidValue(const MstAbilityConditionRecord& condition, float value);
bool IsContainAttribution(
    const MstAbilityConditionRecord* condition, const MasterdataAccessor& master, MstAttributionEnum attribution);
std::string GetText(
    const MstAbilityConditionRecord* condition, const MasterdataAccessor& master = MasterdataAccessor::Instance());

bool IsValid(const MstAbilityLimitRecord* limit, int64_t styleId, MstEventTypeEnum eventType);
std::string GetText(
    const MstAbilityLimitRecord* limit, const MasterdataAccessor& master = MasterdataAccessor::Instance());

} // namespace App
