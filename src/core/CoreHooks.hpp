#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"

namespace App
{

// What the core asks of the folders that come after it. They fill these in at start-up; an empty one does nothing.
struct CoreHooks
{
    static inline Callback<Routine()> UnloadUnusedAssets; // ends when they are gone
};

} // namespace App
