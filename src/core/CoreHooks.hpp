#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"

#include <string>

namespace App
{

// What the core asks of the folders that come after it. They fill these in at start-up; an empty one does nothing.
struct CoreHooks
{
    static inline Callback<Routine()> UnloadUnusedAssets; // ends when they are gone
    static inline Callback<std::string(std::string)> ReplaceTextTag; // rewrites font and material tags
};

} // namespace App
