#pragma once
#include "pictures/Matrix.hpp"

#include <string_view>
#include <vector>

namespace Pictures
{

struct Box
{
    float Left = 0, Top = 0, Right = 0, Bottom = 0;

    float Width() const { return Right - Left; }
    float Height() const { return Bottom - Top; }
    Box Grown(float by) const { return {Left - by, Top - by, Right + by, Bottom + by}; }
};

// Outlines and lines as rows of points; curves are already cut into short straight pieces. A closed one ends where it
// began.
class Path
{
public:
    Path() = default;
    explicit Path(std::string_view text); // "M0 0L10 0C14 4 14 8 10 12Z": M, L, C and Z with absolute numbers

    static Path Rectangle(const Box& box);
    static Path Rounded(const Box& box, float radius);
    static Path Punched(const Box& box, float radius); // quarter circles cut into the corners
    static Path Ellipse(Point centre, float radiusX, float radiusY);
    static Path Circle(Point centre, float radius) { return Ellipse(centre, radius, radius); }
    static Path Polygon(std::vector<Point> corners);

    void MoveTo(Point to) { _lines.push_back({to}); }
    void LineTo(Point to) { _lines.back().push_back(to); }
    void CurveTo(Point bend1, Point bend2, Point to);
    void BendTo(Point bend, Point to); // with one bend
    void ArcTo(Point centre, float radius, float fromDegrees, float toDegrees);
    void Close() { _lines.back().push_back(_lines.back().front()); }
    void Add(const Path& other) { _lines.insert(_lines.end(), other._lines.begin(), other._lines.end()); }

    Path operator*(const Matrix& matrix) const;
    Box Bounds() const;
    const std::vector<std::vector<Point>>& Lines() const { return _lines; }

private:
    std::vector<std::vector<Point>> _lines;
};

} // namespace Pictures
