#pragma once
#include "engine/draw/Font.hpp"
#include "engine/Platform.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/Layout.hpp"

// From now on widgets are touched and laid out, and have letters.
inline void StartWidgets()
{
    Engine::EventSystem::Start();
    Engine::LayoutGroup::Start();
    Engine::Font::Instance().Load(Engine::Folders::BuiltIn() + "/font/ipaexg.ttf");
}
