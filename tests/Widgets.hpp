#pragma once
#include "engine/draw/Font.hpp"
#include "engine/Platform.hpp"
#include "engine/SceneObject.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/Layout.hpp"

// From now on widgets are touched and laid out, and have letters.
inline void StartWidgets()
{
    Engine::EventSystem::Start();
    Engine::LayoutGroup::Start();
    Engine::Font::Instance().Load(Engine::Folders::BuiltIn() + "/font/ipaexg.ttf");
}

// An empty one, for widgets to stand on.
inline Engine::SceneObject* MakeCanvas()
{
    auto* canvas = new Engine::SceneObject("Canvas");
    canvas->Add<Engine::Canvas>();
    return canvas;
}
