#pragma once
#include "pictures/Canvas.hpp"
#include "pictures/Value.hpp"

#include <array>

namespace Pictures
{

// A picture while it is drawn. Lengths are those on the screen, and (0, 0) is the upper left corner of what it shows.
// Shadow, halo or a scarf may reach beyond.
class Drawing
{
public:
    using Sides = std::array<int, 4>; // left, right, top, bottom

    Drawing(const Value& shapes, const Value& wish, const Sides& reach);

    Colour Named(std::string_view colour) const; // one of the game's colours, or "#RRGGBB"

    void Fill(const Path& path, Colour colour) { Pixels.Fill(path * Screen, colour); }
    void Fill(const Path& path, Colour top, Colour bottom);
    void Line(const Path& path, float width, Colour colour) { Pixels.Stroke(path * Screen, 2 * width, colour); }
    void Shadow(const Path& path, float down, float blur, float strength = 0.45f);
    void Halo(const Path& path, float strength);

    void Cut(); // leaves out what stayed empty around the picture
    Sides Around() const;

    const Value &Shapes, &Wish;
    const Box Area;
    Matrix Screen;
    Canvas Pixels;
    bool IsPart = false; // of a larger picture: what stayed empty within it goes, too
    Sides Corners{}; // what keeps its size when the widget is stretched

private:
    void Blur(const Path& path, float down, float blur, Colour colour);

    int _left, _top; // where (0, 0) lies, in pixels
};

} // namespace Pictures
