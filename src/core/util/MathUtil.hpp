#pragma once

namespace App::MathUtil
{

// Where the bounds are the wrong way round, the lower one counts first.
template <class T>
constexpr T Clamp(T value, T min, T max)
{
    if (value < min || value != value) // not a number is less than any
        return min;
    return max < value ? max : value;
}

} // namespace App::MathUtil
