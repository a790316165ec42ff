/*
 * Puts together the start of a dungeon from the bound ids and stays with it until it is finished.
 * Play takes the client's party, gets the lottery data either from the entry into the event or
 * from Draw, and passes everything to the dungeon manager. Draw also sets the exploring data of
 * the playing quest.
 */
#include "data/rules/common/RandUtil.hpp"
#include "data/rules/dungeon/CalcDungeonLottery.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "dialogs/Screen.hpp"
#include "dungeon/DungeonManager.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "records/master/dungeon.hpp"

namespace App
{

// Leads into any dungeon at once. A cave is entered through its event while that runs; else all happens without the
// server: what lies there is drawn here, and nothing of it is kept.
//   {"EntersDungeon": {"dungeonId": 30101, "mode": "Escape"}}
class EntersDungeon final : public Screen
{
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_dungeonId));
        fields.BindOptional(NAMED(_mode, _questId, _worldLayerId));
    }
    void WhenStarted() override { Run(Play()); }
    void OnTapBack() override { GoTo(SceneDefine::StaticScene::Home); }
    Routine Play();
    void Draw(DungeonStartData& start) const;

    int64_t _dungeonId = 0, _questId = 0, _worldLayerId = 0;
    DungeonDefine::SystemMode _mode{};
};

HOVRA_COMPONENT(EntersDungeon)

Routine EntersDungeon::Play()
{
    const MasterdataAccessor& master = Master();
    const auto dungeon = master.Get<MstDungeonRecord>().Get(_dungeonId);
    // An unknown dungeon ends the routine before anything is sent or set.
    if (!dungeon)
        co_return;
    const auto start = MakeRef<DungeonStartData>();
    start->SystemMode = _mode;
    start->QuestId = _questId;
    start->WorldLayerId = _worldLayerId;
    start->DungeonId = _dungeonId;
    start->PartyData = Hub<ClientParties>()->GetClientPartyData();
    // Stays 0 in other modes, and then Draw is used. An id above 0 leads to the entry through the
    // event.
    start->EventId = _mode == DungeonDefine::SystemMode::Escape ? EscapeEvents::GetPlayableEscapeEventId() : 0;
    if (start->EventId > 0)
    {
        const auto drawn = co_await Hub<EscapeEvents>()->SendEscapeEntry(start->EventId, _dungeonId);
        start->LotteryData = std::get<0>(drawn);
    }
    else
        Draw(*start);

    const auto manager = DungeonManager::Instance();
    co_yield manager->StartDungeon(start);
    manager->Play();
    // The manager is asked once a frame, as the way home must wait for the end of the dungeon.
    while (!manager->IsFinished())
        co_yield Frame();
    if (_mode != DungeonDefine::SystemMode::Escape) // those find their way back by themselves
        GoTo(SceneDefine::StaticScene::Home);
}

void EntersDungeon::Draw(DungeonStartData& start) const
{
    const MasterdataAccessor& master = Master();
    // Starts from the same constant each time, so nothing here varies the draw between two visits
    // to a dungeon.
    RandUtil rand(1);
    start.LotteryData = MakeRef<DungeonLotteryData>(CalcDungeonLottery::GetDungeonLotteryData(
        master, *master.Get<MstDungeonRecord>().Get(_dungeonId), rand, {}, 0, 0));
    // Shares the lottery data with the start, so the dungeon and the record of its exploration
    // agree; it must therefore be drawn first.
    const auto run = CreateExploringData(_worldLayerId, _questId, _dungeonId, 0, start.LotteryData, {});
    run->Valid = true;
    Hub<PlayingQuest>()->DungeonExploring = run;
}

} // namespace App
