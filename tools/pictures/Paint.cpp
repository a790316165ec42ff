#include "pictures/Paint.hpp"

#include <algorithm>

namespace Pictures
{

Paint::Paint(std::vector<Stop> stops, Point from, Point to, const Matrix& matrix) : _stops(std::move(stops))
{
    const Matrix back = matrix.Inverse();
    const Point along = to - from;
    const float square = std::max(along.X * along.X + along.Y * along.Y, 1e-6f);
    _perX = (back.XX * along.X + back.YX * along.Y) / square;
    _perY = (back.XY * along.X + back.YY * along.Y) / square;
    _start = ((back.X - from.X) * along.X + (back.Y - from.Y) * along.Y) / square + (_perX + _perY) / 2;
}

Paint Paint::Down(Colour top, Colour bottom, const Box& box, const Matrix& matrix)
{
    return Paint({{0, top}, {1, bottom}}, {0, box.Top}, {0, box.Bottom}, matrix);
}

Colour Paint::At(int x, int y) const
{
    if (_stops.size() == 1)
        return Premultiplied(_stops[0].Is);
    const float at = _start + _perX * float(x) + _perY * float(y);
    size_t next = 1;
    while (next + 1 < _stops.size() && _stops[next].At < at)
        ++next;
    const Stop &from = _stops[next - 1], &to = _stops[next];
    return Premultiplied(Mix(from.Is, to.Is, std::clamp((at - from.At) / (to.At - from.At), 0.f, 1.f)));
}

} // namespace Pictures
