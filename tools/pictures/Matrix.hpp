#pragma once
#include <cmath>

namespace Pictures
{

struct Point
{
    float X = 0, Y = 0;

    Point operator+(Point other) const { return {X + other.X, Y + other.Y}; }
    Point operator-(Point other) const { return {X - other.X, Y - other.Y}; }
    Point operator*(float by) const { return {X * by, Y * by}; }
    float Length() const { return std::sqrt(X * X + Y * Y); }
};

// Turns, scales and moves points: x' = XX x + XY y + X.
struct Matrix
{
    float XX = 1, XY = 0, X = 0, YX = 0, YY = 1, Y = 0;

    static Matrix Move(float x, float y) { return {1, 0, x, 0, 1, y}; }
    static Matrix Scale(float x, float y) { return {x, 0, 0, 0, y, 0}; }
    static Matrix Scale(float by) { return Scale(by, by); }
    static Matrix Turn(float degrees)
    {
        const float angle = degrees * float(M_PI) / 180, cosine = std::cos(angle), sine = std::sin(angle);
        return {cosine, -sine, 0, sine, cosine, 0};
    }

    Point operator*(Point p) const { return {XX * p.X + XY * p.Y + X, YX * p.X + YY * p.Y + Y}; }

    Matrix operator*(const Matrix& first) const // what `first` does comes before
    {
        return {XX * first.XX + XY * first.YX, XX * first.XY + XY * first.YY, XX * first.X + XY * first.Y + X,
            YX * first.XX + YY * first.YX, YX * first.XY + YY * first.YY, YX * first.X + YY * first.Y + Y};
    }

    Matrix Inverse() const
    {
        const float area = XX * YY - XY * YX;
        return {YY / area, -XY / area, (XY * Y - YY * X) / area, -YX / area, XX / area, (YX * X - XX * Y) / area};
    }

    float Size() const { return std::sqrt(std::abs(XX * YY - XY * YX)); } // how much longer lines become
};

} // namespace Pictures
