#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"
#include "records/Forward.hpp"

#include <string>

namespace App
{

// Whatever sells something, over any screen.
class ShopManager
{
public:
    static void Join(); // the folders below

    // Hands out what was paid for when the game, the line or the server failed in the middle of a purchase.
    static Routine CheckIncompletePurchase();
    static Routine ShowPurchaseSuccessDialog(std::string title); // of the product; it may be unknown

    // Refills a stamina for gems, or free. `requireAp` is what the player still lacks; the callback hears of a success,
    // once the player has seen it.
    static Routine ShowApRecoverDialog(MstStaminaTypeEnum staminaType, Callback<void()> recoverCallback = {},
        int64_t requireAp = 0, std::string customContent = "shop/ApRecoverDialogContent");
    static Routine ShowMainApRecoverDialog(); // for whoever has no certain need
};

} // namespace App
