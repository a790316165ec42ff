/*
 * Gives each test a fresh canvas and a restarted clock, and clears the scene afterwards; the
 * widgets are started once per suite.
 */
#pragma once
#include "engine/Clock.hpp"
#include "engine/Scene.hpp"
#include "tests/Main.hpp"
#include "tests/Parse.hpp"
#include "tests/Widgets.hpp"

// An empty canvas that takes touches, on a simulated clock.
class CanvasFixture : public testing::Test, public Engine::Tracked
{
protected:
    static void SetUpTestSuite() { StartWidgets(); }
    // A derived fixture with its own SetUp must call this one first, since Build and Make put
    // things on this canvas.
    void SetUp() override
    {
        Engine::Clock::Start(true);
        _canvas = MakeCanvas();
    }
    void TearDown() override { Engine::Scene::Clear(); }
    Engine::SceneObject* Build(const std::string& tree) { return Instantiate(ParseTemplate(tree), _canvas); }
    template <class T>
    Engine::Handle<T> Make(const std::string& name) // "ui/Tab"
    {
        return Engine::Instantiate<T>(Engine::Template::Find(name), _canvas);
    }

    Engine::SceneObject* _canvas = nullptr;
};
