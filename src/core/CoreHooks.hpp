#pragma once
#include "base/Time.hpp"
#include "core/App.hpp"
#include "engine/Coroutine.hpp"

#include <string>

namespace App
{

// What the core asks of the folders that come after it. They fill these in at start-up; an empty one does nothing and
// answers with zero.
struct CoreHooks
{
    // assets
    static inline Callback<Routine()> UnloadUnusedAssets; // ends when they are gone
    // hub
    static inline Callback<bool()> IsServiceEnd;
    static inline Callback<bool()> IsInGame; // logged in, and the prologue is over
    static inline Callback<Time()> LastLoginServerTime;
    static inline Callback<Time()> TakeSuspendStartTime; // when the app was paused, in UTC; none the next time
    static inline Callback<int64_t(Time now)> GetNeedInitContribution; // id of an event that has to be started, or 0
    // dialogs, title
    static inline Callback<void(std::string message)> OpenReturnToTitleDialog; // its button leads back and logs in
};

} // namespace App
