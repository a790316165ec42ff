#pragma once
#include "engine/draw/Affine.hpp"
#include "engine/draw/Atlas.hpp"

#include <optional>
#include <variant>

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
    bool Repeats = false; // beyond its edges a picture begins again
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

    // Light around what is opaque.
    struct Glow
    {
        float Reach = 0; // in pixels of the picture
        Colour Tint;
        float Strength = 1;
        int Rings = 3; // of samples
        bool operator==(const Glow&) const = default;
    };

    // A picture that repeats, by the quads' Share.
    struct Pattern
    {
        Spot Picture; // none: white
        Vector2 Scale{1, 1}, Offset;
        bool operator==(const Pattern&) const = default;
    };

    // Burns away: first where the patterns are dark and where the way begins.
    struct Dissolve
    {
        Pattern Mask, Noise;
        float Amount = 0; // 1: all
        Vector2 Way; // of the fire; zero: everywhere at once
        Colour Tint; // of the embers
        float Width = 0, Brightness = 1; // of the embers
        float Half = 0.5f, Softness = 0.05f; // the pattern's brightness that burns half way; of the edge
        float Blur = 0, BlurStrength = 0; // of what is about to burn, in pixels of the picture
        int Rings = 3;
        bool operator==(const Dissolve&) const = default;
    };

    // A picture from a bad lamp.
    struct Glitch
    {
        float Seconds = 0;
        Vector2 Offset; // of the picture, as a share of it
        Vector2 Tear; // how far rows are torn out of place, as a share of it
        float TearsASecond = 10;
        Vector2 Phase; // how far red and blue part
        float Lines = 0, LineDarkness = 0, LinesASecond = 0;
        Vector2 Cells{1024, 1024}; // what is seen of it
        bool operator==(const Glitch&) const = default;
    };

    // Colours by brightness.
    struct GradationMap
    {
        std::shared_ptr<Texture> Colours; // a row, from dark to bright
        bool operator==(const GradationMap&) const = default;
    };

    // A second picture by the quads' Share.
    struct SecondPicture
    {
        enum class Way
        {
            Mask, // its opacity holds for the first one
            Decal, // lies on the first one
            Alone
        };
        Pattern Picture;
        Colour Tint;
        Way Meets = Way::Mask;
        bool operator==(const SecondPicture&) const = default;
    };

    void MeetBy(Blend mode) // several components may have a say
    {
        if (mode != Blend::Normal)
            Mode = mode;
    }

    std::variant<std::monostate, Glow, Dissolve, Glitch, GradationMap, SecondPicture> Effect;

    bool operator==(const PaintLook&) const = default;
};

} // namespace Engine
