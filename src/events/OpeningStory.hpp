#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"
#include "engine/SceneObject.hpp"

namespace App
{

// The story that opens an event, told on the player's first visit and reported at once; nothing for 0 or one that was
// read. It begins and ends behind the loading cover; the screen is hidden meanwhile.
Routine PlayOpeningStory(int64_t dramaSceneId, Handle<SceneObject> screen);

} // namespace App
