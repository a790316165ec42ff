#include "hub/battle/BattleBasicData.hpp"

#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/rules/common/RuleError.hpp"
#include "records/master/ability.hpp"

namespace App
{

namespace
{

// What must be added to the element so that the field that its level raises comes out as `value`.
AdditionalValue ShiftTo(const MstAbilityElementRecord& element, int64_t value)
{
    AdditionalValue shift;
    const auto add = [value](int64_t& added, int64_t own) { added = own > 0 ? value - own : 0; };
    switch (element.LvEffect)
    {
    case MstAbilityLvEffectEnum::None: break;
    case MstAbilityLvEffectEnum::Value:
        add(shift.RateValue, element.RateValue);
        add(shift.AddValue, element.AddValue);
        break;
    case MstAbilityLvEffectEnum::TurnNum: add(shift.Turn, element.Turn); break;
    case MstAbilityLvEffectEnum::Lottery: add(shift.LotteryAction, element.LotteryAction); break;
    case MstAbilityLvEffectEnum::ActionNum: add(shift.ActionNum, element.ActionNum); break;
    default: throw RuleError("no such effect of a level: " + std::to_string(int(element.LvEffect)));
    }
    return shift;
}

} // namespace

void BattleBasicData::AddAbility(int64_t id, int64_t value, App::ActorGroup actorGroup, int64_t styleId, bool onlyOwned,
    int64_t tag, const MasterdataAccessor& master)
{
    const auto ability = master.Get<MstAbilityRecord>().Get(id);
    if (!ability)
        return;
    SystemAbilityData data{.StyleId = styleId,
        .OnlyOwned = onlyOwned,
        .ActorGroup = actorGroup,
        .DisplayName = ability->DisplayName,
        .Tag = tag};
    for (const auto& element : GetAbilityElementList(ability, master))
        if (element)
            data.AbilityElementDatas.push_back({.AbilityId = id,
                .AbilityElementId = element->Id,
                .AdditionalValue = value ? ShiftTo(*element.get(), value) : App::AdditionalValue()});
    SystemAbilityDatas.push_back(std::move(data));
}

} // namespace App
