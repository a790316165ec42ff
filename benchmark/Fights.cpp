#include "battle/BattleHooks.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "benchmark/Benchmark.hpp"
#include "benchmark/Game.hpp"
#include "stage/FightOrder.hpp"
#include "tests/DesignData.hpp"
#include "tools/fights/UnseenFights.hpp"

#include <stdexcept>

using namespace App;

namespace
{

// Seven figures in the scene of every fight. Nobody looks: all is done but the drawing.
void MeasureSeenFight()
{
    constexpr int frames = 30;
    const Benchmark::Game game;
    JoinBattle();
    auto* manager = (new SceneObject("BattleManager"))->Add<BattleManager>();
    const Ref<BattleBasicData> setting = FightOrder::Read("1000041 level=40 crew=40 guest=1101300").Setting;
    Benchmark::Game::Finish(manager->StartBattle("", setting));
    Benchmark::Game::Finish(manager->PlayBattle());
    const auto system = NormalBattleSystem::Instance();
    system->SetAutoBattleEnable(false); // the device remembers how the last measurement ended
    while (!system->IsUserInput())
        RunFrames(1);
    const size_t figures = BattleCore::Instance()->Characters().size();
    if (figures != 7 || !BattleCore::Instance()->IsSeen())
        throw std::runtime_error("there are " + std::to_string(figures) + " figures");
    system->SetAutoBattleEnable(true);
    const auto play = [] { RunFrames(frames); };
    Benchmark::Report("a second of a fight with seven figures and all its widgets, against its frames",
        Benchmark::Seconds(play), 0.01);
    if (system->IsBattleFinished())
        throw std::runtime_error("the fight was over too soon");
}

} // namespace

// So many fights tell what a change does to the balance that each has to be over at once.
void Benchmark::MeasureFights()
{
    LoadDesignData(MasterdataAccessor::Instance());
    {
        UnseenFights fights;
        const auto play = [&fights]
        { fights.Play(FightOrder::Read("1000041 crew=3 level=3").Setting, UnseenFights::Care::Careful, 1); };
        Report("a fight that nobody sees, against a frame's time", Seconds(play) / FrameSeconds, 1);
    }
    MeasureSeenFight();
}
