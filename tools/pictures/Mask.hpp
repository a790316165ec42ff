#pragma once
#include "pictures/Path.hpp"

#include <utility>
#include <vector>

namespace Pictures
{

// Pixels from the left and upper one up to, but without, the right and lower one.
struct Frame
{
    int Left = 0, Top = 0, Right = 0, Bottom = 0;

    int Width() const { return Right - Left; }
    int Height() const { return Bottom - Top; }
    bool IsEmpty() const { return Right <= Left || Bottom <= Top; }
    Frame Grown(int by) const { return {Left - by, Top - by, Right + by, Bottom + by}; }
    Frame Within(const Frame& other) const;
};

enum class Rule
{
    EvenOdd, // overlaps are holes
    NonZero // overlaps are filled
};

// How much of each pixel a shape covers, from 0 to 1.
class Mask
{
public:
    Mask() = default;
    explicit Mask(const Frame& frame);

    // What lies outside the frame is left out.
    static Mask Fill(const Path& path, const Frame& frame, Rule rule = Rule::EvenOdd);
    static Mask Stroke(const Path& path, float width, const Frame& frame); // with round ends and corners

    const Frame& Covered() const { return _frame; }
    const float* Row(int y) const { return _cover.data() + size_t(y - _frame.Top) * size_t(_frame.Width()); }
    float* Row(int y) { return const_cast<float*>(std::as_const(*this).Row(y)); }
    float At(int x, int y) const;

    Mask Blurred(float radius) const; // the radius is a standard deviation, in pixels
    Mask Moved(int x, int y) const;
    Mask& operator*=(const Mask& clip);
    Mask& operator-=(const Mask& hole);
    Mask& operator*=(float by);

private:
    Frame _frame;
    std::vector<float> _cover;
};

} // namespace Pictures
