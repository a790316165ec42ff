#pragma once
#include "engine/Maths.hpp"

namespace Engine
{

// A place on the screen's plane: turned, scaled and moved.
struct Affine
{
    float XX = 1, XY = 0, YX = 0, YY = 1, X = 0, Y = 0; // where the axes and the origin go

    static Affine Of(const Matrix& m) { return {m.M[0], m.M[1], m.M[4], m.M[5], m.M[12], m.M[13]}; }

    Vector2 operator*(Vector2 p) const { return {XX * p.X + YX * p.Y + X, XY * p.X + YY * p.Y + Y}; }
    Affine operator*(const Affine& b) const
    {
        return {XX * b.XX + YX * b.XY, XY * b.XX + YY * b.XY, XX * b.YX + YX * b.YY, XY * b.YX + YY * b.YY,
            XX * b.X + YX * b.Y + X, XY * b.X + YY * b.Y + Y};
    }
    Affine Inverse() const // of a flattened one: everything goes far away
    {
        const float d = XX * YY - XY * YX;
        if (d == 0)
            return {0, 0, 0, 0, 1e9f, 1e9f};
        const Affine turned{YY / d, -XY / d, -YX / d, XX / d, 0, 0};
        const Vector2 origin = turned * Vector2{X, Y};
        return {turned.XX, turned.XY, turned.YX, turned.YY, -origin.X, -origin.Y};
    }
    bool operator==(const Affine&) const = default;
};

} // namespace Engine
