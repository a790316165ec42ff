/*
 * Builds the group of enemies for a fight by joining the rows of an enemy set with what was drawn
 * for them. Create does the joining; CreateDummyBattle first makes up the draws itself and then
 * hands them to Create, so both follow the same rules of matching and order. Levels are set
 * afterwards on the finished group.
 */
#include "hub/battle/EnemySetData.hpp"

#include "data/queries/enemy/MstEnemyRecordExtensions.hpp"
#include "data/queries/enemy/MstEnemySetRecordExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/enemy.hpp"
#include "records/master/item.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace App
{

EnemySetData EnemySetData::Create(
    int64_t enemySetId, const List<Ref<BattleEnemyData>>& battleEnemyDatas, const MasterdataAccessor& master)
{
    EnemySetData set;
    const EnemyLineUp lineUp = GetEnemyRecords(master, enemySetId);
    // Rows and Enemies belong together by index, so the loop ends with the shorter one.
    for (size_t i = 0; i < lineUp.Rows.size() && i < lineUp.Enemies.size(); ++i)
    {
        const auto& row = lineUp.Rows[i];
        // Matched by SubId, not by position, and empty entries are passed over. For rows 1, 2 and
        // 3 with draws for 3 and 1, the group holds 1 and 3.
        const auto drawn = std::ranges::find_if(
            battleEnemyDatas, [&row](const auto& data) { return data && data->EnemySetSubId == row->SubId; });
        if (lineUp.Enemies[i] && drawn != battleEnemyDatas.end())
            set.Enemys.push_back({.EnemySetRecord = row, .BattleEnemyData = *drawn});
    }
    // Stable, so that rows with the same SubId keep their order.
    std::ranges::stable_sort(set.Enemys, {}, [](const EnemyData& enemy) { return enemy.EnemySetRecord->SubId; });
    // An empty group keeps id 0, and IsValid is false for it.
    if (!set.Enemys.empty())
        set.EnemySetId = enemySetId;
    return set;
}

EnemySetData EnemySetData::CreateDummyBattle(int64_t enemySetId, const MasterdataAccessor& master)
{
    const auto item = [](MstItemTypeEnum type, int64_t id, int64_t count)
    { return MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = id, .ItemCount = count}); };
    const EnemyLineUp lineUp = GetEnemyRecords(master, enemySetId);
    List<Ref<BattleEnemyData>> enemies;
    // One draw for each row whose enemy is known, under the row's SubId, so that Create finds a
    // partner for it.
    for (size_t i = 0; i < lineUp.Rows.size() && i < lineUp.Enemies.size(); ++i)
        if (lineUp.Enemies[i])
            enemies.push_back(MakeRef<BattleEnemyData>(BattleEnemyData{.EnemyId = lineUp.Enemies[i]->Id,
                .EnemySetSubId = lineUp.Rows[i]->SubId,
                .GainItemModelList = {item(MstItemTypeEnum::BasicItem, int64_t(MstBasicItemIdEnum::Gold), 100),
                    item(MstItemTypeEnum::Exp, int64_t(MstItemExpTargetEnum::Chara), 200)},
                .DropItemModel = item(MstItemTypeEnum::Weapon, 1000, 1)}));
    return Create(enemySetId, enemies, master);
}

bool EnemySetData::IsWallDefense(const MasterdataAccessor& master) const
{
    const auto enemies = master.Get<MstEnemyRecord>();
    // A single such enemy is enough to make the whole group one.
    return std::ranges::any_of(
        Enemys, [&](const EnemyData& enemy) { return App::IsWallDefense(enemies.Get(enemy.GetEnemyId())); });
}

void EnemySetData::SetLv(int32_t lv)
{
    for (EnemyData& enemy : Enemys)
        enemy.Lv = lv < 1 ? enemy.Lv : lv;
}

void EnemySetData::AddLv(int32_t addLv)
{
    // Counts from the level at hand, so SetLv has to come first: 10 set and 5 added make 15, while
    // the other way round the 5 are lost.
    for (EnemyData& enemy : Enemys)
        enemy.Lv += addLv;
}

} // namespace App
