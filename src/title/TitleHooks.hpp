#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"

namespace App
{

// What the start asks of managers that other folders will bring. An empty one does nothing.
struct TitleHooks
{
    // platform
    static inline Callback<void()> InitNotificationChannel;
};

} // namespace App
