#pragma once
#include "core/App.hpp"
#include "engine/Maths.hpp"

#include <array>
#include <cstdint>

namespace App
{

// Smooth noise between about -1 and 1, the same for the same seed; it repeats every 256 units and is 0 at whole ones.
class PerlinNoise
{
public:
    explicit PerlinNoise(int32_t seed);

    float GetPerlinNoise(float x) const;
    float GetPerlinNoise(Vector2 p) const;
    float GetPerlinNoise(Vector3 p) const;

    // Adds finer and finer noise: `octaves` terms on top of the first, each of half the height.
    template <class Point>
    float GetPerlinNoiseOctaves(Point p, int octaves) const
    {
        float sum = GetPerlinNoise(p), height = 1;
        for (int i = 0; i < octaves; ++i)
        {
            p = p * 2.0f;
            height /= 2;
            sum += height * GetPerlinNoise(p);
        }
        return sum;
    }

private:
    std::array<uint8_t, 512> _randomTable; // the second half repeats the first, so that no index needs to wrap
};

} // namespace App
