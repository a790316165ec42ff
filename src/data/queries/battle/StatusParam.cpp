#include "data/queries/battle/StatusParam.hpp"

#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/weapon.hpp"

namespace App
{

namespace
{

// Without a trigger, a condition or a limit.
bool IsAlwaysActive(const MstAbilityElementRecord& element, const MasterdataAccessor& master)
{
    const auto condition = GetConditionId(&element, master);
    const auto limit = GetLimitId(&element, master);
    return element.AbilityTrigger == MstAbilityTriggerEnum::Invalid
        && (!condition || condition->ConditionType == MstAbilityConditionTypeEnum::None) && (!limit || limit->Id == 0);
}

} // namespace

int64_t GetAttack(int64_t strength, const WeaponData* weapon, const List<AbilityElementData>& elements,
    const MasterdataAccessor& master)
{
    if (!weapon)
        return strength;
    const FixedValueInt64 attack = GetAttack(weapon, master);
    const auto category = GetCategoryId(GetWeaponRecord(weapon, master), master);
    const auto mastery = FixedValueInt64::OfHundredths(GetWeaponMasteryRateValue(category, elements, master));
    return strength + int64_t(attack + attack * mastery / 100);
}

int64_t GetWeaponMasteryRateValue(
    const MstWeaponCategoryRecord* category, const List<AbilityElementData>& elements, const MasterdataAccessor& master)
{
    int64_t rate = 0;
    for (const AbilityElementData& data : elements)
    {
        const auto element = data.GetAbilityElementRecord(master);
        const int64_t value = element ? element->RateValue + data.AdditionalValue.RateValue : 0;
        if (value > 0 && element->Effect == MstAbilityEffectEnum::WeaponMastery && IsAlwaysActive(*element, master)
            && (!category || element->WeaponCategoryId == category->Id))
            rate += value;
    }
    return rate;
}

} // namespace App
