/*
 * Draws the enemies of a dungeon run together with what they drop and what their battles give.
 * EnemyLottery first walks the symbols of the dungeon, each of which has to pass a spawn roll and
 * then draws its enemy set, and afterwards the event battles, whose set is fixed. Both ways meet
 * in BattleEnemyLottery, which draws a drop for each enemy of the set, and in BattleRewards, which
 * draws nothing. As the helpers take from the shared random source while they build their results,
 * the order of calls and loops decides what comes out.
 */
#include "data/rules/dungeon/CalcDungeonLotteryEnemy.hpp"

#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/dungeon/CalcDungeonWeapon.hpp"
#include "data/rules/dungeon/DungeonRewards.hpp"
#include "data/user/ItemSubParams.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/enemy.hpp"
#include "records/master/item.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace Shared::CalcDungeonLotteryEnemy
{

namespace
{

// The row of a set that is meant for a category of enemies. Every category has one.
template <class T>
const T& RowOfCategory(const MasterdataAccessor& master, int64_t id, int64_t categoryId, const char* table)
{
    const T* row = FindSingle(master.Get<T>().Each(id), [&](const T& one) { return one.CategoryId == categoryId; });
    if (!row)
        throw RuleError(std::string(table) + " record not found. id:" + std::to_string(id)
            + ", category:" + std::to_string(categoryId));
    return *row;
}

// A campaign makes the lot without a reward lighter, to no less than 1.
void ApplyCampaign(const DungeonLotterySetting& setting, std::vector<CommonWeightLottery>& lots)
{
    // With a single lot the weight has no influence on the outcome, so there is nothing to change.
    if (setting.DropCampaignId <= 0 || lots.size() < 2)
        return;
    const auto noDrop = std::find_if(lots.begin(), lots.end(), [](const auto& lot) { return lot.Id == 0; });
    if (noDrop == lots.end())
        return;
    const auto campaign = GetRequired(setting.Master.Get<MstDungeonDropCampaignRecord>(), setting.DropCampaignId);
    // The product is formed unsigned because signed overflow would be undefined. A weight of 6'000
    // with a coefficient of 5'000 gives 30'000'000, which becomes 3'000. A product past the signed
    // range can turn negative, and the lower bound then makes the weight 1.
    const int32_t product = int32_t(uint32_t(noDrop->Weight) * uint32_t(campaign->WeightCoeff)); // may wrap
    noDrop->Weight = std::max(product / 10'000, 1);
}

// Null means that the enemy drops nothing. A dungeon without a lot set gets there without a draw;
// otherwise one draw is made, even if it hits the lot without a reward.
Ref<ItemModel> DrawDropItem(const DungeonLotterySetting& setting, const MstEnemyRecord& enemy)
{
    const MasterdataAccessor& master = setting.Master;
    if (setting.Dungeon.DropItemLotSetId == 0)
        return nullptr;
    const auto& set = RowOfCategory<MstDungeonDropItemLotterySetRecord>(
        master, setting.Dungeon.DropItemLotSetId, enemy.DropItemCategoryId, "MstDungeonDropItemLotterySet");
    auto lots = LotsOf(
        master.Get<MstDungeonDropLotteryItemRecord>().Each(set.LotItemId), &MstDungeonDropLotteryItemRecord::RewardId);
    // Has to come before the draw, since it changes the weights that the draw uses.
    ApplyCampaign(setting, lots);
    const int64_t rewardId = LotteryUtil::WeightLottery(lots, setting.Rand).Id;
    return CreateItemModel(master.Get<MstRewardRecord>().Get(rewardId));
}

// Needs a drop in place, which the caller checks. The model id is stored on the enemy and on the
// item alike.
void MarkDrop(const DungeonLotterySetting& setting, BattleEnemyData& enemy)
{
    ItemModel& item = *enemy.DropItemModel;
    item.Tag = EnumTagType::AddEnemyDrop;
    enemy.TreasureModelId = GetTreasureModelIdFromItemModel(setting.Master, &item);
    SetTreasureModelId(item, enemy.TreasureModelId);
    if (item.ItemType == MstItemTypeEnum::Weapon)
    {
        // A weapon may take further draws here, before the next enemy of the set draws its own
        // drop. Moving this to a later pass would shift the draws that follow.
        const auto [grade, charaId] = CalcDungeonWeapon::LotGrade(setting);
        SetWeaponGrade(item, grade);
        SetKeyCharaBonusCharaId(item, charaId);
        SetLottery(item, true);
    }
    if (item.ItemType == MstItemTypeEnum::EventItem)
        item.EventId = setting.EventId;
}

// Experience and gold come from fixed rows for the enemy's categories, without a draw. Unlike the
// drop lot set, their ids have no value that means none: a missing row for the category throws.
List<Ref<ItemModel>> GainItems(const DungeonLotterySetting& setting, const MstEnemyRecord& enemy)
{
    const MasterdataAccessor& master = setting.Master;
    const auto& exp = RowOfCategory<MstDungeonDropExpRecord>(
        master, setting.Dungeon.DropExpId, enemy.DropExpCategoryId, "MstDungeonDropExp");
    const auto& gold = RowOfCategory<MstDungeonDropGoldRecord>(
        master, setting.Dungeon.DropGoldId, enemy.DropGoldCategoryId, "MstDungeonDropGold");
    auto items = List<Ref<ItemModel>>::Empty();
    for (const int64_t rewardId : {exp.RewardId, gold.RewardId})
        if (auto item = CreateItemModel(master.Get<MstRewardRecord>().Get(rewardId)))
            items.push_back(std::move(item));
    return items;
}

List<Ref<BattleEnemyData>> BattleEnemyLottery(const DungeonLotterySetting& setting, int64_t enemySetId)
{
    auto enemies = List<Ref<BattleEnemyData>>::Empty();
    // Each row of the set makes its own enemy, so the same EnemyId in two rows draws twice, and
    // EnemySetSubId tells the two apart.
    for (const MstEnemySetRecord& row : setting.Master.Get<MstEnemySetRecord>().Each(enemySetId))
    {
        const auto mstEnemy = GetRequired(setting.Master.Get<MstEnemyRecord>(), row.EnemyId);
        const auto enemy = MakeRef<BattleEnemyData>();
        enemy->EnemyId = row.EnemyId;
        enemy->EnemySetSubId = row.SubId;
        enemy->DropItemModel = DrawDropItem(setting, *mstEnemy);
        if (enemy->DropItemModel)
            MarkDrop(setting, *enemy);
        enemy->GainItemModelList = GainItems(setting, *mstEnemy);
        enemies.push_back(enemy);
    }
    return enemies;
}

// `battle` is the row of a symbol or of a battle of the story.
template <class T>
List<Ref<ItemModel>> BattleRewards(const DungeonLotterySetting& setting, const T& battle)
{
    auto items = GetBattleRewardItemModels(&battle, setting.Master);
    for (const auto& item : items)
    {
        item->Tag = EnumTagType::AddBattleReward;
        if (item->ItemType == MstItemTypeEnum::EventItem)
            item->EventId = setting.EventId;
    }
    return items;
}

// Null when the symbol does not spawn.
Ref<EnemyData> SpawnSymbol(const DungeonLotterySetting& setting, const MstDungeonEnemyRecord& symbol)
{
    // The roll is made whatever the rate, and a symbol that fails it makes no further draws. With
    // a SpawnRate of 3'000, a roll of 2'999 spawns the symbol and 3'000 does not.
    if (setting.Rand.NextInt(MaxSpawnRate) >= symbol.SpawnRate)
        return nullptr;
    const auto enemy = MakeRef<EnemyData>();
    const auto sets = setting.Master.Get<MstDungeonEnemyLotteryRecord>().Each(symbol.EnemyLotteryId);
    // The set has to be drawn first, because it decides which enemies draw their drops next.
    enemy->EnemySetId =
        LotteryUtil::WeightLottery(LotsOf(sets, &MstDungeonEnemyLotteryRecord::EnemySetId), setting.Rand).Id;
    enemy->SymbolNo = symbol.SymbolNo;
    enemy->BattleEnemyDataList = BattleEnemyLottery(setting, enemy->EnemySetId);
    enemy->BattleRewardList = BattleRewards(setting, symbol);
    return enemy;
}

} // namespace

List<Ref<EnemyData>> EnemyLottery(const DungeonLotterySetting& setting)
{
    const MasterdataAccessor& master = setting.Master;
    auto enemies = List<Ref<EnemyData>>::Empty();
    // An EnemyId of 0 skips only the symbols; the event battles below are still handled.
    if (setting.Dungeon.EnemyId != 0)
        for (const auto& symbol : master.Get<MstDungeonEnemyRecord>().Each(setting.Dungeon.EnemyId))
            if (auto enemy = SpawnSymbol(setting, symbol))
                enemies.push_back(std::move(enemy));

    // These rows are matched by DungeonId, so the whole table is read. There is no spawn roll and
    // no draw for the set: the battle is always part of the run, and only the drops of its enemies
    // are random.
    for (const auto& battle : master.Get<MstDungeonEventBattleRecord>())
    {
        if (battle.DungeonId != setting.Dungeon.Id || battle.BattleType == MstDungeonEventBattleTypeEnum::Invalid)
            continue; // without a type it only tells the dungeon's level
        const auto enemy = MakeRef<EnemyData>();
        enemy->EventBattleId = battle.Id;
        enemy->EnemySetId = battle.EnemySetId;
        enemy->BattleEnemyDataList = BattleEnemyLottery(setting, battle.EnemySetId);
        enemy->BattleRewardList = BattleRewards(setting, battle);
        enemies.push_back(enemy);
    }
    return enemies;
}

} // namespace Shared::CalcDungeonLotteryEnemy
