// How weapons grow: by upgrades, which may fail, and by limit breaks, which spend others of the same kind.
#pragma once
#include "data/rules/QueryContext.hpp"
#include "records/master/weapon_names.hpp"
#include "records/user/gear_names.hpp"

namespace Shared
{

Ref<const MstWeaponRecord> GetWeaponRecord(
    const WeaponData* weapon, const MasterdataAccessor& master = MasterdataAccessor::Instance());

// ---- upgrades

Ref<const MstWeaponGradeBonusRecord> GetWeaponGradeBonusRecord(
    const MasterTable<MstWeaponGradeBonusRecord>& table, int64_t bonusId, int64_t grade);
Ref<const MstWeaponGrowthRecord> GetWeaponGrowthRecord(
    const MasterTable<MstWeaponGrowthRecord>& table, int64_t growthId, int32_t upgradeCnt);
Ref<const MstWeaponUpgradeRecipeRecord> GetWeaponUpgradeRecipeRecord(
    const MasterTable<MstWeaponUpgradeRecipeRecord>& table, MstWeaponUpgradeRecipeTypeEnum recipeType,
    int64_t upgradeCnt);
// In per cent, with what the player's rank of contribution adds.
float GetSuccessRateWithRankBonus(const MstWeaponUpgradeRecipeRecord& recipe, const QueryContext& context = {});
int32_t GetCurrentMaxLevel(const WeaponData* weapon, const MasterdataAccessor& master);
int32_t GetMaxLimitBreakLevel(const WeaponData* weapon, const MasterdataAccessor& master);
bool IsMaxUpgradeCnt(const WeaponData* weapon, const MasterdataAccessor& master);

// ---- limit breaks

bool IsMaxLimitBreakCnt(const WeaponData* weapon);
bool IsLimitBreakable(const WeaponData* weapon, const QueryContext& context = {}); // another one like it can be spent
bool IsLimitBreakMaterial(const WeaponData& weapon, const WeaponData& spent);
// The weapon once those were spent on it. Each raises its limit by one and by what it had itself; the most upgrades of
// all of them stay, as far as the new limit goes.
Ref<WeaponData> GetLimitBroken(
    const WeaponData& weapon, const List<Ref<WeaponData>>& spent, const MasterdataAccessor& master);

} // namespace Shared
