#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"
#include "engine/Reply.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Canvas.hpp"

#include <optional>

namespace App
{

// Shows a window in place of a screen, until the window says that it is over, and whether something has changed:
//   const auto window = Instantiate<WeaponInformation>(_weaponInformation);
//   window->Initialize({.Weapon = weapon});
//   if (co_await WaitForWindow(_canvas, window))
template <class Window>
Reply<bool> WaitForWindow(Handle<Canvas> below, Handle<Window> window)
{
    const Answer<std::optional<bool>> isChanged;
    window->OnClose = {Always, [isChanged](bool changed) { *isChanged = changed; }};
    below->SetEnabled(false);
    while (window && !*isChanged)
        co_yield Frame();
    if (window)
        window->GetSceneObject()->Destroy();
    if (below)
        below->SetEnabled(true);
    co_return isChanged->value_or(false);
}

// A workshop changes what parties have, so they are saved before a window of gear leads there:
//   window->OnShowWeaponCustom = {this, [this, window](const auto&, auto)
//       { Run(SaveAndGoOn(window, &WeaponInformation::ShowWeaponCustom, {this, &PartyEdit::CheckAndSave})); }};
template <class Window>
Routine SaveAndGoOn(Handle<Window> window, Routine (Window::*goOn)(Callback<void(bool isChanged)>),
    Callback<Reply<bool>()> save) // whether the parties are saved
{
    const bool isSaved = co_await save();
    if (window && isSaved)
        co_yield (window->*goOn)({});
    else if (window)
        window->StayHere();
}

} // namespace App
