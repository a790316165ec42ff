#pragma once
#include "pictures/Stack.hpp"

namespace Pictures
{

// A person in profile, looking right: crown at 60, chin at 262, knees at 1000, the middle at x = 190. The wish names
// one of the cast and whatever differs: {"who": "Tarry", "arm": "lift", "prop": "lantern", "mouth": "open"}.
void DrawPerson(Canvas& canvas, const Value& shapes, const Value& wish, const Matrix& matrix);

} // namespace Pictures
