#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"

namespace App
{

// What tutorials ask of the folders that come after them; start-up fills these in.
struct TutorialHooks
{
    // stories: over the screen that is there, to its end
    static inline Callback<Routine(int64_t dramaSceneId, Callback<void()> onPlayStart, Callback<void()> onPlayEnd)>
        PlayDrama;
};

} // namespace App
