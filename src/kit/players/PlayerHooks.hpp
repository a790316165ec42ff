#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"
#include "records/Forward.hpp"

namespace Engine
{
class SceneObject;
}

namespace App
{

// What lists of other players lead to. The buttons of an empty one are hidden.
struct PlayerHooks
{
    // A window below that object; it ends when it is closed.
    static inline Callback<Routine(SceneObject* parent, Ref<ProfileDisplayData> profile)> ShowPlayerProfile;
    static inline Callback<Routine(Ref<ProfileDisplayData> profile)> ShowTwitter; // what they write elsewhere
};

} // namespace App
