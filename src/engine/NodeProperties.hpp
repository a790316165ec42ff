#pragma once
#include "base/Json.hpp"
#include "engine/SceneObject.hpp"

namespace Engine
{

// Gives an object the properties that an authored node has itself: whether it is shown, where it stands.
//   "active": false, "layer": 5, "at": [0, 120], "rotation": 15, "scale": 1.2
// and on a canvas
//   "size": [320, 64]
//   "anchor": "bottom left", "top stretch", "stretch" or the shares [left, bottom, right, top]
//   "margin": [24, 16, 24, 24]    left, top, right, bottom, or one number: where it is stretched
//   "pivot": "left" or [0, 0.5]   as the anchor says, unless given
void ReadProperties(SceneObject* object, const Shared::Json& node);

} // namespace Engine
