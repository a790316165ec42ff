#pragma once
#include "pictures/Drawing.hpp"

namespace Pictures
{

// The sea at an hour of the day, from far to near: {"place": "harbour", "hour": "dusk"}; without an hour the place has
// its own. {"layer": 2} draws that layer alone, so that it can move: 0 is the sky. {"at": [-16, 0]} says where the
// picture's corner lies, {"scale": 0.2} makes everything smaller. {"round": 1} cuts it out as a medal,
// {"unlit": "lamp"} puts out whatever is called so.
void DrawPlace(Drawing& drawing);

// A place seen through the windows of a wooden wall: {"room": "loft", "hour": "dusk"}.
void DrawRoom(Drawing& drawing);

// A punched card with a place, and perhaps somebody in it: {"who": "Tarry", "stand": [x, y, scale]}, or {"foe":
// "belfry", …}; with {"foot": 46} there is room for a title in the colours "top" and "bottom".
void DrawBanner(Drawing& drawing);

} // namespace Pictures
