#pragma once
#include "core/App.hpp"
#include "engine/Routine.hpp"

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
};

} // namespace App
