/*
 * Looks up rows of the tables for drops, chests, story battles and their models. Many rows are
 * known only by a pair of ids, such as a set with a category or a battle with a dungeon, so those
 * lookups test both. Functions that return one field hand the row they found to FieldOf, which
 * stands in a default when there is no row. The two lists of lottery items share one template,
 * ItemsOf.
 */
#include "data/queries/dungeon/MstDungeonDropRecordExtensions.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/Lookups.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/item.hpp"

namespace App
{

namespace
{

// Goes in two steps: the rows of Set with this id name lists by LotItemId, and the rows of Item
// with that id are the entries. A set whose categories name the lists 20, 0 and 21 gives the
// entries of 20, then those of 21; the 0 stands for no list and is skipped.
template <class Item, class Set>
List<Ref<const Item>> ItemsOf(const MasterdataAccessor& master, int64_t setId)
{
    auto items = List<Ref<const Item>>::Empty();
    const auto table = master.Get<Item>();
    for (const Set& category : master.Get<Set>())
        if (category.Id == setId && category.LotItemId > 0)
            for (const Item& item : table.Each(category.LotItemId))
                items.push_back(table.Of(item));
    return items;
}

} // namespace

// The amount is not in the drop row itself: that row leads to a reward, whose ItemCnt is the gold.
int64_t GetGold(const MasterdataAccessor& master, int64_t dropGoldId, int64_t categoryId)
{
    const auto drop = master.Get<MstDungeonDropGoldRecord>().Find(
        [&](const auto& row) { return row.Id == dropGoldId && row.CategoryId == categoryId; });
    return FieldOf(GetRewardId(drop, master), &MstRewardRecord::ItemCnt);
}

// Gives the list of one category only, whereas GetDropLotItemRecords joins those of the whole set.
int64_t GetLotItemId(const MasterTable<MstDungeonDropItemLotterySetRecord>& table, int64_t setId, int64_t categoryId)
{
    return FieldOf(table.Find([&](const auto& row) { return row.Id == setId && row.CategoryId == categoryId; }),
        &MstDungeonDropItemLotterySetRecord::LotItemId);
}

List<Ref<const MstDungeonDropLotteryItemRecord>> GetDropLotItemRecords(const MasterdataAccessor& master, int64_t setId)
{
    return ItemsOf<MstDungeonDropLotteryItemRecord, MstDungeonDropItemLotterySetRecord>(master, setId);
}

List<Ref<const MstDungeonTreasureLotteryItemRecord>> GetTreasureLotItemRecords(
    const MasterdataAccessor& master, int64_t setId)
{
    return ItemsOf<MstDungeonTreasureLotteryItemRecord, MstDungeonTreasureLotterySetRecord>(master, setId);
}

Ref<const MstDungeonTreasureLotterySetRecord> GetRecord(
    const MasterTable<MstDungeonTreasureLotterySetRecord>& table, int64_t setId, int64_t categoryId)
{
    return table.Find([&](const auto& row) { return row.Id == setId && row.CategoryId == categoryId; });
}

// Several rows may share a treasure id, so this overload returns a list while the others return
// one row.
List<Ref<const MstDungeonTreasureRecord>> GetRecord(
    const MasterTable<MstDungeonTreasureRecord>& table, int64_t treasureId)
{
    return AbsentIfEmpty(FindAllBy(table, &MstDungeonTreasureRecord::Id, treasureId));
}

// Leads from a type to the id that GetPrefabPath and GetIconPath take.
int64_t GetModelId(const MasterTable<MstTreasureModelRecord>& table, MstTreasureModelTypeEnum modelType)
{
    return FieldOf(FindBy(table, &MstTreasureModelRecord::ModelType, modelType), &MstTreasureModelRecord::Id);
}

std::string GetPrefabPath(const MasterTable<MstTreasureModelRecord>& table, int64_t modelId)
{
    return FieldOf(table.Get(modelId), &MstTreasureModelRecord::PrefabPath);
}

std::string GetIconPath(const MasterTable<MstTreasureModelRecord>& table, int64_t modelId)
{
    return FieldOf(table.Get(modelId), &MstTreasureModelRecord::IconPath);
}

// The battle id alone is not enough: the row must also belong to the given dungeon.
Ref<const MstDungeonEventBattleRecord> GetRecord(
    const MasterTable<MstDungeonEventBattleRecord>& table, int64_t eventBattleId, int64_t dungeonId)
{
    return table.Find([&](const auto& row) { return row.Id == eventBattleId && row.DungeonId == dungeonId; });
}

MstDungeonEventBattleTypeEnum GetBattleType(
    const MasterTable<MstDungeonEventBattleRecord>& table, int64_t eventBattleId, int64_t dungeonId)
{
    return FieldOf(GetRecord(table, eventBattleId, dungeonId), &MstDungeonEventBattleRecord::BattleType);
}

bool IsBattleTypeDestiny(const MstDungeonEventBattleRecord* eventBattle)
{
    return eventBattle && eventBattle->BattleType == MstDungeonEventBattleTypeEnum::Destiny;
}

// True for Destiny and KingSign, false for other types and for null. The second half needs its own
// null check, because IsBattleTypeDestiny also answers false for null.
bool IsBattleRetryEnable(const MstDungeonEventBattleRecord* eventBattle)
{
    return IsBattleTypeDestiny(eventBattle)
        || (eventBattle && eventBattle->BattleType == MstDungeonEventBattleTypeEnum::KingSign);
}

std::string GetModelPath(const MasterTable<MstDungeonEventModelRecord>& table, int64_t modelId)
{
    return FieldOf(table.Get(modelId), &MstDungeonEventModelRecord::ModelPath);
}

List<Ref<const MstDungeonEventModelRecord>> GetRecordsByIconType(
    const MasterTable<MstDungeonEventModelRecord>& table, MstDungeonMiniMapIconTypeEnum iconType)
{
    // Not passed through AbsentIfEmpty, unlike the list of treasures above.
    return FindAllBy(table, &MstDungeonEventModelRecord::MiniMapIconType, iconType);
}

} // namespace App
