#pragma once
#include "core/App.hpp"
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

// A workshop changes what parties have, so they are saved before a window of gear leads there:
//   window->OnShowWeaponCustom = {this, [this, window](const auto&, auto)
//       { Run(SaveAndGoOn(window, &WeaponInformation::ShowWeaponCustom, {this, &PartyEdit::CheckAndSave})); }};
template <class Window>
Routine SaveAndGoOn(Handle<Window> window, Routine (Window::*goOn)(Callback<void(bool isChanged)>),
    Callback<Routine(Answer<bool> isSaved)> save)
{
    const Answer<bool> isSaved;
    co_yield save(isSaved);
    if (window && *isSaved)
        co_yield (window->*goOn)({});
    else if (window)
        window->StayHere();
}

} // namespace App
