#pragma once
#include "core/App.hpp"
#include "engine/Maths.hpp"

#include <optional>

// Distances, nearest points and crossings of points, lines, segments, planes and triangles. What is flat passes for
// what stands in space.
namespace App::GeometryUtil
{

struct MLine // without end
{
    Vector3 Point, Vec; // Vec has length 1
    MLine(Vector3 p0, Vector3 p1) : Point(p0), Vec((p1 - p0).Normalized()) {}
};
struct MLine2D
{
    Vector2 Point, Vec;
    MLine2D(Vector2 p0, Vector2 p1) : Point(p0), Vec(Vector3(p1 - p0).Normalized()) {}
    operator MLine() const { return {Point, Point + Vec}; }
};
struct MLineSegment
{
    Vector3 Point, Vec; // Vec leads to the end
    MLineSegment(Vector3 p0, Vector3 p1) : Point(p0), Vec(p1 - p0) {}
};
struct MLineSegment2D
{
    Vector2 Point, Vec;
    MLineSegment2D(Vector2 p0, Vector2 p1) : Point(p0), Vec(p1 - p0) {}
    operator MLineSegment() const { return {Point, Point + Vec}; }
};
struct MPlane
{
    Vector3 Point, Normal;
    MPlane(Vector3 p0, Vector3 p1, Vector3 p2) : Point(p0), Normal(Vector3::Cross(p1 - p0, p2 - p0).Normalized()) {}
};
struct MTriangle2D
{
    Vector2 Point0, Point1, Point2;
};

float MagnitudePointPoint(Vector3 point0, Vector3 point1);
float SqrMagnitudePointPoint(Vector3 point0, Vector3 point1);
float MagnitudePointLine(Vector3 point, const MLine& line);
float SqrMagnitudePointLine(Vector3 point, const MLine& line);
float MagnitudePointSegment(Vector3 point, const MLineSegment& segment);
float MagnitudePointPlane(Vector3 point, const MPlane& plane); // negative behind it

Vector3 PositionPointLine(Vector3 point, const MLine& line);
Vector3 PositionPointSegment(Vector3 point, const MLineSegment& segment);
Vector3 PositionPointPlane(Vector3 point, const MPlane& plane);

// Where they cross; nothing when they are parallel, even if they lie in each other.
std::optional<Vector2> PositionLineLine(const MLine2D& line0, const MLine2D& line1);
std::optional<Vector3> PositionLinePlane(const MLine& line, const MPlane& plane);

bool CollisionSegmentSegment(const MLineSegment2D& segment0, const MLineSegment2D& segment1); // parallel ones never do
bool CollisionPointTriangle(Vector2 point, const MTriangle2D& triangle); // its border belongs to it

} // namespace App::GeometryUtil
