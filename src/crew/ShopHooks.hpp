#pragma once
#include "core/SceneDefine.hpp"
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"

namespace App
{

// What the growth screens ask of the shop and of the draws, which come after them. A button that leads to an empty one
// is off.
struct ShopHooks
{
    // To the place where what a style needs is sold; the player comes back to that scene.
    static inline Callback<void(int64_t exchangeStyleId, SceneDefine::StaticScene backScene)> GotoShop;

    // Somebody has joined: shown in a scene of its own. The caller hides meanwhile (false) and comes back (true).
    static inline Callback<Routine(int64_t styleId, Callback<void(bool isShown)> displayAction)> PresentNewStyle;
};

} // namespace App
