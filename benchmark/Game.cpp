#include "benchmark/Game.hpp"

#include "assets/download/DownloadManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/ErrorManager.hpp"
#include "core/SequenceManager.hpp"
#include "drama/player/DramaManager.hpp"
#include "dungeon/DungeonManager.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Program.hpp"
#include "engine/Scene.hpp"
#include "engine/Template.hpp"
#include "hub/DataManager.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/DesignData.hpp"
#include "tests/GameAssets.hpp"

using namespace App;

Benchmark::Game::Game()
{
    auto* managers = new SceneObject("Managers");
    managers->Add<ErrorManager>();
    managers->Add<AssetManager>();
    managers->Add<AssetBundleManager>();
    DownloadManager::AddComponent(managers);
    managers->Add<SequenceManager>();
    managers->Add<MasterdataManager>();
    managers->Add<DataManager>();
    managers->Add<AudioManager>();
    managers->Add<DramaManager>();
    managers->Add<DungeonManager>();
    Instantiate(Template::Find("dialogs/NowLoading"));
    LoadDesignData(MasterdataAccessor::Instance());
    OpenGameAssets("En");
}

Benchmark::Game::~Game() { Scene::Clear(); }

void Benchmark::Game::Finish(Routine routine)
{
    Coroutine flow;
    for (flow.Start(std::move(routine)); !flow.IsCompleted(); flow.Update())
        FrameLoop::RunFrame();
}
