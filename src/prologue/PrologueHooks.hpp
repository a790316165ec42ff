#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"
#include "records/user/item_model.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// What the prologue asks of draws. An empty one does nothing, and its lesson goes on without.
struct PrologueHooks
{
    // Opens the menu of draws over the home, for a lesson; ends when it takes taps. 0: as it opens by itself.
    static inline Callback<Routine(int64_t gachaId)> GotoGachaMenu;
    static inline Callback<Handle<AppButton>()> GetTenButton; // that draws ten; none until it is shown
    // Shows a draw that gives just these, to its end. While it covers the menu that isn't shown.
    static inline Callback<Routine(List<Ref<ItemModel>> items, Callback<void(bool isMenuShown)> onDisplay)>
        ShowFixedDraw;
    static inline Callback<Routine()> CloseGachaMenu;
};

} // namespace App
