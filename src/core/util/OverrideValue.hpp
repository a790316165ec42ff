#pragma once
#include "core/App.hpp"
#include "records/Forward.hpp"

#include <cstdint>

namespace App
{

// What a battle changes in one element of a skill. Zero leaves the design data's value.
struct OverrideValue
{
    MstSkillEffectEnum Effect{};
    MstStatusAilmentEnum StatusAilment{};
    Shared::MstProcTypeEnum ProcTypeEnum{};
    MstCharaStatusTypeEnum TargetParam{};
    MstBattleExtraPointTypeEnum ExtraPointType{};
    int64_t AttributionSetKeyId = 0, RateValue = 0, AddValue = 0, TurnNum = 0, LotteryAction = 0;
};

// What levels add to it.
struct AdditionalValue
{
    int64_t RateValue = 0, AddValue = 0, Turn = 0, LotteryAction = 0, ActionNum = 0;
};

} // namespace App
