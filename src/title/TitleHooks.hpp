#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"

namespace App
{

// What the start asks of managers that other folders will bring. An empty one does nothing.
struct TitleHooks
{
    // art, movies
    static inline Callback<void()> MakePools;
    static inline Callback<Routine()> PlayIntroMovie; // on the loading screen; ends when it is over or can't be played
    // assets
    static inline Callback<void(SceneObject*)> AddDownloadManager;
    static inline Callback<void()> ResetAssetBundlePath;
    static inline Callback<void()> StartLoadBundleList; // from the server, or what was kept after the service's end
    // platform
    static inline Callback<void()> InitNotificationChannel, CancelNotifications;
};

} // namespace App
