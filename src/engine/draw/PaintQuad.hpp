#pragma once
#include "engine/draw/Affine.hpp"
#include "engine/draw/Atlas.hpp"

#include <array>

namespace Engine
{

// A quad on its way to the screen, for whoever bends or tints it before it is painted.
struct PaintQuad
{
    struct Corner
    {
        Vector2 Place;
        Vector2 Pixel; // of the page
        Vector2 Share; // of a second picture: 0 … 1 from its lower left
        Colour Tint;
    };

    static constexpr std::array<Vector2, 4> Sides{{{0, 0}, {1, 0}, {1, 1}, {0, 1}}}; // from the lower left

    Spot Picture; // that it shows all or a part of
    std::array<Corner, 4> Corners; // in the order of Sides
    int Letter = -1; // of a label: its place in the layout
    bool IsRim = false; // of that letter

    // A corner's place in the picture: 0 … 1 from its lower left; beyond that where the picture repeats.
    Vector2 ShareOf(const Corner& corner) const
    {
        const Rect& pixels = Picture.Pixels;
        return {(corner.Pixel.X - pixels.X) / pixels.Width, 1 - (corner.Pixel.Y - pixels.Y) / pixels.Height};
    }
    Vector2 PixelAt(Vector2 share) const
    {
        const Rect& pixels = Picture.Pixels;
        return {pixels.X + share.X * pixels.Width, pixels.Y + (1 - share.Y) * pixels.Height};
    }
};

} // namespace Engine
