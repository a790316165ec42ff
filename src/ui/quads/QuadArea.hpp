/*
 * Arithmetic for effects that spread values over quads: AreaOf measures them, ShareIn turns a
 * place into shares of that area, and Between blends four corner values by such shares.
 */
#pragma once
#include "core/App.hpp"
#include "engine/draw/PaintQuad.hpp"

#include <algorithm>
#include <span>

namespace App
{

// The rectangle around quads.
inline Rect AreaOf(std::span<const PaintQuad> quads)
{
    if (quads.empty())
        return {};
    // Starting from a real corner instead of 0 keeps the area from reaching back to the origin.
    Vector2 least = quads.front().Corners[0].Place, most = least;
    for (const PaintQuad& quad : quads)
        for (const PaintQuad::Corner& corner : quad.Corners)
        {
            least = {std::min(least.X, corner.Place.X), std::min(least.Y, corner.Place.Y)};
            most = {std::max(most.X, corner.Place.X), std::max(most.Y, corner.Place.Y)};
        }
    return {least.X, least.Y, most.X - least.X, most.Y - least.Y};
}

// 0 … 1 from the lower left corner; 0 where the area is flat.
inline Vector2 ShareIn(const Rect& area, Vector2 place)
{
    const auto share = [](float at, float size) { return size > 0 ? std::clamp(at / size, 0.0f, 1.0f) : 0; };
    return {share(place.X - area.X, area.Width), share(place.Y - area.Y, area.Height)};
}

// What lies between the values of four corners.
template <class T>
T Between(const T& topLeft, const T& topRight, const T& bottomLeft, const T& bottomRight, Vector2 share)
{
    // Clamped again because callers add offsets to the shares: 0.8 + 0.5 counts as 1.
    const float x = std::clamp(share.X, 0.0f, 1.0f), y = std::clamp(share.Y, 0.0f, 1.0f);
    // Blends along the lower and the upper edge, then between the two: a share of {0.5, 1} gives
    // the mean of the top values.
    return Lerp(Lerp(bottomLeft, bottomRight, x), Lerp(topLeft, topRight, x), y);
}

} // namespace App
