#pragma once
#include "core/SceneDefine.hpp"
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"
#include "records/master/player_names.hpp"

#include <string>

namespace App
{

// Whatever sells something, over any screen.
class ShopManager
{
public:
    struct Setting
    {
        static constexpr auto Scene = SceneDefine::StaticScene::Shop;
        int64_t DefaultExchangeId = 0; // opened at once; or, with 0, the one that has this style's stars
        int64_t ExchangeStyleId = 0;
        std::string BackScene; // empty: the home
    };

    static void Join(); // the folders below

    static void GotoShop(Setting setting); // from any scene

    // Hands out what was paid for when the game, the line or the server failed in the middle of a purchase.
    static Routine CheckIncompletePurchase();
    static Routine ShowAgeVerifyDialog(); // whether the player has told their age says AppPurchase::NeedUpdateAge
    static Routine ShowPurchaseSuccessDialog(std::string title); // of the product; it may be unknown

    static Routine ShowGemShopDialog();
    static Routine ShowGemInventoryDialog(MstMessageTypeEnum title);
    static Routine ShowGemHistoryDialog();

    // Refills a stamina for gems, or free. `requireAp` is what the player still lacks; the callback hears of a success,
    // once the player has seen it.
    static Routine ShowApRecoverDialog(MstStaminaTypeEnum staminaType, Callback<void()> recoverCallback = {},
        int64_t requireAp = 0, std::string customContent = "shop/ApRecoverDialogContent");
    static Routine ShowMainApRecoverDialog(); // for whoever has no certain need
};

} // namespace App
