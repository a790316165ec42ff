/*
 * Carries an escape's clock into a fight and back out. Before the fight, the base system's battle
 * data is extended with the race's times, the player's place and the time at which the line gets
 * there. Afterwards the fight's length goes into _race, from which the line and the displays are
 * brought up to date, and a win hands out the dropped items. All of this reads the shared _race,
 * so the time has to be added before anything is taken from it.
 */
#include "battle/flow/BattleManager.hpp"
#include "dungeon/core/DungeonCore.hpp"
#include "dungeon/escape/DungeonSystemEscape.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "hub/event/EventBattle.hpp"
#include "hub/HubHooks.hpp"
#include "records/master/ability.hpp"
#include "records/master/dungeon.hpp"
#include "records/user/item_model.hpp"

namespace App
{

Ref<BattleBasicData> DungeonSystemEscape::CreateBattleBasicData(const EventRT_Battle& ev)
{
    const auto basic = DungeonSystem::CreateBattleBasicData(ev);
    const auto core = DungeonCore::Instance();
    const auto& line = core->GetDungeonMap()->EscapeData();
    // On a map without escape data the fight stays an ordinary one, with the base system's
    // settings.
    if (!line)
        return basic;
    const PartyEditQuestInfo quest = GetPartyEditQuestInfo();
    const auto events = Hub<EscapeEvents>();
    const int64_t eventId = _dungeonInfo.EventId, dungeonId = _dungeonInfo.DungeonId;
    const Vector2 place = core->GetPlayerMapPos();
    // The limit belongs to the spot where the fight starts, not to the whole map: it is the time
    // at which the line reaches the player's way.
    basic->BattleEscapeData = BattleEscapeData{.IsDispTime = events->IsClearedEscapeDungeon(eventId, dungeonId),
        .StartTime = _race.GetPlayTime(),
        .ItemStopTime = _race.GetItemStopTime(),
        .TimeLimit = line->GetReachTime(line->GetWay(place)),
        .PlayerPos = {place.X, place.Y, 0},
        .EscapeSettingData = line,
        .EscapeRecord = quest.EscapeRecord,
        .EscapeDungeonSetRecord = quest.EscapeDungeonSetRecord};
    // Without a record the event type stays as the base system set it, and no bonus set or SNS
    // data is passed on.
    if (quest.EscapeRecord)
    {
        basic->WeaponPlaceBonusSetId = quest.EscapeRecord->WeaponPlaceBonusSetId;
        if (const auto sns = HubHooks::CreateSnsQuestData(quest))
            basic->SnsQuestData = *sns;
        basic->EventType = MstEventTypeEnum::Escape;
    }
    AddStyleBonusAbilities<MstEscapeStyleBonusSettingRecord, MstEscapeStyleBonusRecord>(*basic, eventId);
    if (const auto feather = events->GetEscapeDungeonFeatherAbility(eventId, dungeonId))
        basic->AddAbility(feather->Id, 0, ActorGroup::Player, 0, false, BattleBasicData::EscapeTag);
    basic->UseBossDefeatProduction = false;
    basic->InvalidRandomDamage = basic->InvalidRandomTurn = basic->InvalidLevelCorrect = basic->InvalidWaitForFlyText =
        true;
    return basic;
}

Routine DungeonSystemEscape::UpdateBattleStartWait(Ref<EventRT_Battle> ev, bool isRetry)
{
    // This method is no coroutine itself, so the loop stops at the call and not when the returned
    // routine is first stepped.
    DungeonCore::Instance()->StopEscapeLoopSe();
    return DungeonSystem::UpdateBattleStartWait(ev, isRetry);
}

// The clock has gone on in the fight, and the line with it.
Routine DungeonSystemEscape::UpdateBattleEndWait()
{
    co_yield DungeonSystem::UpdateBattleEndWait();
    const BattleResultData result = BattleManager::Instance()->GetResult();
    // A cancelled fight, or one that brings no escape result, leaves clock, line and items as they
    // were.
    if (_dungeonInfo.BattleInfo.Canceled || !result.BattleEscapeResult)
        co_return;
    const auto core = DungeonCore::Instance();
    const float seconds = result.BattleEscapeResult->BattleTime;
    // The time goes in first because the line is then placed by the new play time; the other way
    // round it would lag by the length of the fight.
    _race.AddTime(seconds);
    _race.UpdateCurrentEscapeLine();
    if (core->PlayerActor->IsInvisible())
        core->PlayerActor->AddInvisibleTime(-seconds);
    // Zero seconds, as the fight's time is already in the race and must not count twice.
    UpdateEscapeLine(0);
    core->UpdateDispEscapeStopTime(_race.GetItemStopTime());
    core->UpdateDispEscapeTime(_race.GetPlayTime());
    if (result.BattleResultEnum == BattleConstants::BattleResultEnum::Win)
        TakeBattleItems();
}

// Runs after the fight's time was added, so an hourglass won here keeps its full hold instead of
// being used up by the fight that dropped it. Entries without a positive id and count, or unknown
// to the master table, are passed over.
void DungeonSystemEscape::TakeBattleItems()
{
    for (const auto& [id, count] : _dungeonInfo.BattleInfo.BattleResult.DungeonItemIds)
        if (id > 0 && count > 0 && Master().Get<MstDungeonItemParamRecord>().Get(id))
            GetEscapeDungeonItem(MakeRef<ItemModel>(
                ItemModel{.ItemType = MstItemTypeEnum::DungeonItem, .ItemId = id, .ItemCount = count}));
    DungeonCore::Instance()->UpdateInventoryInfo();
}

} // namespace App
