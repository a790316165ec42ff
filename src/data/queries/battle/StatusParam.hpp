// What a weapon does for its wearer's attack.
#pragma once
#include "data/queries/ability/AbilityElementData.hpp"
#include "records/Forward.hpp"

namespace App
{

int64_t GetAttack(int64_t strength, const WeaponData* weapon, const List<AbilityElementData>& elements,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
// Per ten thousand, from the elements that always work; for no category those of all weapons count.
int64_t GetWeaponMasteryRateValue(const MstWeaponCategoryRecord* category, const List<AbilityElementData>& elements,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());

} // namespace App
