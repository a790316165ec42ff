#include "drama/overlay/DramaPropsAnimation.hpp"

namespace App
{

HOVRA_COMPONENT(DramaPropsAnimation)

void DramaPropsAnimation::OnAwake()
{
    Actor::OnAwake();
    if (!_image)
        _image = Get<Image>();
    if (!_image)
        return;
    _originalOpacity = _image->Tint.A;
    _originalPos = _image->GetTransform()->LocalPosition();
}

Routine DramaPropsAnimation::Appear(float duration)
{
    GetSceneObject()->SetActive(true);
    return Move(0, 1, duration, Ease::OutQuad);
}

Routine DramaPropsAnimation::Vanish(float duration)
{
    co_yield Move(1, 0, duration, Ease::OutCubic);
    GetSceneObject()->SetActive(false);
}

Routine DramaPropsAnimation::Move(float from, float to, float duration, Ease way)
{
    if (!_image)
        co_return;
    SetShare(duration > 0 ? from : to);
    const auto tween =
        duration > 0 ? Tween::Go(from, to, duration, {this, &DramaPropsAnimation::SetShare}, {.Way = way}) : nullptr;
    while (tween)
        co_yield Frame{};
}

void DramaPropsAnimation::SetShare(float share)
{
    _image->Tint.A = _originalOpacity * share;
    Vector3 place = _originalPos;
    place.Y = Lerp(_startPos, _originalPos.Y, share);
    _image->GetTransform()->SetLocalPosition(place);
}

} // namespace App
