/*
 * Gathers the notable enemies of a dungeon into one list without repeats. GetEnemyInfoData goes
 * through the event battles first and the dungeon's own enemies second, and passes the rows of
 * each enemy set to one FoundEnemies, which looks up the records and keeps the first entry for an
 * enemy id. The order of the two passes therefore decides which level, battle setting and flags
 * are shown for an enemy that turns up in both.
 */
#include "quest/detail/QuestEnemyList.hpp"

#include "data/queries/dungeon/MstDungeonRecordExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/enemy.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Of a fight only its boss counts; one that isn't told may have none.
List<Ref<const MstEnemySetRecord>> GetNotable(const List<Ref<const MstEnemySetRecord>>& rows, bool isSecret)
{
    List<Ref<const MstEnemySetRecord>> notable;
    for (const auto& row : rows)
        if (row->EnemyType == MstEnemyTypeEnum::Boss)
            notable.push_back(row);
    // A secret fight without a boss row is still represented, by its first row; an ordinary fight
    // without one adds nothing.
    if (notable.empty() && isSecret && !rows.empty())
        notable.push_back(rows.front());
    return notable;
}

// Each of them once, as they are found.
struct FoundEnemies
{
    const MasterdataAccessor& Master;
    int32_t RecommendLevel;
    List<Ref<const MstWeaponPlaceBonusSetRecord>> Bonuses;
    std::vector<QuestDetailEnemyInfoData> Enemies = {};

    void Add(const List<Ref<const MstEnemySetRecord>>& rows, int64_t battleSettingId, int32_t level, bool isSecret)
    {
        for (const auto& row : rows)
        {
            const auto enemy = Master.Get<MstEnemyRecord>().Get(row->EnemyId);
            // Repeats are told by enemy id alone: one met at level 30 and again at level 50 stays
            // listed with 30 and the caution flag worked out for 30. Rows without an enemy record
            // are dropped.
            if (enemy
                && std::ranges::none_of(Enemies, [&](const auto& one) { return one.EnemyRecord->Id == enemy->Id; }))
                Enemies.push_back({.EnemyRecord = enemy,
                    .BattleSettingRecord = Master.Get<MstBattleSettingRecord>().Get(battleSettingId),
                    .WeaponBonusPlaceSetRecords = Bonuses,
                    .IsCaution = RecommendLevel < level,
                    .IsSecret = isSecret,
                    .Lv = level});
        }
    }
};

} // namespace

std::vector<QuestDetailEnemyInfoData> GetEnemyInfoData(const MstDungeonRecord* dungeon, int32_t recommendLevel,
    int64_t weaponPlaceBonusSetId, const MasterdataAccessor& master)
{
    if (!dungeon)
        return {};
    FoundEnemies found{
        master, recommendLevel, master.Get<MstWeaponPlaceBonusSetRecord>().GetSet(weaponPlaceBonusSetId)};
    for (const auto& battle : GetEventBattleRecords(dungeon, master))
    {
        const bool isSecret = battle->BattleType == MstDungeonEventBattleTypeEnum::Destiny
            || battle->BattleType == MstDungeonEventBattleTypeEnum::KingSign;
        found.Add(GetNotable(master.Get<MstEnemySetRecord>().GetSet(battle->EnemySetId), isSecret),
            battle->BattleSettingId, battle->Lv, isSecret);
    }
    // An enemy exactly at the recommended level is passed over, so whatever is added here carries
    // the caution flag. Whole sets go in, not just their bosses.
    for (const auto& foe : GetDungeonEnemyRecords(dungeon, master))
        if (foe->Lv > recommendLevel)
            for (const MstDungeonEnemyLotteryRecord& lot :
                master.Get<MstDungeonEnemyLotteryRecord>().Each(foe->EnemyLotteryId))
                found.Add(
                    master.Get<MstEnemySetRecord>().GetSet(lot.EnemySetId), dungeon->BattleSettingId, foe->Lv, false);
    return found.Enemies;
}

} // namespace App
