/*
 * Answers separate questions about a dungeon from the master tables: whether a run is aborted,
 * which drop campaign is on, what stars and battles give, which model an item shows, and which
 * scenes belong to food drops. Nothing here draws at random or keeps state. The item-building
 * functions make new item models, which callers such as the dungeon lotteries then tag and
 * complete.
 */
#include "data/rules/dungeon/DungeonRewards.hpp"

#include "base/Flags.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/time/MstDayOfWeekRecordExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/camp.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/item.hpp"
#include "records/master/settings.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace Shared
{

namespace
{

// The model used when no row fits the item.
constexpr int64_t PlainTreasureModelId = 1;

List<Ref<ItemModel>> BattleRewards(int64_t battleRewardId, const MasterdataAccessor& master)
{
    List<Ref<ItemModel>> items = List<Ref<ItemModel>>::Empty();
    if (battleRewardId == 0)
        return items;
    // Rows that yield no item are left out, so the list holds no null entries and callers can
    // change its items without checking.
    for (const MstBattleRewardRecord& row : master.Get<MstBattleRewardRecord>().Each(battleRewardId))
        if (Ref<ItemModel> item = CreateItemModel(GetRewardId(&row, master)))
            items.push_back(item);
    return items;
}

} // namespace

bool IsAbort(const MasterTable<MstDungeonAbortRecord>& table, MstEnvironmentFlags envFlag, Time nowTime,
    int64_t dungeonId, Time dungeonEntryTime)
{
    if (HasFlag(envFlag, MstEnvironmentFlags::DisableDungeonAbort))
        return false;
    return std::any_of(table.begin(), table.end(),
        [&](const MstDungeonAbortRecord& row)
        {
            // The row's date must lie after the entry and not after now. For a date of 12:00, a
            // run entered at 11:00 is aborted from 12:00 on, while one entered at exactly 12:00
            // goes on. A DungeonId of 0 applies to every dungeon.
            return row.Id > 0 && row.EntryDate <= nowTime && row.EntryDate > dungeonEntryTime
                && (row.DungeonId == 0 || row.DungeonId == dungeonId);
        });
}

Ref<const MstDungeonDropCampaignRecord> GetEnableCampaign(const MasterdataAccessor& master, Time now)
{
    // Both ends of the period are included, and the day of the week has to allow the campaign as
    // well.
    return master.Get<MstDungeonDropCampaignRecord>().Find([&](const MstDungeonDropCampaignRecord& row)
        { return row.Start <= now && now <= row.End && IsEnable(GetDayOfWeek(&row, master), now); });
}

// An absent list means that the dungeon has no star rewards at all; an empty one means that its
// set exists but has no row for this star. IsEnableStarMission relies on the difference, so the
// two returns must not be merged.
List<Ref<const MstRewardRecord>> GetStarMissionRewards(
    const MstDungeonRecord* dungeon, const MasterdataAccessor& master, MstDungeonStarEnum star)
{
    if (!dungeon || dungeon->StarMissionRewardSetId == 0)
        return {};
    // Sorting by SubId fixes the order in which the rewards are returned.
    const auto set = Sorted(master.Get<MstDungeonStarMissionRewardSetRecord>().GetSet(dungeon->StarMissionRewardSetId),
        &MstDungeonStarMissionRewardSetRecord::SubId);
    if (set.empty())
        return {};

    auto rewards = List<Ref<const MstRewardRecord>>::Empty();
    for (const auto& row : set)
        if (row->StarCnt == star)
            rewards.push_back(GetRewardId(row, master));
    return rewards;
}

bool IsEnableStarMission(const MstDungeonRecord* dungeon, const MasterdataAccessor& master)
{
    return !GetStarMissionRewards(dungeon, master, MstDungeonStarEnum::Star1).IsAbsent()
        && !GetStarMissionRewards(dungeon, master, MstDungeonStarEnum::Star3).IsAbsent();
}

// Both values are needed, because the symbols of one dungeon share the same Id and differ in
// SymbolNo.
Ref<const MstDungeonEnemyRecord> GetRecord(
    const MasterTable<MstDungeonEnemyRecord>& table, int64_t dungeonEnemyId, int32_t symbolNo)
{
    return table.Find(
        [&](const MstDungeonEnemyRecord& row) { return row.Id == dungeonEnemyId && row.SymbolNo == symbolNo; });
}

List<Ref<ItemModel>> GetBattleRewardItemModels(const MstDungeonEnemyRecord* symbol, const MasterdataAccessor& master)
{
    // A null symbol is treated like a reward id of 0 and gives an empty list.
    return BattleRewards(symbol ? symbol->BattleRewardId : 0, master);
}

List<Ref<ItemModel>> GetBattleRewardItemModels(
    const MstDungeonEventBattleRecord* eventBattle, const MasterdataAccessor& master)
{
    return BattleRewards(eventBattle ? eventBattle->BattleRewardId : 0, master);
}

// A weapon's model follows from its rarity, that of other items from their type and, where needed,
// their id. Returns 0 only for a null item; an item without a fitting row gets the plain model.
int64_t GetTreasureModelIdFromItemModel(const MasterdataAccessor& master, const ItemModel* item)
{
    if (!item)
        return 0;
    if (item->ItemType == MstItemTypeEnum::Weapon)
    {
        const auto weapon = master.Get<MstWeaponRecord>().Get(item->ItemId);
        const auto model = GetTreasureModelId(GetRarityId(weapon, master), master);
        return model && model->Id != 0 ? model->Id : PlainTreasureModelId;
    }

    const MstTreasureModelRecord *ofType = nullptr, *ofItem = nullptr;
    int32_t count = 0;
    const auto models = master.Get<MstTreasureModelRecord>();
    for (const MstTreasureModelRecord& row : models)
    {
        if (row.InItemType != item->ItemType)
            continue;
        ++count;
        ofType = &row;
        if (!ofItem && row.InItemId == item->ItemId)
            ofItem = &row;
    }
    // A type with a single row uses it for all its items, whatever InItemId says. With several
    // rows only an exact match on the item counts: if a type has rows for items 10 and 11, item 12
    // gets the plain model.
    const MstTreasureModelRecord* model = count == 1 ? ofType : ofItem;
    return model ? model->Id : PlainTreasureModelId;
}

bool IsFoodDropDramaSceneId(const MasterdataAccessor& master, int64_t dramaSceneId)
{
    if (dramaSceneId <= 0)
        return false;
    const auto set =
        FindBy(master.Get<MstFoodDropDramaSetRecord>(), &MstFoodDropDramaSetRecord::DramaSceneId, dramaSceneId);
    // It is not enough that a set names the scene; some food must also use that set.
    return set && FindBy(master.Get<MstFoodRecord>(), &MstFoodRecord::DropDramaSetId, set->Id);
}

// Counts entries, not distinct scenes: an id listed twice counts twice.
int32_t GetFoodDropDramaSceneNum(const MasterdataAccessor& master, const List<int64_t>& dramaSceneIds)
{
    return int32_t(std::count_if(
        dramaSceneIds.begin(), dramaSceneIds.end(), [&](int64_t id) { return IsFoodDropDramaSceneId(master, id); }));
}

} // namespace Shared
