#include "ui/space/UVAnimator.hpp"

#include "engine/Clock.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(UVAnimator)
HOVRA_COMPONENT(UVAnimation3)

bool TextureAnimator::Bends() const
{
    return targetId == 0 && targetName == "_MainTex" && Window() != Rect{0, 0, 1, 1};
}

void TextureAnimator::Decorate(PaintLook& look, const CanvasState&) const { look.Repeats = look.Repeats || Bends(); }

void TextureAnimator::Bend(std::vector<PaintQuad>& quads, const CanvasState&)
{
    const Rect seen = Window();
    for (PaintQuad& quad : quads)
        for (PaintQuad::Corner& corner : quad.Corners)
            corner.Pixel = quad.PixelAt(quad.ShareOf(corner) * seen.Size() + Vector2{seen.X, seen.Y});
}

void UVAnimation3::Bind(SceneFields& fields)
{
    TextureAnimator::Bind(fields);
    fields.Bind(NAMED(scrollSpeedU, scrollSpeedV));
    fields.BindOptional(NAMED(offsetU, offsetV, delayTime, playTime, speed));
}

void UVAnimation3::WhenEnabled()
{
    _offset = {};
    _sumCount = _timeCount = 0;
}

void UVAnimation3::EachFrame()
{
    _offset = {
        std::fmod(_timeCount * scrollSpeedU + offsetU, 1.0f), std::fmod(_timeCount * scrollSpeedV + offsetV, 1.0f)};
    const float step = Clock::DeltaTime() * speed;
    _sumCount += step;
    if (_sumCount > delayTime && (_timeCount < playTime || playTime == 0))
        _timeCount += step;
}

} // namespace App
