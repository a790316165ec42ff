/*
 * Holds the rules for upgrading weapons and breaking their limits. The rarity row sets how many
 * upgrades are possible, and each limit break raises that number. Weapons that
 * IsLimitBreakMaterial accepts can be spent, and GetLimitBroken then works out the result on a
 * copy; it doesn't repeat that check or remove the spent ones.
 */
#include "data/rules/weapon/WeaponGrowth.hpp"

#include "data/rules/event/ContributionRanks.hpp"
#include "data/user/GearDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/event.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "records/user/user_data.hpp"

#include <algorithm>

namespace Shared
{

namespace
{

// An initial 20 with 5 more for each break gives 35 after 3 breaks. A weapon that is null or has
// no rarity row gets 1.
int32_t MaxLevelWith(const WeaponData* weapon, const MasterdataAccessor& master, int32_t limitBreakCnt)
{
    const auto rarity = GetRarityId(GetWeaponRecord(weapon, master), master);
    return rarity ? rarity->InitUpgradeCnt + limitBreakCnt * rarity->LimitBreakAddUpgradeCnt : 1;
}

} // namespace

Ref<const MstWeaponGradeBonusRecord> GetWeaponGradeBonusRecord(
    const MasterTable<MstWeaponGradeBonusRecord>& table, int64_t bonusId, int64_t grade)
{
    // Rows of several grades can share an id, so both fields are needed to find one.
    return table.Find([&](const auto& row) { return row.Id == bonusId && row.Grade == grade; });
}

Ref<const MstWeaponGrowthRecord> GetWeaponGrowthRecord(
    const MasterTable<MstWeaponGrowthRecord>& table, int64_t growthId, int32_t upgradeCnt)
{
    return table.Find([&](const auto& row) { return row.Id == growthId && row.UpgradeCnt == upgradeCnt; });
}

Ref<const MstWeaponUpgradeRecipeRecord> GetWeaponUpgradeRecipeRecord(
    const MasterTable<MstWeaponUpgradeRecipeRecord>& table, MstWeaponUpgradeRecipeTypeEnum recipeType,
    int64_t upgradeCnt)
{
    return table.Find(
        [&](const auto& row) { return row.RecipeType == recipeType && row.WeaponUpgradeCnt == upgradeCnt; });
}

float GetSuccessRateWithRankBonus(const MstWeaponUpgradeRecipeRecord& recipe, const QueryContext& context)
{
    const int64_t coefficient = FieldOf(
        GetCurrentContributionRankSetting(context), &MstContributionRankSettingRecord::WeaponUpgradeSuccessRateCoef);
    // The coefficient counts in ten-thousandths: a rate of 50 with 12000 becomes 60. At 0 or below
    // it is taken as no bonus, so the plain rate stays.
    const float rate =
        coefficient <= 0 ? float(recipe.SuccessRate) : float(recipe.SuccessRate * coefficient) / 10000.0f;
    // A rate of 90 with 12000 would be 108 and ends at 100.
    return std::clamp(rate, 0.0f, 100.0f);
}

Ref<const MstWeaponRecord> GetWeaponRecord(const WeaponData* weapon, const MasterdataAccessor& master)
{
    return weapon ? master.Get<MstWeaponRecord>().Get(weapon->WeaponId) : nullptr;
}

int32_t GetCurrentMaxLevel(const WeaponData* weapon, const MasterdataAccessor& master)
{
    return MaxLevelWith(weapon, master, FieldOf(weapon, &WeaponData::LimitBreakCnt));
}

int32_t GetMaxLimitBreakLevel(const WeaponData* weapon, const MasterdataAccessor& master)
{
    return MaxLevelWith(weapon, master, MaxWeaponLimitBreakNum);
}

bool IsMaxUpgradeCnt(const WeaponData* weapon, const MasterdataAccessor& master)
{
    return weapon && weapon->UpgradeCnt >= GetCurrentMaxLevel(weapon, master);
}

bool IsMaxLimitBreakCnt(const WeaponData* weapon) { return weapon && weapon->LimitBreakCnt >= MaxWeaponLimitBreakNum; }

// Looks only for a weapon to spend. Whether this one has breaks left is the question of
// IsMaxLimitBreakCnt.
bool IsLimitBreakable(const WeaponData* weapon, const QueryContext& context)
{
    const UserData* user = context.User();
    return weapon && user
        && std::any_of(user->Weapons.begin(), user->Weapons.end(),
            [&](const auto& other) { return other && IsLimitBreakMaterial(*weapon, *other); });
}

bool IsLimitBreakMaterial(const WeaponData& weapon, const WeaponData& spent)
{
    // UniqueIdx tells pieces of the same kind apart, so a weapon can't be spent on itself. Locked
    // ones are spared.
    return spent.UniqueIdx != weapon.UniqueIdx && spent.WeaponId == weapon.WeaponId && !spent.IsLock;
}

Ref<WeaponData> GetLimitBroken(
    const WeaponData& weapon, const List<Ref<WeaponData>>& spent, const MasterdataAccessor& master)
{
    // The weapon passed in stays as it was.
    const auto broken = MakeRef<WeaponData>(weapon);
    for (const auto& one : spent)
    {
        // With 1 break of its own, a spent one that had 2 brings it to 1 + 2 + 1 = 4, unless the
        // maximum is lower. The entries of the list must not be null.
        broken->LimitBreakCnt = std::min(broken->LimitBreakCnt + one->LimitBreakCnt + 1, MaxWeaponLimitBreakNum);
        broken->UpgradeCnt = std::max(broken->UpgradeCnt, one->UpgradeCnt);
    }
    // Has to come after the loop, since the level cap depends on the final number of breaks. If
    // the most upgrades were 30 and the new cap is 25, 25 remain.
    broken->UpgradeCnt = std::min(broken->UpgradeCnt, GetCurrentMaxLevel(broken, master));
    return broken;
}

} // namespace Shared
