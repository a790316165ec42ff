/*
 * Works out the values of a skill element in use from three layers: what overrides it, its master
 * row, and what is added on top. Enum values and the attribution key go through EffectiveValue,
 * which knows no bonus, and the numeric ones through WithBonus. Nothing is cached, so each call
 * reads the current override and looks up the row again if it needs one. IsValid builds on these
 * values and decides whether the element works between two combatants.
 */
#include "data/queries/skill/SkillElementData.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/skill/MstSkillElementRecordExtensions.hpp"
#include "records/master/battle.hpp"

namespace App
{

namespace
{

// Zero means "not overridden", so an override can replace a value but can't force it to zero or to
// the enum member that stands at zero.
template <class V>
V EffectiveValue(const SkillElementData& data, V OverrideValue::* ofOverride, V MstSkillElementRecord::* ofRow,
    const MasterdataAccessor& master)
{
    const V value = data.OverrideValue.*ofOverride;
    return value != V() ? value : FieldOf(data.GetSkillElementRecord(master), ofRow);
}

// The bonus goes on top of either source. With a bonus of 50, an override of 800 gives 850 without
// a look at the row, and a row value of 500 without an override gives 550. With neither an
// override nor a row the result is 0, and the bonus is dropped.
int64_t WithBonus(const SkillElementData& data, int64_t OverrideValue::* ofOverride,
    int64_t MstSkillElementRecord::* ofRow, int64_t bonus, const MasterdataAccessor& master)
{
    const int64_t value = data.OverrideValue.*ofOverride;
    if (value != 0)
        return value + bonus;
    const auto row = data.GetSkillElementRecord(master);
    return row ? row->*ofRow + bonus : 0;
}

} // namespace

Ref<const MstSkillElementRecord> SkillElementData::GetSkillElementRecord(Master master) const
{
    return SkillElementId == 0 ? nullptr : master.Get<MstSkillElementRecord>().Get(SkillElementId);
}

MstSkillEffectEnum SkillElementData::Effect(Master master) const
{
    // Inside this struct the plain name OverrideValue means the data member, so the type has to be
    // written with App:: here and in the methods below.
    return EffectiveValue(*this, &App::OverrideValue::Effect, &MstSkillElementRecord::Effect, master);
}

MstStatusAilmentEnum SkillElementData::StatusAilment(Master master) const
{
    return EffectiveValue(*this, &App::OverrideValue::StatusAilment, &MstSkillElementRecord::StatusAilment, master);
}

MstProcTypeEnum SkillElementData::ProcTypeEnum(Master master) const
{
    return EffectiveValue(*this, &App::OverrideValue::ProcTypeEnum, &MstSkillElementRecord::ProcType, master);
}

MstCharaStatusTypeEnum SkillElementData::TargetParam(Master master) const
{
    return EffectiveValue(*this, &App::OverrideValue::TargetParam, &MstSkillElementRecord::TargetParam, master);
}

MstBattleExtraPointTypeEnum SkillElementData::ExtraPointType(Master master) const
{
    return EffectiveValue(*this, &App::OverrideValue::ExtraPointType, &MstSkillElementRecord::ExtraPointType, master);
}

int64_t SkillElementData::AttributionSetKeyId(Master master) const
{
    return EffectiveValue(
        *this, &App::OverrideValue::AttributionSetKeyId, &MstSkillElementRecord::AttributionSetKeyId, master);
}

int64_t SkillElementData::RateValue(Master master) const
{
    return WithBonus(
        *this, &App::OverrideValue::RateValue, &MstSkillElementRecord::RateValue, AdditionalValue.RateValue, master);
}

int64_t SkillElementData::AddValue(Master master) const
{
    return WithBonus(
        *this, &App::OverrideValue::AddValue, &MstSkillElementRecord::AddValue, AdditionalValue.AddValue, master);
}

int64_t SkillElementData::TurnNum(Master master) const
{
    return WithBonus(
        *this, &App::OverrideValue::TurnNum, &MstSkillElementRecord::TurnNum, AdditionalValue.Turn, master);
}

int64_t SkillElementData::LotteryAction(Master master) const
{
    return WithBonus(*this, &App::OverrideValue::LotteryAction, &MstSkillElementRecord::LotteryAction,
        AdditionalValue.LotteryAction, master);
}

List<MstAttributionEnum> SkillElementData::GetAttributions(Master master) const
{
    const int64_t keyId = AttributionSetKeyId(master);
    // Key 0 stands for no attributions and skips the lookup. The App:: prefix reaches the free
    // function, which the method of the same name would otherwise hide.
    return keyId == 0 ? List<MstAttributionEnum>()
                      : App::GetAttributions(master.Get<MstAttributionSetKeyRecord>().Get(keyId), master);
}

std::string SkillElementData::GetTargetParamText() const { return App::GetTargetParamText(GetSkillElementRecord()); }

std::string SkillElementData::GetDescription(int32_t hitCount) const { return App::GetDescription(*this, hitCount); }

bool SkillElementData::IsValid(const CombatantView* owner, const CombatantView* other, bool isLotteryAction) const
{
    // LotteryAction counts per ten thousand: at 3000, a draw of 2999 goes on and a draw of 3000
    // ends here. Outside a battle there is nothing to draw from, so the lottery is passed over.
    // The draw comes before the conditions and is used up even if those then fail.
    if (isLotteryAction && BattleView::Current && BattleView::Current->GetRandomRange(0, 10'000) >= LotteryAction())
        return false;
    if (SkillElementId == 0) // made for the moment: no row, no conditions
        return true;
    const auto row = GetSkillElementRecord();
    // An Id that has no row makes the element invalid, unlike Id 0 above.
    return row && App::IsValid(row, owner, other);
}

} // namespace App
