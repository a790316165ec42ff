/*
 * Turns the settings into a glitch effect and sets it only if it would show something. The blend
 * is applied in either case.
 */
#include "ui/effects/QelUIGlitch.hpp"

#include "engine/Clock.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(QelUIGlitch)

void QelUIGlitch::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_glitchIntensity, _colorPhaseIntensity, _colorPhaseDir, _scanlineOn));
    fields.BindOptional(NAMED(_blendControl, _textureOffsetUV, _glitchSpeed, _glitchDir, _glitchRotation,
        _scanlineRange, _scanlineBrightness, _scanlineSpeed, _pixelCountU, _pixelCountV));
}

void QelUIGlitch::Decorate(PaintLook& look, const CanvasState&) const
{
    look.MeetBy(_blendControl);
    const float angle = _glitchRotation * DegreesToRadians;
    // A speed of 0.1 gives 10 tears a second, and a negative _glitchDir turns the tear round.
    // Cells stay at 1 or more, so the picture is never split into none.
    const PaintLook::Glitch glitch{
        .Seconds = float(std::fmod(Clock::GameTime(), 1000)),
        .Offset = _textureOffsetUV,
        .Tear = Vector2{std::cos(angle), std::sin(angle)} * (_glitchDir * _glitchIntensity),
        .TearsASecond = _glitchSpeed * 100,
        .Phase = _colorPhaseDir * _colorPhaseIntensity,
        .Lines = _scanlineRange,
        .LineDarkness = _scanlineOn ? _scanlineBrightness : 0,
        .LinesASecond = _scanlineSpeed,
        .Cells = {std::max(_pixelCountU, 1.0f), std::max(_pixelCountV, 1.0f)},
    };
    // Time, speeds and the number of lines show nothing by themselves, so they are copied over and
    // cannot make the two differ.
    const PaintLook::Glitch still{.Seconds = glitch.Seconds,
        .TearsASecond = glitch.TearsASecond,
        .Lines = glitch.Lines,
        .LinesASecond = glitch.LinesASecond};
    if (glitch == still)
        return;
    look.Effect = glitch;
    // A shifted picture is read beyond its edge.
    look.Repeats = _textureOffsetUV != Vector2();
}

} // namespace App
