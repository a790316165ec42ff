#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/master/enemy_names.hpp"
#include "records/master/weapon_names.hpp"

#include <vector>

namespace App
{

// Somebody notable on a quest's way.
struct QuestDetailEnemyInfoData
{
    Ref<const MstEnemyRecord> EnemyRecord;
    Ref<const MstBattleSettingRecord> BattleSettingRecord;
    List<Ref<const MstWeaponPlaceBonusSetRecord>> WeaponBonusPlaceSetRecords; // gear that is at home there
    bool IsCaution = false; // stronger than what is recommended
    bool IsSecret = false; // not told who it is
    int32_t Lv = 0;
};

// Those of the fights that wait, then whoever walks about and is too strong; each once.
std::vector<QuestDetailEnemyInfoData> GetEnemyInfoData(const MstDungeonRecord* dungeon, int32_t recommendLevel,
    int64_t weaponPlaceBonusSetId, const MasterdataAccessor& master);

} // namespace App
