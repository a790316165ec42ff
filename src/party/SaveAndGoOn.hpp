#pragma once
#include "engine/Handle.hpp"
#include "engine/Reply.hpp"

namespace App
{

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
