#include "pictures/Drawing.hpp"

#include <algorithm>

namespace Pictures
{

Drawing::Drawing(const Value& shapes, const Value& wish, const Sides& reach)
    : Shapes(shapes),
      Wish(wish),
      Area{0, 0, wish["size"][0].Number(), wish["size"][1].Number()},
      Screen(Matrix::Scale(2) * Matrix::Move(float(reach[0]), float(reach[2]))),
      Pixels(2 * (int(Area.Right) + reach[0] + reach[1]), 2 * (int(Area.Bottom) + reach[2] + reach[3])),
      _left(2 * reach[0]),
      _top(2 * reach[2])
{
}

Colour Drawing::Named(std::string_view colour) const
{
    const Value& named = Shapes["colours"][colour];
    return ParseColour(named.Text(colour));
}

void Drawing::Fill(const Path& path, Colour top, Colour bottom)
{
    Pixels.Fill(path * Screen, Paint::Down(top, bottom, path.Bounds(), Screen));
}

void Drawing::Blur(const Path& path, float down, float blur, Colour colour)
{
    const Frame reach = Pixels.Area().Grown(int(6 * blur));
    Pixels.Fill(Mask::Fill(path * (Screen * Matrix::Move(0, down)), reach).Blurred(2 * blur), colour);
}

void Drawing::Shadow(const Path& path, float down, float blur, float strength)
{
    Blur(path, down, blur, WithAlpha(ParseColour("#06121F"), strength));
}

void Drawing::Halo(const Path& path, float strength) { Blur(path, 0, 12, WithAlpha(Named("lamp"), strength)); }

void Drawing::Cut()
{
    const Frame all = Pixels.Area(), shown{_left, _top, _left + 2 * int(Area.Right), _top + 2 * int(Area.Bottom)};
    Frame used = IsPart ? Frame{all.Right, all.Bottom, 0, 0} : shown.Within(all);
    for (int y = all.Top; y < all.Bottom; ++y)
        for (int x = all.Left; x < all.Right; ++x)
            if (Pixels.Row(y)[x].a > 0.006f)
                used = {std::min(used.Left, x & ~1), std::min(used.Top, y & ~1), std::max(used.Right, (x | 1) + 1),
                    std::max(used.Bottom, (y | 1) + 1)};
    if (used.IsEmpty())
        return;
    Pixels = Pixels.Cut(used);
    _left -= used.Left;
    _top -= used.Top;
}

Drawing::Sides Drawing::Around() const
{
    return {_left / 2, Pixels.Area().Right / 2 - _left / 2 - int(Area.Right), _top / 2,
        Pixels.Area().Bottom / 2 - _top / 2 - int(Area.Bottom)};
}

} // namespace Pictures
