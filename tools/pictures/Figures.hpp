#pragma once
#include "pictures/Drawing.hpp"

namespace Pictures
{

// A sheet for counters: four rows of four cells with 0123, 4567, 89+- and ., then nothing and a faint 0, each white
// with an ink rim, to be tinted.
void DrawFigures(Drawing& drawing);

} // namespace Pictures
