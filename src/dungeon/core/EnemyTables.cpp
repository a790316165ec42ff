/*
 * Builds the tables of foes for a run from master rows and the server's draw, raises their levels,
 * and labels fights that were won before. CreateEnemyInfo fills both maps of a DungeonEnemyInfo,
 * and AppendEnemyLvUp changes the same entries along with the foes on the field.
 * SetEventEnemyClearLabel learns from CreateLastEventBattleDictionary which battle stands before
 * which exit; both need _dungeonMap to be set.
 */
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/dungeon/MstDungeonDropRecordExtensions.hpp"
#include "data/queries/dungeon/MstDungeonRecordExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldLottery.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/foes/DungeonEnemyActor.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonAreaEvent.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"

#include <algorithm>

namespace App
{

void FieldLottery::CreateEnemyInfo(int64_t dungeonId, const DungeonLotteryData& lottery, DungeonEnemyInfo& enemyInfo)
{
    const MasterdataAccessor& master = Master();
    const auto dungeon = master.Get<MstDungeonRecord>().Get(dungeonId);
    // The foes come from the draw, but their level comes from the master row.
    const auto create = [](const EnemyData& drawn, int32_t lv)
    {
        EnemySetData set = EnemySetData::Create(drawn.EnemySetId, drawn.BattleEnemyDataList);
        set.SetLv(lv);
        return set;
    };
    // A row without a draw gets no entry, so a later lookup by symbol can miss. Of two rows with
    // the same SymbolNo the later one stays. Entries from before aren't cleared here.
    for (const auto& row : GetDungeonEnemyRecords(dungeon, master))
        if (const auto drawn = GetEnemyData(&lottery, row->SymbolNo))
            enemyInfo.SymbolEnemySets.insert_or_assign(
                row->SymbolNo, DungeonEnemySetData{row, create(*drawn, row->Lv)});
    for (const auto& row : GetEventBattleRecords(dungeon, master))
        if (const auto drawn = GetEventEnemyData(&lottery, row->Id))
            enemyInfo.EventEnemySets.insert_or_assign(row->Id, create(*drawn, row->Lv));
}

void FieldLottery::AppendEnemyLvUp(int64_t value, DungeonEnemyInfo& enemyInfo)
{
    for (auto& [symbol, set] : enemyInfo.SymbolEnemySets)
        set.EnemySetData.AddLv(int32_t(value));
    for (auto& [battle, set] : enemyInfo.EventEnemySets)
        set.AddLv(int32_t(value));
    // Figures that already stand on the field are told separately; those with a symbol number of 0
    // or less are passed over.
    for (const auto& entity : ActorEntityList.Entitys())
        if (auto* enemy = entity->GetEnemyActor(); enemy && enemy->GetSymbolNo() > 0)
            enemy->AddTreasureEffectAddLv(int32_t(value));
}

void FieldLottery::CheckEventEnemy(std::map<int64_t, EnemySetData>& sets, int64_t addLv)
{
    // Raises only the sets it is given, neither symbol foes nor figures on the field.
    if (addLv != 0)
        for (auto& [battle, set] : sets)
            set.AddLv(int32_t(addLv));
}

std::map<int64_t, int64_t> FieldLottery::CreateLastEventBattleDictionary() const
{
    std::map<int64_t, int64_t> battles;
    for (const auto& event : _dungeonMap->EventList())
    {
        const auto* exit = dynamic_cast<const EventRT_Exit*>(event.get());
        if (!exit)
            continue;
        const auto seniors = _dungeonMap->GetSeniorSerializeEventDatas(exit->GUID);
        // Searched from the back: in a list of battle 1, talk, battle 2 it finds battle 2. An exit
        // with no battle in its list gets no entry, and of two exits with the same DestNo the
        // first in EventList keeps its own.
        const auto last = std::find_if(seniors.rbegin(), seniors.rend(),
            [](const auto* record) { return record->EventType == DungeonEventSystem::EnumEventType::Battle; });
        if (last != seniors.rend())
            if (const auto battle = _dungeonMap->GetDungeonEvent((*last)->Guid))
                battles.try_emplace(exit->DestNo, static_cast<const EventRT_Battle&>(*battle).EventBattleId);
    }
    return battles;
}

// Over those fights that were won before and still lead somewhere.
void FieldLottery::SetEventEnemyClearLabel(int64_t questId)
{
    const MasterdataAccessor& master = Master();
    // FieldRun, and FieldEvents below, are used without a null check, so call this only while the
    // dungeon is loaded.
    const auto dungeon = master.Get<MstDungeonRecord>().Get(Dungeon<FieldRun>()->GetDungeonId());
    const auto place = GetMapMasterRecord(master.Get<MstQuestRecord>().Get(questId), master).second;
    const auto isDestiny = [](const auto& row) { return IsBattleTypeDestiny(row); };
    // One battle of the destiny type anywhere in the dungeon is enough to leave out all labels.
    if (!place || !Hub<QuestEntry>()->IsAchieveQuest(questId)
        || std::ranges::any_of(GetEventBattleRecords(dungeon, master), isDestiny))
        return;
    const auto difficulty = Dungeon<FieldEvents>()->GetCurrentDifficulty();
    const auto battles = CreateLastEventBattleDictionary();
    for (const auto& [destination, battle] : battles)
    {
        const auto leadsNowhere = [&](const auto& route)
        { return route->DestNo == destination && !Hub<StoryMaps>()->IsOpenPlace(difficulty, route->ToPlaceId); };
        // A single battle is labelled even when its route is closed. With exits 1 and 2, where 2
        // leads to a place not open at this difficulty, only the battle before 1 gets its label.
        if (battles.size() != 1 && std::ranges::any_of(master.Get<MstMapRouteRecord>().GetSet(place->Id), leadsNowhere))
            continue;
        // The list may hold null entries, and each area that matches the battle gets a label, not
        // just the first.
        for (const auto& area : _dungeonMap->AreaEventList)
            if (area && area->CheckAllEventBattle(battle))
                area->SetClearLabel(_prefabs.ClearLabel, _prefabs.CharaStatusInfoRoot);
    }
}

} // namespace App
