/*
 * Sets the tint of an image, whole or in part, and leaves a null image alone.
 */
#pragma once
#include "core/App.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

inline void SetColorRGBA(Image* image, float r, float g, float b, float a)
{
    if (image)
        image->Tint = {r, g, b, a};
}
inline void SetColorRGB(Image* image, float value) // keeps the opacity
{
    // One value for all three gives a grey.
    if (image)
        image->Tint = {value, value, value, image->Tint.A};
}
inline void SetColorA(Image* image, float alpha)
{
    if (image)
        image->Tint.A = alpha;
}

} // namespace App
