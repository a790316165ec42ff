#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"

namespace App
{

class HomeSequence;

// What the home screen asks of the folders that come after it. An empty one does nothing and answers with zero.
struct HomeHooks
{
    // Before the prologue has ended: takes over the home, which does nothing by itself.
    static inline Callback<void(HomeSequence* home)> StartPrologueHome;

    // What came of a ranking or of a season, if the player has yet to see it.
    using Result = Callback<Routine(Callback<void()> onStart, Callback<void()> onFinish)>;
    static inline Result StartRankingResult;
    static inline Callback<Routine(Callback<void()> onStart, Callback<void(bool hasLoginBonus)> onFinish)>
        StartContributionResult;

    static inline Callback<Routine(int64_t gachaId)> GotoGachaMenu; // 0: as it opens by itself
};

} // namespace App
