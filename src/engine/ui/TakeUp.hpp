#pragma once
#include "engine/SceneObject.hpp"

namespace Engine::EventSystem
{

// An object has come to where fingers lie that went down on nothing, or on a cover that has gone: they press it now,
// and go the same way once more. Again: so do those that press it already, and that it has given up for another one.
void TakeUp(SceneObject* object, bool isAgain = false);

} // namespace Engine::EventSystem
