#pragma once
#include <string_view>

namespace Pictures
{

// Red, green, blue and alpha from 0 to 1, in one register. Canvases hold them multiplied by alpha.
using Colour = float __attribute__((ext_vector_type(4)));

Colour ParseColour(std::string_view text); // "#RRGGBB"; throws when it is none

inline Colour Mix(Colour from, Colour to, float share) { return from + (to - from) * share; }
inline Colour WithAlpha(Colour colour, float alpha) { return {colour.r, colour.g, colour.b, colour.a * alpha}; }
inline Colour Premultiplied(Colour colour) { return Colour{colour.r, colour.g, colour.b, 1} * colour.a; }

// Below 0 that share of the night sky, above 0 that share of lamplight.
Colour Shade(Colour colour, float by);

} // namespace Pictures
