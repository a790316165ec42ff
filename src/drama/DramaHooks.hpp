#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"

#include <string>

namespace App
{

// What stories ask of the folders that come after them; start-up fills these in.
struct DramaHooks
{
    // tutorials: ends when the player has a name, which is told
    static inline Callback<Routine(Callback<void(std::string)> onDecideName)> UpdateNameEntry;
};

} // namespace App
