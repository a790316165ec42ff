#pragma once
#include "core/App.hpp"
#include "records/master/ability_names.hpp"
#include "records/master/skill_names.hpp"

#include <cstdint>

namespace App
{

// What levels and boosts add to an element of a skill or an ability.
struct AdditionalValue
{
    int64_t RateValue = 0;
    int64_t AddValue = 0;
    int64_t Turn = 0;
    int64_t LotteryAction = 0;
    int64_t ActionNum = 0;
};

// What the levels above the first add to an element. Only what it has can grow.
AdditionalValue GetLevelBonus(const MstSkillElementRecord& element, int64_t level);
AdditionalValue GetLevelBonus(const MstAbilityElementRecord& element, int64_t level);

} // namespace App
