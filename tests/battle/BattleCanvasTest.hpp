/*
 * Gives tests of single battle widgets a started clock and an empty canvas. The suite loads the
 * design data and the widgets once, a test then instantiates templates by name under its canvas,
 * and the teardown clears the scene and runs one more frame.
 */
#pragma once
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "tests/battle/BattleTest.hpp"
#include "tests/Frames.hpp"
#include "tests/Widgets.hpp"

// What a fight shows, on an empty canvas and without the fight.
class BattleCanvasTest : public BattleTest
{
protected:
    static void SetUpTestSuite()
    {
        BattleTest::SetUpTestSuite();
        StartWidgets();
    }
    void SetUp() override
    {
        Engine::Clock::Start(true);
        _canvas = MakeCanvas();
    }
    void TearDown() override
    {
        Engine::Scene::Clear();
        Engine::FrameLoop::RunFrame();
    }
    template <class T>
    Engine::Handle<T> Make(const std::string& name) // "battle/HpGauge"
    {
        return Engine::Instantiate<T>(Engine::Template::Find(name), _canvas);
    }

    Engine::SceneObject* _canvas = nullptr;
};
