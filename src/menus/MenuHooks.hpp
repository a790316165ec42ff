#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"

namespace App
{

// What the menus ask of the shop, which comes after them. The button that leads to an empty one is off.
struct MenuHooks
{
    static inline Callback<Routine()> ShowGemShopDialog; // ends when it is closed
};

} // namespace App
