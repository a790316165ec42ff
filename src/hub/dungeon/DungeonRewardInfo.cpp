/*
 * Counts the rewards of a dungeon by the chest model that shows them. Add merges each reward into
 * NumInfos and keeps that list sorted by model, and the other methods only read it.
 */
#include "hub/dungeon/DungeonRewardInfo.hpp"

#include "data/rules/item/ItemModelExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace App
{

namespace
{

constexpr int64_t PlainChest = 10, AnyChest = 100; // a weapon's own rarity says more

template <class Infos, class F>
int32_t Sum(const Infos& infos, F&& counts)
{
    int32_t sum = 0;
    for (const auto& info : infos)
        sum += counts(info) ? info.Num : 0;
    return sum;
}

} // namespace

void DungeonRewardInfo::TreasureInfo::Add(
    int64_t treasureModelId, const ItemModel& item, int32_t num, const MasterdataAccessor& master)
{
    const bool isWeapon = item.ItemType == MstItemTypeEnum::Weapon;
    // Only these two chest ids give way to the model of the weapon's rarity. If the weapon or its
    // rarity isn't found, the given id stays.
    if (isWeapon && (treasureModelId == PlainChest || treasureModelId == AnyChest))
        if (const auto weapon = GetWeaponRecord(&item, master))
            if (const auto rarity = master.Get<MstWeaponRarityRecord>().Get(weapon->RarityId))
                treasureModelId = rarity->TreasureModelId;
    // Weapons merge by model alone, other items only with the same ItemId. Weapons 5 and 6 of
    // model 3 become one entry with Num 2 that keeps ItemId 5.
    const auto same = std::ranges::find_if(NumInfos,
        [&](const TreasureNumInfo& info)
        {
            return info.ItemType == item.ItemType && info.TreasureModelId == treasureModelId
                && (isWeapon || info.ItemId == item.ItemId);
        });
    if (same != NumInfos.end())
        same->Num += num;
    else
        NumInfos.push_back({treasureModelId, item.ItemId, num, item.ItemType});
    // Being stable, the sort leaves entries of one model in the order they were added.
    std::ranges::stable_sort(NumInfos, {}, &TreasureNumInfo::TreasureModelId);
}

int32_t DungeonRewardInfo::TreasureInfo::GetTotalNum() const { return GetNum(MstItemTypeEnum::Weapon); }

int32_t DungeonRewardInfo::TreasureInfo::GetNum(MstItemTypeEnum itemType) const
{
    return Sum(NumInfos, [itemType](const TreasureNumInfo& info) { return info.ItemType == itemType; });
}

int64_t DungeonRewardInfo::TreasureInfo::GetMaxDisplayOrderModelId(
    MstItemTypeEnum itemType, const MasterdataAccessor& master) const
{
    int32_t first = 100; // later ones stand for nothing in particular
    int64_t modelId = 0;
    for (const TreasureNumInfo& info : NumInfos)
    {
        const auto model =
            info.ItemType == itemType ? master.Get<MstTreasureModelRecord>().Get(info.TreasureModelId) : nullptr;
        // The lowest DisplayOrder wins, and on a tie the earlier entry, which has the smaller
        // model id. Orders 20, 5 and 100 pick the one with 5; if all are 100 or more, the result
        // is 0.
        if (!model || model->DisplayOrder >= first)
            continue;
        first = model->DisplayOrder;
        modelId = info.TreasureModelId;
    }
    return modelId;
}

} // namespace App
