#pragma once
#include "pictures/Drawing.hpp"

namespace Pictures
{

// The sea at an hour of the day, from far to near: {"place": "harbour", "hour": "dusk"}; without an hour the place has
// its own. {"layer": 2} draws that layer alone, so that it can move: 0 is the sky. {"at": [-16, 0]} says where the
// picture's corner lies.
void DrawPlace(Drawing& drawing);

} // namespace Pictures
