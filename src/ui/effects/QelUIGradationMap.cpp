/*
 * Bakes a gradient into a texture one pixel high, which the effect then uses to recolour the
 * graphic. After a change of _gradientValue, ApplyGradient has to run before the change shows.
 */
#include "ui/effects/QelUIGradationMap.hpp"

#include "engine/draw/Texture.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(QelUIGradationMap)

void QelUIGradationMap::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_gradient));
    fields.BindOptional(NAMED(_blendControl, _container));
}

void QelUIGradationMap::WhenCreated()
{
    if (_container && !_container->Sets().empty())
        ChangeGradient(0);
    else
        SetOriginal();
}

void QelUIGradationMap::SetGradient(Gradient gradient)
{
    _gradientValue = std::move(gradient);
    ApplyGradient();
}

// Stores the first entry only; the texture stays as it is.
void QelUIGradationMap::SetFromContainer()
{
    if (_container)
        _gradient = _container->GetGradient(0);
}

void QelUIGradationMap::ApplyGradient()
{
    constexpr int TextureW = 256;
    std::vector<uint8_t> pixels;
    for (int i = 0; i < TextureW; ++i)
    {
        // Divided by 255 and not 256, so the last pixel lies exactly at 1.
        const Colour colour = _gradientValue.At(float(i) / float(TextureW - 1));
        // Clamped, because a share beyond 1 would overflow the byte; 0.5 becomes 128.
        for (const float share : {colour.R, colour.G, colour.B, colour.A})
            pixels.push_back(uint8_t(std::lround(std::clamp(share, 0.0f, 1.0f) * 255)));
    }
    Premultiply(pixels);
    // Writing into the same texture lets looks that already hold it show the new colours.
    if (_gradationTexture)
        _gradationTexture->Write(0, 0, TextureW, 1, pixels.data());
    else
        _gradationTexture = std::make_shared<Texture>(TextureW, 1, std::move(pixels));
}

void QelUIGradationMap::Decorate(PaintLook& look, const CanvasState&) const
{
    look.MeetBy(_blendControl);
    look.Effect = PaintLook::GradationMap{_gradationTexture};
}

} // namespace App
