#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/skill/AdditionalValue.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/common_names.hpp"

#include <string>

namespace App
{

// An element of an ability in use: its row, what levels add to it, and how often it has worked in this battle.
struct AbilityElementData
{
    using Master = const MasterdataAccessor&;

    int64_t AbilityId = 0; // 0 for one that was given alone
    int64_t AbilityElementId = 0;
    std::string OverrideDisplayName; // in place of the ability's; empty: its own
    App::AdditionalValue AdditionalValue;
    int32_t ActionCount = 0;
    int32_t ConditionCount = 0; // on the way to the next use, of those that wait for a number of hits

    Ref<const MstAbilityElementRecord> GetAbilityElementRecord(Master master = MasterdataAccessor::Instance()) const;
    Ref<const MstAbilityRecord> GetAbilityRecord(Master master = MasterdataAccessor::Instance()) const;

    // With what levels add.
    int64_t RateValue(Master master = MasterdataAccessor::Instance()) const;
    int64_t AddValue(Master master = MasterdataAccessor::Instance()) const;
    int64_t Turn(Master master = MasterdataAccessor::Instance()) const;
    int64_t LotteryAction(Master master = MasterdataAccessor::Instance()) const;
    int64_t ActionNum(Master master = MasterdataAccessor::Instance()) const;

    MstAbilityEffectEnum Effect(Master master = MasterdataAccessor::Instance()) const;
    MstCharaStatusTypeEnum TargetParam(Master master = MasterdataAccessor::Instance()) const;
    List<MstAttributionEnum> AttributionEnums(Master master = MasterdataAccessor::Instance()) const;

    // The ability's; what an element does when it belongs to none.
    std::string DisplayName(Master master = MasterdataAccessor::Instance()) const;
    std::string DisplayText(Master master = MasterdataAccessor::Instance()) const; // what a battle says when it works
    std::string ShortText() const;
    std::string FullText() const;
};

} // namespace App
