#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"

namespace App
{

// Screens that lie over somebody's page until the player comes back. Whoever has such a screen fills its hook in; until
// then the button that leads there is off.
struct CrewHooks
{
    static inline Callback<Routine(int64_t charaId)> ShowStoryList;
    static inline Callback<Routine(int64_t styleId)> ShowAbilityPanels, ShowRarityBreak;
};

} // namespace App
