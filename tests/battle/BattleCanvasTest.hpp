#pragma once
#include "engine/Clock.hpp"
#include "engine/draw/Font.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Layout.hpp"
#include "tests/battle/BattleTest.hpp"

// What a fight shows, on an empty canvas and without the fight.
class BattleCanvasTest : public BattleTest
{
protected:
    static void SetUpTestSuite()
    {
        BattleTest::SetUpTestSuite();
        Engine::LayoutGroup::Start();
        Engine::Font::Instance().Load(Engine::Folders::BuiltIn() + "/font/ipaexg.ttf");
    }
    void SetUp() override
    {
        Engine::Clock::Start(true);
        _canvas = new Engine::SceneObject("Canvas");
        _canvas->Add<Engine::Canvas>();
    }
    void TearDown() override
    {
        Engine::Scene::Clear();
        Engine::FrameLoop::RunFrame();
    }
    static void RunFrames(int count)
    {
        while (count-- > 0)
            Engine::FrameLoop::RunFrame();
    }

    Engine::SceneObject* _canvas = nullptr;
};
