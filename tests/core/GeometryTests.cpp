/*
 * Checks the geometry, curve, noise and clamping helpers. They need no scene or clock, so there is
 * no fixture, and most expected values can be worked out by hand. The cases lean towards the
 * edges: ends of segments, parallel lines, shapes without area and arguments outside the usual
 * range. Noise is checked by its properties instead, such as its period and its zeros.
 */
#include "core/util/GeometryUtil.hpp"
#include "core/util/HermiteCurve.hpp"
#include "core/util/MathUtil.hpp"
#include "core/util/PerlinNoise.hpp"
#include "tests/Main.hpp"

using namespace App;
using namespace App::GeometryUtil;

TEST(Geometry, MeasuresToSegments)
{
    // The segment runs from (0, 0) to (10, 0). From (-3, 4) the nearest point is its start, 3
    // across and 4 down, so the distance is 5; the endless line passes right below, at 4.
    const struct
    {
        Vector2 Point;
        float ToSegment, ToLine;
    } cases[] = {
        {{-3, 4}, 5, 4}, // before its start
        {{5, 2}, 2, 2}, // beside it
        {{13, 4}, 5, 4}, // beyond its end
        {{0, 0}, 0, 0},
    };
    for (const auto& [point, toSegment, toLine] : cases)
    {
        EXPECT_FLOAT_EQ(MagnitudePointSegment(point, MLineSegment2D({0, 0}, {10, 0})), toSegment) << point.X;
        EXPECT_FLOAT_EQ(MagnitudePointLine(point, MLine2D({0, 0}, {10, 0})), toLine) << point.X;
    }
    EXPECT_FLOAT_EQ(MagnitudePointSegment(Vector2(3, 4), MLineSegment2D({0, 0}, {0, 0})), 5) << "a segment of length 0";
}

TEST(Geometry, CrossesLines)
{
    // The crossing at (5, 0) lies outside both pairs of points, as lines have no ends. Parallel
    // lines give no value.
    EXPECT_EQ(PositionLineLine({{0, 0}, {1, 0}}, {{5, 1}, {5, 2}}), Vector2(5, 0));
    EXPECT_EQ(PositionLineLine({{0, 0}, {1, 0}}, {{0, 1}, {1, 1}}), std::nullopt);

    // The order of the points sets the normal: (0, 0, 1) x (1, 0, 0) = (0, 1, 0). Distances are
    // signed by it, so y = -2 below the plane y = 1 gives -3.
    const MPlane floor({0, 1, 0}, {0, 1, 1}, {1, 1, 0}); // looks up
    EXPECT_EQ(PositionLinePlane({{2, 5, 3}, {2, 4, 3}}, floor), Vector3(2, 1, 3));
    EXPECT_EQ(PositionLinePlane({{2, 5, 3}, {9, 5, 3}}, floor), std::nullopt);
    EXPECT_FLOAT_EQ(MagnitudePointPlane({7, -2, 7}, floor), -3);
    EXPECT_EQ(PositionPointPlane({7, -2, 7}, floor), Vector3(7, 1, 7));

    const MLineSegment2D across({0, 0}, {4, 0});
    EXPECT_TRUE(CollisionSegmentSegment(across, {{4, 0}, {4, 3}})) << "their ends touch";
    EXPECT_FALSE(CollisionSegmentSegment(across, {{5, -1}, {5, 1}}));
    // Segments on the same line count as not colliding, even though they share points.
    EXPECT_FALSE(CollisionSegmentSegment(across, {{1, 0}, {9, 0}})) << "one lies in the other";
}

TEST(Geometry, FindsPointsInTriangles)
{
    // The border belongs to the triangle: (0, 0) is a corner, (2, 0) lies on a side and (2, 2) on
    // the slanted one, where x + y = 4.
    const std::pair<Vector2, bool> cases[] = {{{1, 1}, true}, {{0, 0}, true}, {{2, 0}, true}, {{2, 2}, true},
        {{5, 0}, false}, {{-1, 0}, false}, {{3, 3}, false}};
    for (const auto& [point, isInside] : cases)
    {
        EXPECT_EQ(CollisionPointTriangle(point, {{0, 0}, {4, 0}, {0, 4}}), isInside) << point.X << ", " << point.Y;
        EXPECT_EQ(CollisionPointTriangle(point, {{0, 0}, {0, 4}, {4, 0}}), isInside) << "the other way round";
    }
    // A triangle without area holds nothing, not even its own corner.
    EXPECT_FALSE(CollisionPointTriangle({1, 1}, {{1, 1}, {1, 1}, {1, 1}}));
}

