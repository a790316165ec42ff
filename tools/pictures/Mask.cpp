#include "pictures/Mask.hpp"

#include <algorithm>
#include <array>
#include <utility>

namespace Pictures
{

namespace
{

Frame Around(const Box& box)
{
    return {int(std::floor(box.Left)), int(std::floor(box.Top)), int(std::ceil(box.Right)), int(std::ceil(box.Bottom))};
}

// Each row holds by how much the covered share changes from pixel to pixel, so that an edge writes only where it
// passes; a running sum then makes the shares. The sum also counts how often a shape winds around a pixel.
class Edges
{
public:
    Edges(const Frame& frame)
        : _frame(frame),
          _width(size_t(frame.Width()) + 1),
          _changes(_width * size_t(frame.Height()))
    {
    }

    void Add(Point from, Point to)
    {
        if (from.Y == to.Y)
            return;
        const float direction = from.Y < to.Y ? 1 : -1;
        if (direction < 0)
            std::swap(from, to);
        const float slope = (to.X - from.X) / (to.Y - from.Y);
        const int first = std::max(int(std::floor(from.Y)), _frame.Top);
        const int last = std::min(int(std::ceil(to.Y)), _frame.Bottom);
        for (int y = first; y < last; ++y)
        {
            const float top = std::max(from.Y, float(y)), bottom = std::min(to.Y, float(y + 1));
            const float x1 = from.X + (top - from.Y) * slope, x2 = from.X + (bottom - from.Y) * slope;
            AddToRow(y, std::min(x1, x2), std::max(x1, x2), direction * (bottom - top));
        }
    }

    void Sum(Mask& mask, Rule rule) const
    {
        for (int y = _frame.Top; y < _frame.Bottom; ++y)
        {
            const float* changes = &_changes[_width * size_t(y - _frame.Top)];
            float* row = mask.Row(y);
            float sum = 0;
            for (int x = 0; x < _frame.Width(); ++x)
            {
                sum += changes[x];
                const float windings = std::abs(sum);
                row[x] = rule == Rule::NonZero ? std::min(windings, 1.f)
                                               : std::abs(windings - 2 * std::floor(windings / 2 + 0.5f));
            }
        }
    }

private:
    // A piece of an edge within one row, from x1 to x2, as high as `height`.
    void AddToRow(int y, float x1, float x2, float height)
    {
        float* row = &_changes[_width * size_t(y - _frame.Top)];
        const auto change = [&](int x, float by)
        {
            if (x < _frame.Right)
                row[std::max(x - _frame.Left, 0)] += by;
        };
        const int first = int(std::floor(x1)), last = int(std::floor(x2));
        if (first == last)
        {
            const float right = float(first + 1) - (x1 + x2) / 2; // the share of this pixel to the right of the edge
            change(first, height * right);
            change(first + 1, height * (1 - right));
            return;
        }
        const float perPixel = height / (x2 - x1);
        float before = 0;
        for (int x = first; x <= last + 1; ++x)
        {
            // The area to the right of the edge within this pixel: what has risen before it counts whole.
            const float left = std::max(x1, float(x)), right = std::min(x2, float(x + 1));
            const float rise = x > last ? 0 : (right - left) * perPixel;
            const float risen = std::clamp(float(x) - x1, 0.f, x2 - x1) * perPixel;
            const float area = risen + rise * (float(x + 1) - (left + right) / 2);
            change(x, area - before);
            before = area;
        }
    }

