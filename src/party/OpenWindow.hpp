#pragma once
#include "engine/Coroutine.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Canvas.hpp"

namespace App
{

// Shows a window in place of a screen, until the window says that it is over:
//   const Answer<bool> isChanged;
//   const auto window = Instantiate<WeaponInformation>(_weaponInformation);
//   window->Initialize({.Weapon = weapon});
//   co_yield WaitForWindow(_canvas, window, isChanged);
template <class Window>
Routine WaitForWindow(Handle<Canvas> below, Handle<Window> window, Answer<bool> isChanged)
{
    const Answer<bool> isClosed;
    window->OnClose = {Always, [isClosed, isChanged](bool changed)
        {
            *isChanged = changed;
            *isClosed = true;
        }};
    below->SetEnabled(false);
    while (window && !*isClosed)
        co_yield Frame();
    if (window)
        window->GetSceneObject()->Destroy();
    if (below)
        below->SetEnabled(true);
}

} // namespace App
