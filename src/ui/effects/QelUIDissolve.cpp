/*
 * Fills in the dissolve effect of a look and gives the corners of the quads their place within the
 * whole area. Both happen only while the amount is above 0, so an untouched graphic costs nothing
 * extra.
 */
#include "ui/effects/QelUIDissolve.hpp"

#include "engine/Clock.hpp"
#include "ui/effects/PatternOf.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(QelUIDissolve)

void QelUIDissolve::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_maskTex, _noiseTex, _dissolveAmount, _dissolveColor, _dissolveColorWidth));
    fields.BindOptional(
        NAMED(_maskTexOffset, _maskTexScale, _noiseTexOffset, _noiseTexScale, _noiseScroll, _dissolveRotationEnable,
            _dissolveRotation, _brightness, _cutoff, _smoothness, _blurSize, _blurIntensive, _blurQuality));
}

void QelUIDissolve::Decorate(PaintLook& look, const CanvasState&) const
{
    if (_dissolveAmount <= 0)
        return;
    const float angle = _dissolveRotation * DegreesToRadians;
    // The remainder keeps the number small enough for a float to hold its fractions: 1234.5
    // seconds become 234.5.
    const Vector2 scrolled = _noiseScroll * float(std::fmod(Clock::GameTime(), 1000));
    look.Effect = PaintLook::Dissolve{
        .Mask = PatternOf(_maskTex, _maskTexScale, _maskTexOffset),
        .Noise = PatternOf(_noiseTex, _noiseTexScale, _noiseTexOffset + scrolled),
        .Amount = _dissolveAmount,
        .Way = _dissolveRotationEnable ? Vector2{std::sin(angle), std::cos(angle)} : Vector2(),
        .Tint = _dissolveColor,
        .Width = _dissolveColorWidth,
        .Brightness = _brightness,
        .Half = _cutoff,
        .Softness = _smoothness,
        .Blur = _blurSize,
        .BlurStrength = _blurIntensive,
        .Rings = int(_blurQuality),
    };
}

// Shares are taken over the area and not over a single quad, so the patterns run on across a
// graphic of several quads. With X 10 and a width of 200, a corner at 60 gets 0.25.
void QelUIDissolve::Bend(std::vector<PaintQuad>& quads, const CanvasState& state)
{
    const Rect& area = state.Area;
    // Would divide by zero below.
    if (area.Width == 0 || area.Height == 0)
        return;
    for (PaintQuad& quad : quads)
        for (PaintQuad::Corner& corner : quad.Corners)
            corner.Share = {(corner.Place.X - area.X) / area.Width, (corner.Place.Y - area.Y) / area.Height};
}

} // namespace App
