#pragma once
#include "pictures/Drawing.hpp"

namespace Pictures
{

// {"who": "Tarry"} and whatever differs from the cast; see People.hpp.
void DrawKnee(Drawing& drawing); // from head to knee, to stand in a scene
void DrawMood(Drawing& drawing); // another face for the same: lies on it in the same rectangle
void DrawFace(Drawing& drawing); // a square with the head
void DrawStrip(Drawing& drawing); // the upper part of a member's card

} // namespace Pictures
