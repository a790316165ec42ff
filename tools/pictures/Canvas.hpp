#pragma once
#include "pictures/Mask.hpp"
#include "pictures/Paint.hpp"

#include <string>
#include <vector>

namespace Pictures
{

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
