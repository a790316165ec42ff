#pragma once
#include "pictures/Colour.hpp"
#include "pictures/Mask.hpp"

#include <string>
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

// A transparent picture that masks are painted on.
class Canvas
{
public:
    Canvas(int width, int height) : _frame{0, 0, width, height}, _pixels(size_t(width) * size_t(height)) {}

    const Frame& Area() const { return _frame; }
    Colour* Row(int y) { return &_pixels[size_t(y) * size_t(_frame.Width())]; }
    const Colour* Row(int y) const { return &_pixels[size_t(y) * size_t(_frame.Width())]; }

    void Fill(const Mask& mask, const Paint& paint);
    void Fill(const Path& path, const Paint& paint) { Fill(Mask::Fill(path, _frame), paint); }
    void Stroke(const Path& path, float width, const Paint& paint) { Fill(Mask::Stroke(path, width, _frame), paint); }

    void Erase(const Mask& mask);
    void Keep(const Mask& mask); // and nothing else

    // Light on what is there: strongest in the middle of the unit circle, which the matrix lays on the canvas. Where
    // nothing is, it gets ready to lie on a place at dusk.
    void Glow(const Matrix& circle, Colour light, const Mask* clip = nullptr);

    void Draw(const Canvas& other, float alpha = 1, const Mask* clip = nullptr); // of the same size

    Canvas Cut(const Frame& frame) const;
    std::string ToPng() const; // without an alpha channel when nothing shines through

private:
    Frame _frame;
    std::vector<Colour> _pixels;
};

} // namespace Pictures
