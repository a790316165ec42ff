#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"

namespace App
{

// What the menus ask of the shop, which comes after them. Buttons that lead to an empty one are off.
struct MenuHooks
{
    static inline Callback<Routine()> ShowApRecoverDialog, ShowGemShopDialog; // each ends with its dialog
};

} // namespace App