    Frame _frame;
    size_t _width;
    std::vector<float> _changes;
};

// Mean of `width` values around each one, along a row or, value by value, along many columns at once. Three of them
// come close to a bell curve.
void BlurRow(const float* from, float* to, int count, int reach, float edge)
{
    const float share = 1 / (2 * float(reach) + 1 + 2 * edge);
    const auto at = [&](int i) { return i < 0 || i >= count ? 0 : from[i]; };
    float sum = 0;
    for (int i = -reach; i <= reach; ++i)
        sum += at(i);
    for (int i = 0; i < count; ++i)
    {
        to[i] = std::max(0.f, (sum + edge * (at(i - reach - 1) + at(i + reach + 1))) * share);
        sum += at(i + reach + 1) - at(i - reach);
    }
}

void BlurColumns(const std::vector<float>& from, std::vector<float>& to, int width, int height, int reach, float edge)
{
    const float share = 1 / (2 * float(reach) + 1 + 2 * edge);
    const std::vector<float> none(size_t(width), 0.f);
    const auto row = [&](int y) { return y < 0 || y >= height ? none.data() : &from[size_t(y) * size_t(width)]; };
    std::vector<float> sum = none;
    for (int y = -reach; y <= reach; ++y)
        for (int x = 0; x < width; ++x)
            sum[size_t(x)] += row(y)[x];
    for (int y = 0; y < height; ++y)
    {
        const float *above = row(y - reach - 1), *below = row(y + reach + 1), *leaving = row(y - reach);
        float* out = &to[size_t(y) * size_t(width)];
        for (int x = 0; x < width; ++x)
        {
            out[x] = std::max(0.f, (sum[size_t(x)] + edge * (above[x] + below[x])) * share);
            sum[size_t(x)] += below[x] - leaving[x];
        }
    }
}

} // namespace

Frame Frame::Within(const Frame& other) const
{
    return {std::max(Left, other.Left), std::max(Top, other.Top), std::min(Right, other.Right),
        std::min(Bottom, other.Bottom)};
}

Mask::Mask(const Frame& frame) : _frame(frame.IsEmpty() ? Frame{} : frame)
{
    _cover.resize(size_t(_frame.Width()) * size_t(_frame.Height()));
}

Mask Mask::Fill(const Path& path, const Frame& frame, Rule rule)
{
    Mask mask(Around(path.Bounds()).Within(frame));
    if (mask._frame.IsEmpty())
        return mask;
    Edges edges(mask._frame);
    for (const std::vector<Point>& line : path.Lines())
        for (size_t i = 0; i < line.size(); ++i)
            edges.Add(line[i], line[(i + 1) % line.size()]);
    edges.Sum(mask, rule);
    return mask;
}

Mask Mask::Stroke(const Path& path, float width, const Frame& frame)
{
    const float reach = width / 2 + 1;
    Mask mask(Around(path.Bounds().Grown(reach)).Within(frame));
    for (const std::vector<Point>& line : path.Lines())
        for (size_t i = 0; i + 1 < std::max(line.size(), size_t(2)); ++i)
        {
            const Point from = line[i], along = line[std::min(i + 1, line.size() - 1)] - from;
            const float square = along.X * along.X + along.Y * along.Y;
            const Box box{std::min(0.f, along.X) + from.X, std::min(0.f, along.Y) + from.Y,
                std::max(0.f, along.X) + from.X, std::max(0.f, along.Y) + from.Y};
            const Frame near = Around(box.Grown(reach)).Within(mask._frame);
            for (int y = near.Top; y < near.Bottom; ++y)
                for (int x = near.Left; x < near.Right; ++x)
                {
                    const Point to = Point{float(x) + 0.5f, float(y) + 0.5f} - from;
                    const float share =
                        square > 0 ? std::clamp((to.X * along.X + to.Y * along.Y) / square, 0.f, 1.f) : 0;
                    const float away = (to - along * share).Length();
                    // How much of a pixel's width lies between the line's two edges.
                    const float cover = std::min(away + 0.5f, width / 2) - std::max(away - 0.5f, -width / 2);
                    float& pixel = mask.Row(y)[x - mask._frame.Left];
                    pixel = std::max(pixel, std::clamp(cover, 0.f, 1.f));
                }
        }
    return mask;
}

float Mask::At(int x, int y) const
{
    return Frame{x, y, x + 1, y + 1}.Within(_frame).IsEmpty() ? 0 : Row(y)[x - _frame.Left];
}

Mask Mask::Blurred(float radius) const
{
    if (radius <= 0 || _frame.IsEmpty())
        return *this;
    // Three means of this width, whose outermost values count in part, have the wanted spread.
    const float width = std::sqrt(4 * radius * radius + 1);
    const int reach = int((width - 1) / 2);
    const float edge = (width - 1) / 2 - float(reach);

    Mask result(_frame.Grown(3 * (reach + 1)));
    const int columns = result._frame.Width(), rows = result._frame.Height();
    for (int y = _frame.Top; y < _frame.Bottom; ++y)
        std::copy_n(Row(y), _frame.Width(), result.Row(y) + (_frame.Left - result._frame.Left));
    std::vector<float> other(result._cover.size());
    std::vector<float> line(size_t(columns), 0.f);
    for (int y = _frame.Top; y < _frame.Bottom; ++y)
    {
        float* row = result.Row(y);
        BlurRow(row, line.data(), columns, reach, edge);
        BlurRow(line.data(), row, columns, reach, edge);
        BlurRow(row, line.data(), columns, reach, edge);
        std::copy(line.begin(), line.end(), row);
    }
    BlurColumns(result._cover, other, columns, rows, reach, edge);
    BlurColumns(other, result._cover, columns, rows, reach, edge);
    BlurColumns(result._cover, other, columns, rows, reach, edge);
    result._cover = std::move(other);
    return result;
}

Mask Mask::Moved(int x, int y) const
{
    Mask moved = *this;
    moved._frame = {_frame.Left + x, _frame.Top + y, _frame.Right + x, _frame.Bottom + y};
    return moved;
}

Mask& Mask::operator*=(const Mask& clip)
{
    Mask both(_frame.Within(clip._frame));
    for (int y = both._frame.Top; y < both._frame.Bottom; ++y)
    {
        const float* mine = Row(y) + (both._frame.Left - _frame.Left);
        const float* other = clip.Row(y) + (both._frame.Left - clip._frame.Left);
        for (int x = 0; x < both._frame.Width(); ++x)
            both.Row(y)[x] = mine[x] * other[x];
    }
    return *this = std::move(both);
}

Mask& Mask::operator-=(const Mask& hole)
{
    const Frame both = _frame.Within(hole._frame);
    for (int y = both.Top; y < both.Bottom; ++y)
        for (int x = both.Left; x < both.Right; ++x)
            Row(y)[x - _frame.Left] *= 1 - hole.Row(y)[x - hole._frame.Left];
    return *this;
}

Mask& Mask::operator*=(float by)
{
    for (float& cover : _cover)
        cover *= by;
    return *this;
}

} // namespace Pictures
