#pragma once
#include "art/navigation/AppNavMeshBuilder.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "engine/Clock.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/ground/Surface.hpp"
#include "engine/Scene.hpp"
#include "engine/SceneBuilder.hpp"
#include "tests/Main.hpp"

namespace App
{

// A piece of ground with whoever the test puts there, and nothing else of a dungeon.
class Yard : public testing::Test
{
protected:
    explicit Yard(const char* scene) : _scene(scene) {}

    void SetUp() override
    {
        Clock::Start(true);
        _reader = ContentFiles::SetReader([scene = _scene](const std::string& path)
            { return path == "scenes/Yard.json" ? std::optional<std::string>(scene) : std::nullopt; });
        Scene::SetBuilder(&SceneBuilder::BuildScene);
        const auto load = Scene::Load("Yard");
        while (!load->IsDone())
            FrameLoop::RunFrame();
        _builder.Build();
        _leader = Scene::FindComponent<DungeonPlayerActor>();
    }
    void TearDown() override
    {
        _builder.Remove();
        Scene::Clear();
        ContentFiles::SetReader(_reader);
    }

    Handle<DungeonPlayerActor> _leader;

private:
    const char* _scene;
    AppNavMeshBuilder _builder;
    ContentFiles::Reader _reader;
};

} // namespace App
