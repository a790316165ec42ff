// Vectors, rotations and colours. x points right, y up, z into the screen; angles are in degrees.
#pragma once
#include <array>
#include <cmath>
#include <cstdint>

namespace Engine
{

constexpr float Pi = 3.14159265358979f;
constexpr float DegreesToRadians = Pi / 180;

struct Vector2
{
    float X = 0, Y = 0;

    constexpr Vector2 operator+(Vector2 b) const { return {X + b.X, Y + b.Y}; }
    constexpr Vector2 operator-(Vector2 b) const { return {X - b.X, Y - b.Y}; }
    constexpr Vector2 operator-() const { return {-X, -Y}; }
    constexpr Vector2 operator*(float f) const { return {X * f, Y * f}; }
    constexpr Vector2 operator*(Vector2 b) const { return {X * b.X, Y * b.Y}; }
    constexpr Vector2 operator/(float f) const { return {X / f, Y / f}; }
    constexpr Vector2& operator+=(Vector2 b) { return *this = *this + b; }
    constexpr Vector2& operator-=(Vector2 b) { return *this = *this - b; }
    constexpr bool operator==(const Vector2&) const = default;
    float Length() const { return std::sqrt(X * X + Y * Y); }
};

struct Vector3
{
    float X = 0, Y = 0, Z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : X(x), Y(y), Z(z) {}
    constexpr Vector3(Vector2 v) : X(v.X), Y(v.Y) {}

    constexpr Vector3 operator+(Vector3 b) const { return {X + b.X, Y + b.Y, Z + b.Z}; }
    constexpr Vector3 operator-(Vector3 b) const { return {X - b.X, Y - b.Y, Z - b.Z}; }
    constexpr Vector3 operator-() const { return {-X, -Y, -Z}; }
    constexpr Vector3 operator*(float f) const { return {X * f, Y * f, Z * f}; }
    constexpr Vector3 operator*(Vector3 b) const { return {X * b.X, Y * b.Y, Z * b.Z}; }
    constexpr Vector3 operator/(float f) const { return {X / f, Y / f, Z / f}; }
    constexpr Vector3& operator+=(Vector3 b) { return *this = *this + b; }
    constexpr Vector3& operator-=(Vector3 b) { return *this = *this - b; }
    constexpr bool operator==(const Vector3&) const = default;
    constexpr explicit operator Vector2() const { return {X, Y}; }

    float Length() const { return std::sqrt(Dot(*this, *this)); }
    Vector3 Normalized() const // zero stays zero
    {
        const float length = Length();
        return length > 1e-5f ? *this / length : Vector3();
    }
    static constexpr float Dot(Vector3 a, Vector3 b) { return a.X * b.X + a.Y * b.Y + a.Z * b.Z; }
    static constexpr Vector3 Cross(Vector3 a, Vector3 b)
    {
        return {a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X};
    }
};

constexpr Vector3 Forward{0, 0, 1}, Up{0, 1, 0}, Right{1, 0, 0}, One{1, 1, 1};

template <class T>
constexpr T Lerp(T a, T b, float t)
{
    return a + (b - a) * t;
}

// A rotation.
struct Quaternion
{
    float X = 0, Y = 0, Z = 0, W = 1;

    static Quaternion Euler(Vector3 degrees); // around z, then x, then y
    static Quaternion AngleAxis(float degrees, Vector3 axis);
    static Quaternion LookAt(Vector3 forward, Vector3 up = Up);
    static Quaternion Slerp(Quaternion a, Quaternion b, float t);

    Vector3 ToEuler() const; // each from 0 to 360
    Quaternion Inverse() const { return {-X, -Y, -Z, W}; }
    Quaternion operator*(Quaternion b) const;
    Vector3 operator*(Vector3 v) const;
    constexpr bool operator==(const Quaternion&) const = default;
};

struct Colour
{
    float R = 1, G = 1, B = 1, A = 1;

    static constexpr Colour Of(uint32_t rgb, float alpha = 1)
    {
        return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
    }
    constexpr Colour operator*(Colour b) const { return {R * b.R, G * b.G, B * b.B, A * b.A}; }
    constexpr Colour operator*(float f) const { return {R * f, G * f, B * f, A * f}; }
    constexpr Colour operator+(Colour b) const { return {R + b.R, G + b.G, B + b.B, A + b.A}; }
    constexpr Colour operator-(Colour b) const { return {R - b.R, G - b.G, B - b.B, A - b.A}; }
    constexpr Colour WithAlpha(float alpha) const { return {R, G, B, alpha}; }
    constexpr bool operator==(const Colour&) const = default;
};

// Corner and size; y grows upwards, so the corner is the lower left one.
struct Rect
{
    float X = 0, Y = 0, Width = 0, Height = 0;

    constexpr Vector2 Size() const { return {Width, Height}; }
    constexpr Vector2 Centre() const { return {X + Width / 2, Y + Height / 2}; }
    constexpr bool Contains(Vector2 p) const { return p.X >= X && p.Y >= Y && p.X < X + Width && p.Y < Y + Height; }
    constexpr bool operator==(const Rect&) const = default;
};

// Four columns; a point is a column at the right of it.
struct Matrix
{
    std::array<float, 16> M{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static Matrix Place(Vector3 position, Quaternion rotation, Vector3 scale);
    static Matrix Orthographic(float left, float right, float bottom, float top, float near, float far);
    static Matrix Perspective(float fieldOfView, float aspect, float near, float far);

    Matrix operator*(const Matrix& b) const;
    Vector3 Point(Vector3 p) const; // with the perspective divide
    Vector3 Direction(Vector3 d) const; // without the place
    Matrix Inverse() const;
    Vector3 Position() const { return {M[12], M[13], M[14]}; }
    constexpr bool operator==(const Matrix&) const = default;
};

} // namespace Engine
