// Dungeons: their quest, battles, scenes, and what can be found there.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/master/item_names.hpp"
#include "records/master/quest_names.hpp"

namespace App
{

Ref<const MstQuestRecord> GetQuestRecord(const MstDungeonRecord* dungeon, const MasterdataAccessor& master);
List<Ref<const MstDungeonEnemyRecord>> GetDungeonEnemyRecords(
    const MstDungeonRecord* dungeon, const MasterdataAccessor& master);
List<Ref<const MstDungeonEventBattleRecord>> GetEventBattleRecords(
    const MstDungeonRecord* dungeon, const MasterdataAccessor& master);
// What most enemies of these battles are weak to.
MstAttributionEnum GetWeakAttributionEventBattle(const MstDungeonRecord* dungeon, const MasterdataAccessor& master);
List<Ref<const MstDungeonRandomDramaLotteryRecord>> GetRandomDramaList(
    const MstDungeonRecord* dungeon, const MasterdataAccessor& master);

// The weapons that enemies drop and chests hold, each once, the rarest first.
List<Ref<const MstRewardRecord>> GetDungeonWeaponReward(
    const MstDungeonRecord* dungeon, const MasterdataAccessor& master);

// Whether there is no camp afterwards: never, or not before the quest was cleared once.
bool IsRestrictCamp(const MstDungeonRecord* dungeon, const QueryContext& context = {});

} // namespace App
