#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Coroutine.hpp"
#include "engine/SceneObject.hpp"
#include "hub/camp/CampSetting.hpp"

namespace App
{

// What the story map opens over itself, each in a part of the game of its own. While one is empty, its button is off.
struct MapHooks
{
    static inline Callback<Routine(Ref<CampSetting> setting, std::string returnSceneName)> StartCamp;
    static inline Callback<Routine()> PlayCamp, UnloadCamp; // the first one ends when the camp is over
    static inline Callback<Routine(SceneObject* parent, int64_t worldLayerId)> OpenVarnelCanvas; // until it is closed
    static inline Callback<Routine()> ShowStoreReview;
};

} // namespace App
