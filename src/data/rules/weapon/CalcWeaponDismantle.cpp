/*
 * Works out the materials that dismantling gives. Weapons are first turned into settings with the
 * help of their master rows; the settings are then checked together and summed into one item for
 * each kind of material.
 */
#include "data/rules/weapon/CalcWeaponDismantle.hpp"

#include "data/rules/common/Find.hpp"
#include "records/master/common.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace Shared::CalcWeaponDismantle
{

namespace
{

// The first ten upgrades of a weapon add nothing.
constexpr int64_t UpgradesWithoutYield = 10;

} // namespace

List<Ref<ItemModel>> GetResult(const MasterdataAccessor& master, const List<Setting>& settings)
{
    // One invalid setting refuses the whole request. No settings at all pass this check and give
    // an empty list, not an absent one.
    if (!std::all_of(settings.begin(), settings.end(), [](const Setting& setting) { return setting.IsValid(); }))
        return {};

    auto items = List<Ref<ItemModel>>::Empty();
    for (const Setting& setting : settings)
    {
        const auto rarity =
            FindSingle(master.Get<MstWeaponRarityRecord>(), [&](const auto& row) { return row.Id == setting.Rarity; });
        // A rarity without a row falls under kind 0 and is still counted.
        const int64_t kind = rarity ? int64_t(rarity->DismantleMaterialType) : 0;
        ItemModel* item = FindFirst(items, [&](const ItemModel& one) { return one.ItemId == kind; });
        if (!item)
            item = items.emplace_back(MakeRef<ItemModel>(ItemModel{
                .ItemType = MstItemTypeEnum::WeaponMaterial, .ItemId = kind, .Tag = EnumTagType::WeaponDismantle}));
        // With 13 upgrades, grade 2 and 1 limit break this adds 3 + 2 + 1 = 6. With 8 upgrades the
        // first part is 0, not -2.
        item->ItemCount +=
            std::max<int64_t>(setting.UpgradeCnt - UpgradesWithoutYield, 0) + setting.Grade + setting.LimitBreakCount;
    }
    // An item is made before its yield is known, so those that ended with nothing are taken out
    // here.
    items.erase(
        std::remove_if(items.begin(), items.end(), [](const auto& item) { return item->ItemCount < 1; }), items.end());
    return items;
}

List<Ref<ItemModel>> GetResult(const MasterdataAccessor& master, const List<Ref<WeaponData>>& weapons)
{
    List<Setting> settings;
    // Null weapons and those without a master row are left out here, so they don't make the
    // request invalid.
    for (const auto& weapon : weapons)
        if (const auto row = weapon ? master.Get<MstWeaponRecord>().Get(weapon->WeaponId) : nullptr)
            settings.push_back({.WeaponId = weapon->WeaponId,
                .Rarity = row->RarityId,
                .UpgradeCnt = weapon->UpgradeCnt,
                .Grade = weapon->Grade,
                .LimitBreakCount = weapon->LimitBreakCnt});
    return GetResult(master, settings);
}

} // namespace Shared::CalcWeaponDismantle
