#pragma once
#include "art/navigation/AppNavMeshBuilder.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/ground/Surface.hpp"
#include "engine/Scene.hpp"
#include "tests/Main.hpp"
#include "tests/OpenScene.hpp"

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
        OpenScene(_scene);
        _builder.Build();
        _leader = Scene::FindComponent<DungeonPlayerActor>();
    }
    void TearDown() override
    {
        _builder.Remove();
        Scene::Clear();
    }

    Handle<DungeonPlayerActor> _leader;

private:
    const char* _scene;
    AppNavMeshBuilder _builder;
};

} // namespace App
