#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Reply.hpp"

namespace Engine
{
class SceneObject;
}

namespace App
{

class HomeSequence;

// What the home screen asks of the folders that come after it.
struct HomeHooks
{
    // Before the prologue has ended: takes over the home, which does nothing by itself.
    static inline Callback<void(HomeSequence* home)> StartPrologueHome;

    // What came of a ranking or of a season, if the player has yet to see it. The home is hidden in between.
    static inline Callback<Routine(Callback<void()> onStart, Callback<void()> onFinish)> StartRankingResult;
    static inline Callback<Reply<bool>(Callback<void()> onStart, Callback<void()> onFinish)>
        StartContributionResult; // whether a login bonus came with it

    static inline Callback<Routine(int64_t gachaId)> GotoGachaMenu; // 0: as it opens by itself

    // Windows over the home, below that object; each ends when it is closed.
    using Window = Callback<Routine(Engine::SceneObject* parent)>;
    static inline Window ShowSnsPortal;
    static inline Window ShowAlbum, ShowRankingHistory, ShowPlayerProfile, ShowFriendList;
    static inline Window ShowGemInventory;
    static inline Callback<Routine()> ShowAccount;
    static inline Window ShowContributionEvent;
};

} // namespace App
