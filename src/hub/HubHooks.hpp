#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"
#include "engine/Platform.hpp"

#include <string>

namespace App
{

// What the hub asks of the folders that come after it; start-up fills these in. An empty one does nothing.
struct HubHooks
{
    // title
    static inline Callback<bool()> IsBusyReturnTitle; // the way back has begun: nothing needs to start it again
    // tutorials
    static inline Callback<bool()> IsEnableAbilityPanelEditBySpecifyStyle;
    // platform
    static inline Callback<void()> ScheduleNotifications, CancelNotifications;
    // assets
    static inline Callback<bool()> IsLoadingAssets;
    static inline Callback<void()> ClearLatestSumCheckTime; // the next check of the bundles runs
    static inline Callback<Routine(std::string path, Callback<void(bool isDone)>)> WarmUpShaders; // that an asset lists

    static inline Callback<void()> ReturnFreeMemory = &Engine::ReturnFreeMemory;
};

} // namespace App
