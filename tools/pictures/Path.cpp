#include "pictures/Path.hpp"

#include <algorithm>
#include <charconv>
#include <stdexcept>
#include <string>

namespace Pictures
{

Path::Path(std::string_view text)
{
    const char *at = text.data(), *end = at + text.size();
    const auto fail = [&] { throw std::runtime_error("not a path: " + std::string(text)); };
    const auto number = [&]
    {
        while (at != end && (*at == ' ' || *at == ','))
            ++at;
        float value = 0;
        const auto [next, error] = std::from_chars(at, end, value);
        if (error != std::errc())
            fail();
        at = next;
        return value;
    };
    const auto point = [&]
    {
        const float x = number();
        return Point{x, number()};
    };

    while (at != end)
    {
        const char command = *at++;
        if (command == ' ')
            continue;
        if (command != 'M' && _lines.empty())
            fail();
        if (command == 'M')
            MoveTo(point());
        else if (command == 'L')
            LineTo(point());
        else if (command == 'C')
        {
            const Point bend1 = point(), bend2 = point();
            CurveTo(bend1, bend2, point());
        }
        else if (command == 'Z')
            Close();
        else
            fail();
    }
}

void Path::CurveTo(Point bend1, Point bend2, Point to)
{
    // As many pieces as keep them within a fiftieth of a unit of the curve.
    const Point from = _lines.back().back();
    const float bow = std::max((from - bend1 * 2 + bend2).Length(), (bend1 - bend2 * 2 + to).Length());
    const int pieces = std::max(1, int(std::ceil(std::sqrt(bow * 0.75f / 0.02f))));
    for (int i = 1; i <= pieces; ++i)
    {
        const float t = float(i) / float(pieces), u = 1 - t;
        LineTo(from * (u * u * u) + bend1 * (3 * u * u * t) + bend2 * (3 * u * t * t) + to * (t * t * t));
    }
}

void Path::BendTo(Point bend, Point to)
{
    const Point from = _lines.back().back();
    CurveTo(from + (bend - from) * (2 / 3.f), to + (bend - to) * (2 / 3.f), to);
}

void Path::ArcTo(Point centre, float radius, float fromDegrees, float toDegrees)
{
    const int pieces = std::max(2, int(std::abs(toDegrees - fromDegrees) / 360 * 16 * std::sqrt(radius + 1)));
    for (int i = 0; i <= pieces; ++i)
    {
        const float angle = (fromDegrees + (toDegrees - fromDegrees) * float(i) / float(pieces)) * float(M_PI) / 180;
        LineTo({centre.X + radius * std::cos(angle), centre.Y + radius * std::sin(angle)});
    }
}

Path Path::Polygon(std::vector<Point> corners)
{
    Path path;
    path._lines.push_back(std::move(corners));
    path.Close();
    return path;
}

Path Path::Rectangle(const Box& box)
{
    return Polygon({{box.Left, box.Top}, {box.Right, box.Top}, {box.Right, box.Bottom}, {box.Left, box.Bottom}});
}

Path Path::Rounded(const Box& box, float radius)
{
    Path path;
    path.MoveTo({box.Left, box.Top + radius});
    path.ArcTo({box.Left + radius, box.Top + radius}, radius, 180, 270);
    path.ArcTo({box.Right - radius, box.Top + radius}, radius, 270, 360);
    path.ArcTo({box.Right - radius, box.Bottom - radius}, radius, 0, 90);
    path.ArcTo({box.Left + radius, box.Bottom - radius}, radius, 90, 180);
    path.Close();
    return path;
}

Path Path::Punched(const Box& box, float radius)
{
    Path path;
    path.MoveTo({box.Left, box.Top + radius});
    path.ArcTo({box.Left, box.Top}, radius, 90, 0);
    path.ArcTo({box.Right, box.Top}, radius, 180, 90);
    path.ArcTo({box.Right, box.Bottom}, radius, 270, 180);
    path.ArcTo({box.Left, box.Bottom}, radius, 360, 270);
    path.Close();
    return path;
}

Path Path::Ellipse(Point centre, float radiusX, float radiusY)
{
    Path path;
    const float radius = std::max(radiusX, radiusY);
    path.MoveTo({radius, 0});
    path.ArcTo({}, radius, 0, 360);
    path.Close();
    return path * (Matrix::Move(centre.X, centre.Y) * Matrix::Scale(radiusX / radius, radiusY / radius));
}

Path Path::operator*(const Matrix& matrix) const
{
    Path path = *this;
    for (std::vector<Point>& line : path._lines)
        for (Point& point : line)
            point = matrix * point;
    return path;
}

Box Path::Bounds() const
{
    Box box{1e9f, 1e9f, -1e9f, -1e9f};
    for (const std::vector<Point>& line : _lines)
        for (const Point point : line)
            box = {std::min(box.Left, point.X), std::min(box.Top, point.Y), std::max(box.Right, point.X),
                std::max(box.Bottom, point.Y)};
    return _lines.empty() ? Box{} : box;
}

} // namespace Pictures
