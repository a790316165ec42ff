/*
 * Computes gradient noise in one, two or three dimensions. A coordinate is split into a cell and a
 * part within it; the seeded table hashes each corner of the cell to a gradient, and the corners'
 * values are blended by the faded parts. The table is written only in the constructor, so queries
 * change nothing.
 */
#include "core/util/PerlinNoise.hpp"

#include <random>

namespace App
{

namespace
{

struct Coordinate
{
    // Both use floor, so negative values work too: -0.25 gives cell 255 and part 0.75.
    explicit Coordinate(float value) : Cell(int(int64_t(std::floor(value)) & 255)), Part(value - std::floor(value)) {}

    // Runs from 0 to 1 with a slope of 0 at both ends, so that neighbouring cells join without a
    // kink; the middle stays 0.5.
    float Fade() const { return Part * Part * Part * (Part * (Part * 6 - 15) + 10); }

    int Cell;
    float Part;
};

float Grad(int hash, float x) { return hash & 1 ? -x : x; }
float Grad(int hash, float x, float y) { return Grad(hash, x) + Grad(hash >> 1, y); }

// Two of the three axes are picked, and the two lowest bits give their signs. Hash 12 gives y + x,
// the same as hash 0.
float Grad(int hash, float x, float y, float z) // one of the twelve edges of a cube, four of them twice
{
    hash &= 15;
    const bool isRepeated = hash == 12 || hash == 14;
    return Grad(hash, hash < 8 ? x : y, hash < 4 ? y : isRepeated ? x : z);
}

} // namespace

PerlinNoise::PerlinNoise(int32_t seed)
{
    std::mt19937 source{uint32_t(seed)}; // its own: nobody else's numbers depend on it
    // Each entry is the top byte of one draw, so a value can occur more than once.
    for (size_t i = 0; i < 256; ++i)
        _randomTable[i] = _randomTable[i + 256] = uint8_t(source() >> 24);
}

float PerlinNoise::GetPerlinNoise(float x) const
{
    const auto& p = _randomTable;
    const Coordinate cx(x);
    const auto corner = [&](int dx) { return Grad(p[p[p[size_t(cx.Cell + dx)]]], cx.Part - float(dx)); };
    return Lerp(corner(0), corner(1), cx.Fade());
}

float PerlinNoise::GetPerlinNoise(Vector2 point) const
{
    const auto& p = _randomTable;
    const Coordinate cx(point.X), cy(point.Y);
    const auto corner = [&](int dx, int dy)
    {
        // At most 255 + 255, and dy makes it 511, the last index of the table.
        const int column = p[size_t(cx.Cell + dx)] + cy.Cell;
        return Grad(p[p[size_t(column + dy)]], cx.Part - float(dx), cy.Part - float(dy));
    };
    const auto row = [&](int dy) { return Lerp(corner(0, dy), corner(1, dy), cx.Fade()); };
    return Lerp(row(0), row(1), cy.Fade());
}

float PerlinNoise::GetPerlinNoise(Vector3 point) const
{
    const auto& p = _randomTable;
    const Coordinate cx(point.X), cy(point.Y), cz(point.Z);
    const auto corner = [&](int dx, int dy, int dz)
    {
        const int column = p[size_t(cx.Cell + dx)] + cy.Cell, cell = p[size_t(column + dy)] + cz.Cell;
        return Grad(p[size_t(cell + dz)], cx.Part - float(dx), cy.Part - float(dy), cz.Part - float(dz));
    };
    // Blends along x first, then y, then z: eight corners become four rows, two planes and one
    // value.
    const auto row = [&](int dy, int dz) { return Lerp(corner(0, dy, dz), corner(1, dy, dz), cx.Fade()); };
    const auto plane = [&](int dz) { return Lerp(row(0, dz), row(1, dz), cy.Fade()); };
    return Lerp(plane(0), plane(1), cz.Fade());
}

} // namespace App
