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
    // platform
    static inline Callback<void()> InitNotificationChannel, CancelNotifications;
};

} // namespace App
