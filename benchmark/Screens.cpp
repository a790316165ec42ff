#include "benchmark/Benchmark.hpp"
#include "benchmark/Game.hpp"
#include "book/replay/ScenarioList.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/SceneBuilder.hpp"
#include "engine/Template.hpp"
#include "home/HomeSequence.hpp"
#include "hub/DataManager.hpp"
#include "hub/session/ServiceEnd.hpp"
#include "records/user/profile.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Widgets.hpp"

#include <stdexcept>

using namespace App;

namespace
{

double SecondsForStories(int64_t count)
{
    const auto player = MakeRef<UserData>();
    std::vector<MstDramaSceneRecord> scenes;
    for (int64_t id = 1; id <= count; ++id)
    {
        scenes.push_back({.Id = id, .SceneType = MstDramaSceneTypeEnum::MainStory, .TitleName = "One Coat Short"});
        player->DramaScenes.push_back(
            MakeRef<DramaSceneData>(DramaSceneData{.DramaSceneId = id, .CurStatus = DramaSceneData::Status::Read}));
    }
    Put<MstDramaSceneRecord>(MasterdataAccessor::Instance(), scenes);
    Hub<ServiceEnd>()->SetDirectUserData(player, {});
    auto* canvas = MakeCanvas();
    const auto open = [&]
    {
        const auto list = Instantiate<ScenarioList>(Template::Find("book/ScenarioList"), canvas);
        list->Initialize({}, {}, ScenarioList::ItemType::Scene, {});
        FrameLoop::RunFrame();
        if (!list->GetSceneObject()->GetInChildren<ScenarioSceneListItem>())
            throw std::runtime_error("the list shows no stories");
        list->GetSceneObject()->Destroy();
    };
    const double seconds = Benchmark::Seconds(open);
    canvas->Destroy();
    return seconds;
}

} // namespace

// Screens that wait for the player.
void Benchmark::MeasureScreens()
{
    const Game game;
    const auto player = MakeRef<UserData>();
    player->Profile = MakeRef<ProfileData>(); // before the prologue has ended the home does nothing by itself
    player->PlayerStyles = {
        MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = 1101200, .ImageId = 110120001, .HomeStyleNo = 1})};
    Hub<ServiceEnd>()->SetDirectUserData(player, {});
    Scene::LoadAdditive("Home");
    RunFrames(2);
    const auto home = Scene::FindComponent<HomeSequence>();
    Game::Finish(home->ForceInitialize());
    RunFrames(60);
    while (IsSomethingUnderWay()) // which would make frames last as long as real ones
        RunFrames();
    Report("the home at rest, against the frame's time", Seconds(&FrameLoop::RunFrame) / FrameSeconds, 0.005);

    const double few = SecondsForStories(50);
    Report("a list of 1,000 stories to be read again opens, against one of 50", SecondsForStories(1000) / few, 1.5);
}
