#pragma once
#include "engine/Clock.hpp"
#include "engine/draw/Font.hpp"
#include "engine/Platform.hpp"
#include "engine/Scene.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/Layout.hpp"
#include "tests/Main.hpp"

// An empty canvas that takes touches, on a simulated clock.
class CanvasFixture : public testing::Test, public Engine::Tracked
{
protected:
    static void SetUpTestSuite()
    {
        Engine::EventSystem::Start();
        Engine::LayoutGroup::Start();
        Engine::Font::Instance().Load(Engine::Folders::BuiltIn() + "/font/ipaexg.ttf");
    }
    void SetUp() override
    {
        Engine::Clock::Start(true);
        _canvas = new Engine::SceneObject("Canvas");
        _canvas->Add<Engine::Canvas>();
    }
    void TearDown() override { Engine::Scene::Clear(); }

    Engine::SceneObject* _canvas = nullptr;
};
