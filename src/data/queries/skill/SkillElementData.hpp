#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/skill/AdditionalValue.hpp"
#include "records/master/skill.hpp"

namespace App
{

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
};

} // namespace App
