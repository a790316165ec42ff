/*
 * Computes what an element gains from its level, apart from its own values. Both overloads put
 * their record's columns into an AdditionalValue and leave the rest to LevelBonus, which fills
 * only the fields that the element's growth type names.
 */
#include "data/queries/skill/AdditionalValue.hpp"

#include "data/rules/common/RuleError.hpp"
#include "records/master/ability.hpp"
#include "records/master/skill.hpp"

#include <algorithm>

namespace App
{

namespace
{

AdditionalValue LevelBonus(
    MstAbilityLvEffectEnum growing, const AdditionalValue& own, int64_t addedByLevel, int64_t level)
{
    // Level 1 adds nothing; 50 per level at level 4 adds 150. Level 0 or a negative growth would
    // go below zero and is held at 0.
    const int64_t bonus = std::max<int64_t>(addedByLevel * (level - 1), 0);
    // Only a value the element already has can grow: an effect with a rate but no flat amount
    // gains no flat amount.
    const auto raise = [bonus](int64_t value) { return value > 0 ? bonus : 0; };
    switch (growing)
    {
    case MstAbilityLvEffectEnum::None: return {};
    case MstAbilityLvEffectEnum::Value: return {.RateValue = raise(own.RateValue), .AddValue = raise(own.AddValue)};
    case MstAbilityLvEffectEnum::TurnNum: return {.Turn = raise(own.Turn)};
    case MstAbilityLvEffectEnum::Lottery: return {.LotteryAction = raise(own.LotteryAction)};
    case MstAbilityLvEffectEnum::ActionNum: return {.ActionNum = raise(own.ActionNum)};
    }
    throw RuleError("an element grows in an unknown way");
}

} // namespace

// The cast carries the number over, so the enumerators of both enums must keep matching values.
AdditionalValue GetLevelBonus(const MstSkillElementRecord& element, int64_t level)
{
    // Skills grow in the same ways as abilities, but for the last.
    return LevelBonus(MstAbilityLvEffectEnum(element.LvEffect),
        {element.RateValue, element.AddValue, element.TurnNum, element.LotteryAction}, element.LvAddValue, level);
}

AdditionalValue GetLevelBonus(const MstAbilityElementRecord& element, int64_t level)
{
    // Filled by position, so this order must follow the fields of AdditionalValue.
    return LevelBonus(element.LvEffect,
        {element.RateValue, element.AddValue, element.Turn, element.LotteryAction, element.ActionNum},
        element.LvAddValue, level);
}

} // namespace App
