#include "benchmark/Benchmark.hpp"
#include "benchmark/Game.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/SceneBuilder.hpp"
#include "engine/Template.hpp"
#include "home/HomeSequence.hpp"
#include "hub/DataManager.hpp"
#include "records/user/profile.hpp"

using namespace App;

// Screens that wait for the player.
void Benchmark::MeasureScreens()
{
    const Game game;
    const auto player = MakeRef<UserData>();
    player->Profile = MakeRef<ProfileData>(); // before the prologue has ended the home does nothing by itself
    player->PlayerStyles = {
        MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = 1101200, .ImageId = 110120001, .HomeStyleNo = 1})};
    Hub()->SetDirectUserData(player, {});
    Scene::LoadAdditive("Home");
    Game::RunFrames(2);
    const auto home = Scene::FindComponent<HomeSequence>();
    Game::Finish(home->ForceInitialize());
    Game::RunFrames(60);
    Report("the home at rest, against the frame's time", Seconds(&FrameLoop::RunFrame) / FrameSeconds, 0.02);
}
