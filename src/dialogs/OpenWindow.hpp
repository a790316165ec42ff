#pragma once
#include "engine/Component.hpp"
#include "engine/Reply.hpp"
#include "engine/ui/Canvas.hpp"

namespace App
{

// Waits for a window that somebody else ends, or that says when it is over and is ended here:
//   window->OnClose = {Always, [isOver] { *isOver = true; }};
//   co_yield WaitUntilClosed(window, isOver);
Routine WaitUntilClosed(Handle<Component> window, Answer<bool> isOver = {});

// Shows a window in place of a screen, until the window says that it is over, and whether something has changed:
//   const auto window = Instantiate<WeaponInformation>(_weaponInformation);
//   window->Initialize({.Weapon = weapon});
//   if (co_await WaitForWindow(_canvas, window))
template <class Window>
Reply<bool> WaitForWindow(Handle<Canvas> below, Handle<Window> window)
{
    const Answer<bool> isOver, isChanged;
    window->OnClose = {Always, [isOver, isChanged](bool changed) { *isOver = true, *isChanged = changed; }};
    below->SetEnabled(false);
    co_yield WaitUntilClosed(window, isOver);
    if (below)
        below->SetEnabled(true);
    co_return *isChanged;
}

} // namespace App
