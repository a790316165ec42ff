// The elements of abilities, in words: the full text, a short one and the bare value.
#pragma once
#include "core/App.hpp"
#include "data/queries/ability/AbilityElementData.hpp"
#include "data/rules/QueryContext.hpp"

namespace App
{

// `additional` is what levels add. Empty for no element, and for one without a text.
std::string GetFullText(
    const MstAbilityElementRecord* element, const AdditionalValue& additional = {}, const QueryContext& context = {});
std::string GetShortText(
    const MstAbilityElementRecord* element, const AdditionalValue& additional = {}, const QueryContext& context = {});
std::string GetValueText(
    const MstAbilityElementRecord* element, const AdditionalValue& additional = {}, const QueryContext& context = {});
std::string GetArgText(const MstAbilityElementRecord* element, MstAbilityElementTextArgsEnum param,
    const AdditionalValue& additional = {}, const QueryContext& context = {});

bool IsNonPercentRateValue(const MstAbilityElementRecord& element);
bool IsRateValueForAddTargetParam(const MstAbilityElementRecord& element); // whether AddValue is shown in per cent

List<MstAttributionEnum> GetAttributions(const MstAbilityElementRecord* element, const MasterdataAccessor& master);
Ref<const MstAbilityCategoryRecord> GetAbilityCategoryRecord(
    const MstAbilityElementRecord* element, const MasterdataAccessor& master = MasterdataAccessor::Instance());
Ref<const MstAbilityCategoryRecord> GetAbilityCategoryRecord(
    MstAbilityEffectEnum effect, const MasterdataAccessor& master = MasterdataAccessor::Instance());

std::string GetDisplayName(
    MstAbilityTriggerEnum trigger, const MasterdataAccessor& master = MasterdataAccessor::Instance());
std::string GetDisplayName(
    MstAbilityTargetEnum target, const MasterdataAccessor& master = MasterdataAccessor::Instance());

} // namespace App