TEST(HermiteCurve, GoesOnStraightBeyondItsEnds)
{
    // The arguments are start, start tangent, end and end tangent. Halfway, y is 4 / 8 + 4 / 8 =
    // 1. Outside 0 to 1 the curve follows the end's tangent: at 1.5 it is (10, 0) + 0.5 * (2, -4)
    // = (11, -2), unless clamped.
    HermiteCurve curve({0, 0}, {2, 4}, {10, 0}, {2, -4});
    const struct
    {
        float T;
        bool IsClamped;
        Vector3 Pos;
    } cases[] = {
        {0, false, {0, 0}},
        {0.5f, false, {5, 1}},
        {1, false, {10, 0}},
        {-0.5f, false, {-1, -2}},
        {-0.5f, true, {0, 0}},
        {1.5f, false, {11, -2}},
        {1.5f, true, {10, 0}},
    };
    for (const auto& [t, isClamped, pos] : cases)
        EXPECT_EQ(curve.GetPos(t, isClamped), pos) << t;
    EXPECT_EQ(curve.GetTangent(0.5f), Vector3(14, 0));

    // The end itself follows the new value at once, but points in between use stored coefficients
    // until UpdateCoefs() is called.
    curve.EndPos = {20, 0};
    EXPECT_EQ(curve.GetPos(1), Vector3(20, 0));
    EXPECT_EQ(curve.GetPos(0.5f), Vector3(5, 1));
    curve.UpdateCoefs();
    EXPECT_EQ(curve.GetPos(0.5f), Vector3(10, 1));
}

TEST(PerlinNoise, IsTheSameForTheSameSeed)
{
    const PerlinNoise noise(7), same(7), other(8);
    int differences = 0;
    // Thirteen positions from -3.25 to 2.75, so that rounding down is tried on both sides of zero.
    for (float x = -3.25f; x < 3; x += 0.5f)
    {
        const Vector3 p{x, 0.3f, -1.6f};
        EXPECT_EQ(noise.GetPerlinNoise(p), same.GetPerlinNoise(p));
        EXPECT_EQ(noise.GetPerlinNoise(x), noise.GetPerlinNoise(x + 256));
        EXPECT_LE(std::abs(noise.GetPerlinNoise(p)), 1.1f);
        differences += noise.GetPerlinNoise(p) != other.GetPerlinNoise(p);

        // At whole coordinates the noise is zero in one, two and three dimensions.
        const float whole = std::floor(x);
        EXPECT_EQ(noise.GetPerlinNoise(whole), 0);
        EXPECT_EQ(noise.GetPerlinNoise(Vector2(whole, 3)), 0);
        EXPECT_EQ(noise.GetPerlinNoise(Vector3(whole, 3, -9)), 0);
        EXPECT_NEAR(noise.GetPerlinNoise(p), noise.GetPerlinNoise(p + Vector3(0.001f, 0, 0)), 0.01f)
            << "it has no steps";
    }
    EXPECT_GT(differences, 6);

    const Vector2 p{0.3f, 0.7f};
    // A negative count gives the plain noise. With 2, two layers are added, each with twice the
    // frequency and half the strength of the one before.
    EXPECT_EQ(noise.GetPerlinNoiseOctaves(p, -1), noise.GetPerlinNoise(p));
    EXPECT_FLOAT_EQ(noise.GetPerlinNoiseOctaves(p, 2),
        noise.GetPerlinNoise(p) + noise.GetPerlinNoise(p * 2) / 2 + noise.GetPerlinNoise(p * 4) / 4);
}

TEST(MathUtil, ClampsByTheLowerBoundFirst)
{
    // The bounds are swapped on purpose: 5 is below 10 and gives 10 without a look at the upper
    // bound, while 20 passes the first test and is cut to 0. NaN ends at the lower bound.
    EXPECT_EQ(MathUtil::Clamp(5, 10, 0), 10);
    EXPECT_EQ(MathUtil::Clamp(20, 10, 0), 0);
    EXPECT_EQ(MathUtil::Clamp(7, 0, 10), 7);
    EXPECT_EQ(MathUtil::Clamp(NAN, 1.0f, 2.0f), 1);
}
