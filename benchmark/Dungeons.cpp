#include "benchmark/Benchmark.hpp"
#include "benchmark/Game.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "data/rules/dungeon/CalcDungeonLottery.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "dungeon/core/DungeonCore.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/DungeonManager.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/foes/DungeonEnemyActor.hpp"
#include "dungeon/run/RunBase.hpp"
#include "engine/draw/Window.hpp"
#include "engine/Program.hpp"
#include "hub/DataManager.hpp"
#include "stage/FightOrder.hpp"

#include <algorithm>
#include <stdexcept>

using namespace App;

namespace
{

constexpr int64_t AlderStair = 1000021;

void GoDown()
{
    const MasterdataAccessor& master = MasterdataAccessor::Instance();
    RandUtil chance(4);
    const auto start = MakeRef<DungeonStartData>();
    start->QuestId = start->DungeonId = AlderStair;
    start->PartyData = FightOrder::MakeCrew(3);
    start->LotteryData = MakeRef<DungeonLotteryData>(CalcDungeonLottery::GetDungeonLotteryData(
        master, *master.Get<MstDungeonRecord>().Get(AlderStair), chance, {}, 0, 0));
    const auto run = CreateExploringData(0, AlderStair, AlderStair, 0, start->LotteryData, {});
    run->Valid = true;
    Hub<PlayingQuest>()->DungeonExploring = run;
    Benchmark::Game::Finish(DungeonManager::Instance()->StartDungeon(start));
    DungeonManager::Instance()->Play();
}

// Those of the stair once more, right behind the crew and again and again. Nobody is met: they run on for ever.
void CallCrabs(int times)
{
    const auto core = DungeonCore::Instance();
    core->OnEncountPlayer = {};
    core->PlayerActor->SetNavMove({63, -1.5f, -115}, {.IsQuick = true}); // no foe comes to the start
    const Vector3 behind = core->PlayerActor->GetTransform()->Position() + Vector3(-3, 0, -2);
    for (int i = 0; i < times; ++i)
    {
        auto sets = Dungeon<RunBase>()->Info().EnemyInfo.SymbolEnemySets;
        for (const auto& [symbolNo, set] : sets)
        {
            auto* place = new SceneObject("Place");
            place->GetTransform()->SetPosition(behind + Vector3(float(symbolNo) * 0.75f, 0, float(i) * -0.3f));
            auto* spawn = place->Add<DungeonEnemySpawn>();
            spawn->SymbolNo = symbolNo;
            core->AddEnemySpawn(spawn);
        }
        core->SpawnEnemy(false, 0, new SceneObject("Crabs"), sets, {});
    }
}

int CountHunters()
{
    return int(std::ranges::count_if(DungeonCore::Instance()->ActorEntityList.Entitys(),
        [](const auto& entity)
        {
            const auto* foe = entity->GetEnemyActor();
            return foe && foe->GetActionStatus() == DungeonEnemyActor::ActionStatus::FoundPlayer;
        }));
}

} // namespace

void Benchmark::MeasureDungeons()
{
    constexpr int frames = 30;
    if (!Window::Open({"Hovra", 1440, 720, true}))
        return;
    {
        const Game game;
        GoDown();
        CallCrabs(6);
        RunFrames(10 * frames);
        if (CountHunters() < 12)
            throw std::runtime_error("only " + std::to_string(CountHunters()) + " foes are on the hunt");
        const auto play = [] { RunFrames(frames); };
        Report("a second on the Alder Stair with twelve foes on the hunt, against its frames", Seconds(play), 0.05);

        const auto* map = DungeonCore::Instance()->GetMiniMapView();
        const int drawn = map->GetDrawnMapImages();
        play();
        Report("pictures of the small map in the next one, while the crew stands still",
            map->GetDrawnMapImages() - drawn, 0);
    }
    Program::StopDrawing();
}
