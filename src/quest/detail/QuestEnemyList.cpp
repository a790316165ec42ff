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
    if (notable.empty() && isSecret && !rows.empty())
        notable.push_back(rows.front());
    return notable;
}

} // namespace

std::vector<QuestDetailEnemyInfoData> GetEnemyInfoData(const MstDungeonRecord* dungeon, int32_t recommendLevel,
    int64_t weaponPlaceBonusSetId, const MasterdataAccessor& master)
{
    std::vector<QuestDetailEnemyInfoData> enemies;
    if (!dungeon)
        return enemies;
    const auto bonuses = master.Get<MstWeaponPlaceBonusSetRecord>().GetSet(weaponPlaceBonusSetId);
    const auto add =
        [&](const List<Ref<const MstEnemySetRecord>>& rows, int64_t battleSettingId, int32_t level, bool isSecret)
    {
        for (const auto& row : rows)
        {
            const auto enemy = master.Get<MstEnemyRecord>().Get(row->EnemyId);
            if (enemy
                && std::ranges::none_of(enemies, [&](const auto& one) { return one.EnemyRecord->Id == enemy->Id; }))
                enemies.push_back({.EnemyRecord = enemy,
                    .BattleSettingRecord = master.Get<MstBattleSettingRecord>().Get(battleSettingId),
                    .WeaponBonusPlaceSetRecords = bonuses,
                    .IsCaution = recommendLevel >= 1 && recommendLevel < level,
                    .IsSecret = isSecret,
                    .Lv = level});
        }
    };
    for (const auto& battle : GetEventBattleRecords(dungeon, master))
    {
        const bool isSecret = battle->BattleType == MstDungeonEventBattleTypeEnum::Destiny
            || battle->BattleType == MstDungeonEventBattleTypeEnum::KingSign;
        add(GetNotable(master.Get<MstEnemySetRecord>().GetSet(battle->EnemySetId), isSecret), battle->BattleSettingId,
            battle->Lv, isSecret);
    }
    for (const auto& foe : GetDungeonEnemyRecords(dungeon, master))
        if (foe->Lv > recommendLevel)
            for (const MstDungeonEnemyLotteryRecord& lot :
                master.Get<MstDungeonEnemyLotteryRecord>().Each(foe->EnemyLotteryId))
                add(master.Get<MstEnemySetRecord>().GetSet(lot.EnemySetId), dungeon->BattleSettingId, foe->Lv, false);
    return enemies;
}

} // namespace App
