#include "engine/Maths.hpp"

#include <algorithm>

namespace Engine
{

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis)
{
    const float half = degrees * DegreesToRadians / 2;
    const Vector3 v = axis.Normalized() * std::sin(half);
    return {v.X, v.Y, v.Z, std::cos(half)};
}

Quaternion Quaternion::Euler(Vector3 degrees)
{
    return AngleAxis(degrees.Y, Up) * AngleAxis(degrees.X, Right) * AngleAxis(degrees.Z, Forward);
}

Quaternion Quaternion::LookAt(Vector3 forward, Vector3 up)
{
    const Vector3 f = forward.Normalized();
    if (f == Vector3())
        return {};
    const float yaw = std::atan2(f.X, f.Z), pitch = std::asin(std::clamp(-f.Y, -1.0f, 1.0f));
    const Quaternion level = Euler({pitch / DegreesToRadians, yaw / DegreesToRadians, 0});
    const Vector3 u = level.Inverse() * up;
    return level * AngleAxis(std::atan2(-u.X, u.Y) / DegreesToRadians, Forward);
}

Quaternion Quaternion::Slerp(Quaternion a, Quaternion b, float t)
{
    float dot = a.X * b.X + a.Y * b.Y + a.Z * b.Z + a.W * b.W;
    if (dot < 0)
        b = {-b.X, -b.Y, -b.Z, -b.W}, dot = -dot;
    const float angle = std::acos(std::min(dot, 1.0f)), sine = std::sin(angle);
    const float wa = sine < 1e-4f ? 1 - t : std::sin((1 - t) * angle) / sine;
    const float wb = sine < 1e-4f ? t : std::sin(t * angle) / sine;
    const Quaternion q{a.X * wa + b.X * wb, a.Y * wa + b.Y * wb, a.Z * wa + b.Z * wb, a.W * wa + b.W * wb};
    const float length = std::sqrt(q.X * q.X + q.Y * q.Y + q.Z * q.Z + q.W * q.W);
    return {q.X / length, q.Y / length, q.Z / length, q.W / length};
}

Vector3 Quaternion::ToEuler() const
{
    const Vector3 forward = *this * Forward, up = *this * Up, right = *this * Right;
    const float pitch = std::asin(std::clamp(-forward.Y, -1.0f, 1.0f));
    const bool isUpright = std::abs(forward.Y) < 0.99999f;
    const float yaw = isUpright ? std::atan2(forward.X, forward.Z) : std::atan2(-right.Z, right.X);
    const float roll = isUpright ? std::atan2(right.Y, up.Y) : 0;
    const auto degrees = [](float radians)
    {
        const float value = std::fmod(radians / DegreesToRadians + 360, 360.0f);
        return std::abs(value - 360) < 1e-3f ? 0 : value;
    };
    return {degrees(pitch), degrees(yaw), degrees(roll)};
}

Quaternion Quaternion::operator*(Quaternion b) const
{
    return {W * b.X + X * b.W + Y * b.Z - Z * b.Y, W * b.Y - X * b.Z + Y * b.W + Z * b.X,
        W * b.Z + X * b.Y - Y * b.X + Z * b.W, W * b.W - X * b.X - Y * b.Y - Z * b.Z};
}

Vector3 Quaternion::operator*(Vector3 v) const
{
    const Vector3 axis{X, Y, Z}, twice = Vector3::Cross(axis, v) * 2;
    return v + twice * W + Vector3::Cross(axis, twice);
}

Matrix Matrix::Place(Vector3 position, Quaternion rotation, Vector3 scale)
{
    const Vector3 x = rotation * Vector3(scale.X, 0, 0), y = rotation * Vector3(0, scale.Y, 0),
                  z = rotation * Vector3(0, 0, scale.Z);
    return {{x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, position.X, position.Y, position.Z, 1}};
}

Matrix Matrix::Orthographic(float left, float right, float bottom, float top, float near, float far)
{
    return {{2 / (right - left), 0, 0, 0, 0, 2 / (top - bottom), 0, 0, 0, 0, 2 / (far - near), 0,
        -(right + left) / (right - left), -(top + bottom) / (top - bottom), -(far + near) / (far - near), 1}};
}

Matrix Matrix::Perspective(float fieldOfView, float aspect, float near, float far)
{
    const float f = 1 / std::tan(fieldOfView * DegreesToRadians / 2);
    return {{f / aspect, 0, 0, 0, 0, f, 0, 0, 0, 0, (far + near) / (far - near), 1, 0, 0,
        -2 * far * near / (far - near), 0}};
}

Matrix Matrix::operator*(const Matrix& b) const
{
    Matrix result;
    for (size_t column = 0; column < 4; ++column)
        for (size_t row = 0; row < 4; ++row)
        {
            float sum = 0;
            for (size_t i = 0; i < 4; ++i)
                sum += M[i * 4 + row] * b.M[column * 4 + i];
            result.M[column * 4 + row] = sum;
        }
    return result;
}

Vector3 Matrix::Point(Vector3 p) const
{
    const float w = M[3] * p.X + M[7] * p.Y + M[11] * p.Z + M[15];
    const Vector3 moved = Direction(p) + Position();
    return w == 0 || w == 1 ? moved : moved / w;
}

Vector3 Matrix::Direction(Vector3 d) const
{
    return {M[0] * d.X + M[4] * d.Y + M[8] * d.Z, M[1] * d.X + M[5] * d.Y + M[9] * d.Z,
        M[2] * d.X + M[6] * d.Y + M[10] * d.Z};
}

Matrix Matrix::Inverse() const
{
    // Gauss and Jordan on [this | identity], row by row, with the largest pivot.
    std::array<std::array<float, 8>, 4> rows{};
    for (size_t row = 0; row < 4; ++row)
    {
        for (size_t column = 0; column < 4; ++column)
            rows[row][column] = M[column * 4 + row];
        rows[row][4 + row] = 1;
    }
    for (size_t i = 0; i < 4; ++i)
    {
        size_t best = i;
        for (size_t row = i + 1; row < 4; ++row)
            if (std::abs(rows[row][i]) > std::abs(rows[best][i]))
                best = row;
        std::swap(rows[i], rows[best]);
        const float pivot = rows[i][i];
        if (pivot == 0)
            return {}; // flattened: nothing can be told
        for (float& value : rows[i])
            value /= pivot;
        for (size_t row = 0; row < 4; ++row)
            if (const float factor = rows[row][i]; row != i && factor != 0)
                for (size_t column = 0; column < 8; ++column)
                    rows[row][column] -= factor * rows[i][column];
    }
    Matrix result;
    for (size_t row = 0; row < 4; ++row)
        for (size_t column = 0; column < 4; ++column)
            result.M[column * 4 + row] = rows[row][4 + column];
    return result;
}

} // namespace Engine
