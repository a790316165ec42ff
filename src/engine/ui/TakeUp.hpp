#pragma once
#include "engine/SceneObject.hpp"

namespace Engine::EventSystem
{

// An object has come to where fingers lie that went down on nothing, or on a cover that has gone: they press it now,
// and go the same way once more.
void TakeUp(SceneObject* object);

} // namespace Engine::EventSystem
