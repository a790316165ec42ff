#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"

namespace App
{

// What downloads ask of other folders. They fill these in at start-up; an empty one does nothing.
struct DownloadHooks
{
    // title
    static inline Callback<void()> ReturnToTitleAndLogin;
};

} // namespace App
