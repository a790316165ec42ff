#pragma once
#include "base/Enum.hpp"
#include "engine/draw/PaintLook.hpp"

namespace Engine
{

// The programs of the graphics card that draw a PaintLook: one for each set of things that looks do, so that nobody
// pays for what others do. Each is compiled when it is first needed, or ahead of time.
namespace LookShader
{

enum class Feature
{
    AlphaOnly,
    Repeats,
    SoftMask,
    PictureMask,
    Multiply,
    Burn,
    Glow,
    Dissolve,
    Glitch,
    GradationMap,
    SecondPicture
};
using Features = uint32_t; // a bit each

Features Of(const PaintLook& look);
bool IsReady(Features features);
void Prepare(Features features);
void Use(const PaintLook& look, const Matrix& toScreen); // for what is drawn next, with its blending
void Forget(); // before the window closes

} // namespace LookShader
} // namespace Engine
