#pragma once
#include "engine/Callback.hpp"

namespace App
{

// What the growth screens ask of the shop, which comes after them. A button that leads to an empty one is off.
struct ShopHooks
{
    // To the place where what a style needs is sold; the player comes back to the scene at hand.
    static inline Callback<void(int64_t exchangeStyleId)> GotoShop;
};

} // namespace App
