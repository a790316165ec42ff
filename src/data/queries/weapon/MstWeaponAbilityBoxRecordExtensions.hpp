// The abilities that a weapon can have: a box has slots, a slot has lists to draw from, and each list goes from the
// weakest element to the best.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/weapon_names.hpp"

#include <map>
#include <vector>

namespace App
{

using AbilityLots = List<Ref<const MstWeaponLotteryAbilityElementSetRecord>>;

// By slot: what a weapon starts with when nothing was drawn.
std::map<int64_t, Ref<const MstWeaponLotteryAbilityElementRecord>> GetFixedLotAbilityElementRecord(
    const MasterdataAccessor& master, int64_t boxId);
AbilityLots GetLotAbilityElementSetRecords(const MstWeaponAbilityBoxRecord* slot, const MasterdataAccessor& master);
List<Ref<const MstWeaponLotteryAbilityElementRecord>> GetLotteryAbilityElementRecords(
    const MstWeaponLotteryAbilityElementSetRecord* lot, const MasterdataAccessor& master);
std::vector<AbilityLots> GetWeaponLotteryAbilityElementSet(
    const MstWeaponRecord* weapon, const MasterdataAccessor& master); // by slot

enum class ColorGrade : int32_t
{
    Grade1 = 1,
    Grade2,
    Grade3 // the best element of its list
};
constexpr bool IsMaxColorGrade(ColorGrade grade) { return grade == ColorGrade::Grade3; }
ColorGrade GetAbilityElementColorGrade(
    const MstWeaponRecord* weapon, const MasterdataAccessor& master, int64_t slotId, int64_t abilityElementId);

} // namespace App
