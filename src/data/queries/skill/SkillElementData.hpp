#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/skill/AdditionalValue.hpp"
#include "records/master/battle_names.hpp"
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
    using Master = const MasterdataAccessor&;

    int64_t SkillElementId = 0; // 0 for one that consists of what replaces it
    bool IsReleased = false; // by an ability panel
    App::AdditionalValue AdditionalValue;
    App::OverrideValue OverrideValue;

    Ref<const MstSkillElementRecord> GetSkillElementRecord(Master master = MasterdataAccessor::Instance()) const;

    MstSkillEffectEnum Effect(Master master = MasterdataAccessor::Instance()) const;
    MstStatusAilmentEnum StatusAilment(Master master = MasterdataAccessor::Instance()) const;
    MstProcTypeEnum ProcTypeEnum(Master master = MasterdataAccessor::Instance()) const;
    MstCharaStatusTypeEnum TargetParam(Master master = MasterdataAccessor::Instance()) const;
    MstBattleExtraPointTypeEnum ExtraPointType(Master master = MasterdataAccessor::Instance()) const;
    int64_t AttributionSetKeyId(Master master = MasterdataAccessor::Instance()) const;
    int64_t RateValue(Master master = MasterdataAccessor::Instance()) const;
    int64_t AddValue(Master master = MasterdataAccessor::Instance()) const;
    int64_t TurnNum(Master master = MasterdataAccessor::Instance()) const;
    int64_t LotteryAction(Master master = MasterdataAccessor::Instance()) const;

    bool IsDamageElement(Master master = MasterdataAccessor::Instance()) const
    {
        return Effect(master) == MstSkillEffectEnum::Damage;
    }
    List<MstAttributionEnum> GetAttributions(Master master = MasterdataAccessor::Instance()) const;
    std::string GetTargetParamText() const;
    std::string GetDescription(int32_t hitCount) const;
    // With the lottery, a draw decides first whether the element works at all.
    bool IsValid(const CombatantView* owner, const CombatantView* other, bool isLotteryAction) const;
};

} // namespace App
