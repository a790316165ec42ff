#pragma once
#include "pictures/Drawing.hpp"

namespace Pictures
{

// Draws what an entry of the list asks for; throws when nobody can.
Drawing DrawPicture(const Value& shapes, const Value& wish);

} // namespace Pictures
