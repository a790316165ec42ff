#include "data/queries/skill/SkillElementData.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/skill/MstSkillElementRecordExtensions.hpp"
#include "records/master/battle.hpp"

namespace App
{

namespace
{

template <class V>
V EffectiveValue(const SkillElementData& data, V OverrideValue::* ofOverride, V MstSkillElementRecord::* ofRow)
{
    const V value = data.OverrideValue.*ofOverride;
    return value != V() ? value : FieldOf(data.GetSkillElementRecord(), ofRow);
}

int64_t WithBonus(const SkillElementData& data, int64_t OverrideValue::* ofOverride,
    int64_t MstSkillElementRecord::* ofRow, int64_t bonus)
{
    const int64_t value = data.OverrideValue.*ofOverride;
    if (value != 0)
        return value + bonus;
    const auto row = data.GetSkillElementRecord();
    return row ? row->*ofRow + bonus : 0;
}

} // namespace

Ref<const MstSkillElementRecord> SkillElementData::GetSkillElementRecord(const MasterdataAccessor& master) const
{
    return master.Get<MstSkillElementRecord>().Get(SkillElementId);
}

MstSkillEffectEnum SkillElementData::Effect() const
{
    return EffectiveValue(*this, &App::OverrideValue::Effect, &MstSkillElementRecord::Effect);
}

MstStatusAilmentEnum SkillElementData::StatusAilment() const
{
    return EffectiveValue(*this, &App::OverrideValue::StatusAilment, &MstSkillElementRecord::StatusAilment);
}

MstProcTypeEnum SkillElementData::ProcTypeEnum() const
{
    return EffectiveValue(*this, &App::OverrideValue::ProcTypeEnum, &MstSkillElementRecord::ProcType);
}

MstCharaStatusTypeEnum SkillElementData::TargetParam() const
{
    return EffectiveValue(*this, &App::OverrideValue::TargetParam, &MstSkillElementRecord::TargetParam);
}

MstBattleExtraPointTypeEnum SkillElementData::ExtraPointType() const
{
    return EffectiveValue(*this, &App::OverrideValue::ExtraPointType, &MstSkillElementRecord::ExtraPointType);
}

int64_t SkillElementData::AttributionSetKeyId() const
{
    return EffectiveValue(*this, &App::OverrideValue::AttributionSetKeyId, &MstSkillElementRecord::AttributionSetKeyId);
}

int64_t SkillElementData::RateValue() const
{
    return WithBonus(
        *this, &App::OverrideValue::RateValue, &MstSkillElementRecord::RateValue, AdditionalValue.RateValue);
}

int64_t SkillElementData::AddValue() const
{
    return WithBonus(*this, &App::OverrideValue::AddValue, &MstSkillElementRecord::AddValue, AdditionalValue.AddValue);
}

int64_t SkillElementData::TurnNum() const
{
    return WithBonus(*this, &App::OverrideValue::TurnNum, &MstSkillElementRecord::TurnNum, AdditionalValue.Turn);
}

int64_t SkillElementData::LotteryAction() const
{
    return WithBonus(*this, &App::OverrideValue::LotteryAction, &MstSkillElementRecord::LotteryAction,
        AdditionalValue.LotteryAction);
}

List<MstAttributionEnum> SkillElementData::GetAttributions() const
{
    const MasterdataAccessor& master = MasterdataAccessor::Instance();
    const int64_t keyId = AttributionSetKeyId();
    return keyId == 0 ? List<MstAttributionEnum>()
                      : App::GetAttributions(master.Get<MstAttributionSetKeyRecord>().Get(keyId), master);
}

std::string SkillElementData::GetTargetParamText() const { return App::GetTargetParamText(GetSkillElementRecord()); }

std::string SkillElementData::GetDescription(int32_t hitCount) const { return App::GetDescription(*this, hitCount); }

bool SkillElementData::IsValid(const CombatantView* owner, const CombatantView* other, bool isLotteryAction) const
{
    if (isLotteryAction && BattleView::Current && BattleView::Current->GetRandomRange(0, 10'000) >= LotteryAction())
        return false;
    const auto row = GetSkillElementRecord();
    return row && App::IsValid(row, owner, other);
}

} // namespace App
