#pragma once
#include "engine/draw/Affine.hpp"
#include "engine/draw/Atlas.hpp"

#include <optional>

namespace Engine
{

// How quads meet what is drawn already, and what happens to their pixels on the way.
struct PaintLook
{
    enum class Blend
    {
        Normal,
        Add,
        Subtract,
        Multiply,
        Burn
    };

    Blend Mode = Blend::Normal;
    float Saturation = 1; // 0 is grey
    bool IsAlphaOnly = false; // the shape in plain colour
    Colour Tint;
    Colour Added{0, 0, 0, 0};

    // A mask with soft edges: place * Scale + Shift is within ±1 inside, and Edge is one half side in soft edges.
    struct SoftMask
    {
        Vector2 Shift, Scale, Edge;
        bool operator==(const SoftMask&) const = default;
    };
    std::optional<SoftMask> Soft;

    // A mask by a picture's opacity.
    struct PictureMask
    {
        std::shared_ptr<Texture> Page;
        Rect Pixels;
        Affine ToPicture; // from the screen, to 0 … 1 from its lower left
        Vector2 Tiling{1, 1}, Offset;
        bool operator==(const PictureMask&) const = default;
    };
    std::optional<PictureMask> Masked;

    bool operator==(const PaintLook&) const = default;
};

} // namespace Engine
