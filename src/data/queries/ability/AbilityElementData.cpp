/*
 * Turns the ids in an ability element into numbers, names and texts. Rows are looked up by id at
 * the time of each call and not kept, so the struct itself holds ids, level bonuses and counters
 * only. Numbers are the row's value plus the matching field of the bonus, while kinds come from
 * the row alone. Texts go to the free functions for element rows, which get the same bonus.
 */
#include "data/queries/ability/AbilityElementData.hpp"

#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "records/master/ability.hpp"

namespace App
{

Ref<const MstAbilityElementRecord> AbilityElementData::GetAbilityElementRecord(Master master) const
{
    return master.Get<MstAbilityElementRecord>().Get(AbilityElementId);
}

Ref<const MstAbilityRecord> AbilityElementData::GetAbilityRecord(Master master) const
{
    // Id 0 marks an element given without an ability, so the table isn't asked for it; callers get
    // no row and read empty names through FieldOf.
    return AbilityId == 0 ? nullptr : master.Get<MstAbilityRecord>().Get(AbilityId);
}

int64_t AbilityElementData::RateValue(Master master) const
{
    // A missing row counts as 0, which leaves the bonus alone: a row with 500 and a bonus of 50
    // give 550, no row gives 50. The other sums below work alike.
    return FieldOf(GetAbilityElementRecord(master), &MstAbilityElementRecord::RateValue) + AdditionalValue.RateValue;
}

int64_t AbilityElementData::AddValue(Master master) const
{
    return FieldOf(GetAbilityElementRecord(master), &MstAbilityElementRecord::AddValue) + AdditionalValue.AddValue;
}

int64_t AbilityElementData::Turn(Master master) const
{
    return FieldOf(GetAbilityElementRecord(master), &MstAbilityElementRecord::Turn) + AdditionalValue.Turn;
}

int64_t AbilityElementData::LotteryAction(Master master) const
{
    return FieldOf(GetAbilityElementRecord(master), &MstAbilityElementRecord::LotteryAction)
        + AdditionalValue.LotteryAction;
}

int64_t AbilityElementData::ActionNum(Master master) const
{
    return FieldOf(GetAbilityElementRecord(master), &MstAbilityElementRecord::ActionNum) + AdditionalValue.ActionNum;
}

MstAbilityEffectEnum AbilityElementData::Effect(Master master) const
{
    return FieldOf(GetAbilityElementRecord(master), &MstAbilityElementRecord::Effect);
}

MstCharaStatusTypeEnum AbilityElementData::TargetParam(Master master) const
{
    return FieldOf(GetAbilityElementRecord(master), &MstAbilityElementRecord::TargetParam);
}

List<MstAttributionEnum> AbilityElementData::AttributionEnums(Master master) const
{
    return GetAttributions(GetAbilityElementRecord(master), master);
}

std::string AbilityElementData::DisplayName(Master master) const
{
    // The order matters: an override wins even when an ability is set, and only an element without
    // an ability falls back to its own short text.
    if (!OverrideDisplayName.empty())
        return OverrideDisplayName;
    return AbilityId == 0 ? ShortText() : FieldOf(GetAbilityRecord(master), &MstAbilityRecord::DisplayName);
}

std::string AbilityElementData::DisplayText(Master master) const
{
    return FieldOf(GetAbilityRecord(master), &MstAbilityRecord::DisplayText);
}

std::string AbilityElementData::ShortText() const { return GetShortText(GetAbilityElementRecord(), AdditionalValue); }
std::string AbilityElementData::FullText() const { return GetFullText(GetAbilityElementRecord(), AdditionalValue); }

} // namespace App
