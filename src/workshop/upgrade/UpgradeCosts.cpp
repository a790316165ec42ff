/*
 * Adds up what a list of weapon upgrade recipes costs and tells whether the user can pay it.
 * GetUpgradeCosts makes one entry for gold and one for each material colour, and CanPay compares
 * each entry with what the user owns.
 */
#include "workshop/upgrade/UpgradeCosts.hpp"

#include "data/rules/item/Possession.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace App
{

List<Ref<ItemModel>> GetUpgradeCosts(const List<Ref<const MstWeaponUpgradeRecipeRecord>>& recipes)
{
    using Recipe = MstWeaponUpgradeRecipeRecord;
    auto costs = List<Ref<ItemModel>>::Empty();
    // Sums one field over all recipes: Gold of 100 and 250 makes a single entry of 350. The entry
    // is added even when its sum is 0.
    const auto add = [&](MstItemTypeEnum type, auto id, int64_t Recipe::* count)
    {
        const auto cost = MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = int64_t(id)});
        for (const auto& recipe : recipes)
            cost->ItemCount += FieldOf(recipe, count);
        costs.push_back(cost);
    };
    add(MstItemTypeEnum::BasicItem, MstBasicItemIdEnum::Gold, &Recipe::Gold);
    add(MstItemTypeEnum::WeaponMaterial, MstWeaponMaterialEnum::Blue, &Recipe::BlueCount);
    add(MstItemTypeEnum::WeaponMaterial, MstWeaponMaterialEnum::Green, &Recipe::GreenCount);
    add(MstItemTypeEnum::WeaponMaterial, MstWeaponMaterialEnum::Red, &Recipe::RedCount);
    add(MstItemTypeEnum::WeaponMaterial, MstWeaponMaterialEnum::Yellow, &Recipe::YellowCount);
    return costs;
}

bool CanPay(const List<Ref<ItemModel>>& costs)
{
    // Each entry is checked alone, so amounts of an item listed twice are not added together; an
    // empty list can be paid.
    return std::ranges::all_of(
        costs, [](const auto& cost) { return GetPossession(QueryContext().User(), cost) >= cost->ItemCount; });
}

} // namespace App
