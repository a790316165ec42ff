#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/skill/AdditionalValue.hpp"
#include "records/master/skill.hpp"

#include <string>

namespace App
{

class CombatantView;

// What stands in place of an element's own values; zeros change nothing.
struct OverrideValue
{
    MstSkillEffectEnum Effect{};
    MstStatusAilmentEnum StatusAilment{};
    MstProcTypeEnum ProcTypeEnum{};
    MstCharaStatusTypeEnum TargetParam{};
    MstBattleExtraPointTypeEnum ExtraPointType{};
    int64_t AttributionSetKeyId = 0;
    int64_t RateValue = 0;
    int64_t AddValue = 0;
    int64_t TurnNum = 0;
    int64_t LotteryAction = 0;
};

// An element of a skill in use: its row, seen through what replaces and what adds to it.
struct SkillElementData
{
    int64_t SkillElementId = 0;
    bool IsReleased = false; // by an ability panel
    App::AdditionalValue AdditionalValue;
    App::OverrideValue OverrideValue;

    Ref<const MstSkillElementRecord> GetSkillElementRecord(
        const MasterdataAccessor& master = MasterdataAccessor::Instance()) const;

    MstSkillEffectEnum Effect() const;
    MstStatusAilmentEnum StatusAilment() const;
    MstProcTypeEnum ProcTypeEnum() const;
    MstCharaStatusTypeEnum TargetParam() const;
    MstBattleExtraPointTypeEnum ExtraPointType() const;
    int64_t AttributionSetKeyId() const;
    int64_t RateValue() const;
    int64_t AddValue() const;
    int64_t TurnNum() const;
    int64_t LotteryAction() const;

    bool IsDamageElement() const { return Effect() == MstSkillEffectEnum::Damage; }
    List<MstAttributionEnum> GetAttributions() const;
    std::string GetTargetParamText() const;
    std::string GetDescription(int32_t hitCount) const;
    // With the lottery, a draw decides first whether the element works at all.
    bool IsValid(const CombatantView* owner, const CombatantView* other, bool isLotteryAction) const;
};

} // namespace App
