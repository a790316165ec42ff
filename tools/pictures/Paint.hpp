#pragma once
#include "pictures/Colour.hpp"
#include "pictures/Path.hpp"

#include <vector>

namespace Pictures
{

// One colour, or several that blend into each other along a line.
class Paint
{
public:
    struct Stop
    {
        float At;
        Colour Is;
    };

    Paint(Colour colour) : _stops{{0, colour}} {}
    Paint(std::vector<Stop> stops, Point from, Point to, const Matrix& matrix = {});

    // From the top of a box to its bottom.
    static Paint Down(Colour top, Colour bottom, const Box& box, const Matrix& matrix = {});

    bool IsLevel() const { return _perX == 0; } // the same along each row
    Colour At(int x, int y) const; // multiplied by alpha

private:
    std::vector<Stop> _stops;
    float _perX = 0, _perY = 0, _start = 0; // where on the line a pixel lies, 0 at its beginning, 1 at its end
};

} // namespace Pictures
