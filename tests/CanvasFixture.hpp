#pragma once
#include "engine/Clock.hpp"
#include "engine/Scene.hpp"
#include "engine/ui/Canvas.hpp"
#include "tests/Main.hpp"
#include "tests/Parse.hpp"
#include "tests/Widgets.hpp"

// An empty canvas that takes touches, on a simulated clock.
class CanvasFixture : public testing::Test, public Engine::Tracked
{
protected:
    static void SetUpTestSuite() { StartWidgets(); }
    void SetUp() override
    {
        Engine::Clock::Start(true);
        _canvas = new Engine::SceneObject("Canvas");
        _canvas->Add<Engine::Canvas>();
    }
    void TearDown() override { Engine::Scene::Clear(); }
    Engine::SceneObject* Build(const std::string& tree) { return Instantiate(ParseTemplate(tree), _canvas); }

    Engine::SceneObject* _canvas = nullptr;
};
