/*
 * Computes distances, nearest points and intersections for lines, segments, planes and triangles.
 * Distances to lines and segments are measured to the nearest point that the Position functions
 * find. Projections onto a line or plane don't divide by a length, so its vector must have length
 * 1, whereas a segment's Vec spans the whole way from its start to its end. In two dimensions the
 * cross product decides: 0 means parallel, and the sign tells the side.
 */
#include "core/util/GeometryUtil.hpp"

namespace App::GeometryUtil
{

namespace
{

float Cross(Vector2 a, Vector2 b) { return a.X * b.Y - a.Y * b.X; }

// Whether a point of the line through an edge lies on the edge; both are seen from one end of it.
bool IsOnEdge(Vector2 point, Vector2 otherEnd)
{
    return otherEnd != Vector2() && Vector3::Dot(point, otherEnd) >= 0 && point.Length() <= otherEnd.Length();
}

} // namespace

float MagnitudePointPoint(Vector3 point0, Vector3 point1) { return (point0 - point1).Length(); }

float SqrMagnitudePointPoint(Vector3 point0, Vector3 point1) { return Vector3::Dot(point0 - point1, point0 - point1); }

float MagnitudePointLine(Vector3 point, const MLine& line)
{
    return MagnitudePointPoint(point, PositionPointLine(point, line));
}

float SqrMagnitudePointLine(Vector3 point, const MLine& line)
{
    return SqrMagnitudePointPoint(point, PositionPointLine(point, line));
}

float MagnitudePointSegment(Vector3 point, const MLineSegment& segment)
{
    return MagnitudePointPoint(point, PositionPointSegment(point, segment));
}

// The result has a sign, negative behind the plane. PositionPointPlane needs it to bring points
// back from either side.
float MagnitudePointPlane(Vector3 point, const MPlane& plane)
{
    return Vector3::Dot(point - plane.Point, plane.Normal);
}

Vector3 PositionPointLine(Vector3 point, const MLine& line)
{
    return line.Point + line.Vec * Vector3::Dot(point - line.Point, line.Vec);
}

Vector3 PositionPointSegment(Vector3 point, const MLineSegment& segment)
{
    const Vector3 direction = segment.Vec.Normalized();
    const float along = Vector3::Dot(point - segment.Point, direction);
    // Beyond an end, that end is the nearest point. For a segment from (0, 0, 0) with Vec (4, 0,
    // 0), the point (6, 3, 0) lies 6 along, so the result is (4, 0, 0).
    if (along < 0)
        return segment.Point;
    return along > segment.Vec.Length() ? segment.Point + segment.Vec : segment.Point + direction * along;
}

Vector3 PositionPointPlane(Vector3 point, const MPlane& plane)
{
    return point - plane.Normal * MagnitudePointPlane(point, plane);
}

std::optional<Vector2> PositionLineLine(const MLine2D& line0, const MLine2D& line1)
{
    const float cross = Cross(line0.Vec, line1.Vec);
    // Parallel lines have no single crossing, and this holds for two equal lines too.
    if (cross == 0)
        return std::nullopt;
    // For a line through (0, 0) along (1, 0) and one through (3, -2) along (0, 1), the factor is 3
    // / 1 and the crossing (3, 0).
    return line0.Point + line0.Vec * (Cross(line1.Point - line0.Point, line1.Vec) / cross);
}

std::optional<Vector3> PositionLinePlane(const MLine& line, const MPlane& plane)
{
    const float slope = Vector3::Dot(plane.Normal, line.Vec);
    // The line runs parallel to the plane or lies within it.
    if (slope == 0)
        return std::nullopt;
    return line.Point + line.Vec * (Vector3::Dot(plane.Normal, plane.Point - line.Point) / slope);
}

bool CollisionSegmentSegment(const MLineSegment2D& segment0, const MLineSegment2D& segment1)
{
    const float cross = Cross(segment0.Vec, segment1.Vec);
    if (cross == 0)
        return false;
    const Vector2 between = segment1.Point - segment0.Point;
    // Both are shares of a segment's Vec, 0 at its start and 1 at its end, so segments that only
    // touch at their ends collide.
    const float t = Cross(between, segment1.Vec) / cross, u = Cross(between, segment0.Vec) / cross;
    return t >= 0 && t <= 1 && u >= 0 && u <= 1;
}

bool CollisionPointTriangle(Vector2 point, const MTriangle2D& triangle)
{
    const Vector2 corners[] = {triangle.Point0, triangle.Point1, triangle.Point2, triangle.Point0};
    float firstSide = 0;
    for (int i = 0; i < 3; ++i)
    {
        const Vector2 start = corners[i], end = corners[i + 1];
        const float side = Cross(point - end, end - start);
        // The point is on the line through this edge. That line meets the triangle nowhere but at
        // the edge, so the answer is final.
        if (side == 0)
            return IsOnEdge(point - end, start - end);
        // Sides are compared only with the first one, so the corners may run either way round.
        if (i == 0)
            firstSide = side;
        else if ((side > 0) != (firstSide > 0))
            return false;
    }
    return true;
}

} // namespace App::GeometryUtil
