/*
 * Fades and lifts a prop's image by one share between 0 and 1, which Move drives over time through
 * a curve. Opacity and height are worked out from the values stored in OnAwake, so repeated runs
 * don't add up.
 */
#include "drama/overlay/DramaPropsAnimation.hpp"

#include <cmath>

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
    return Move(duration, [](float time) { return Apply(Ease::OutQuad, time); });
}

Routine DramaPropsAnimation::Vanish(float duration)
{
    // The share falls quickly at first: 1 at time 0, about 0.13 at 0.5, and 0 at 1.
    co_yield Move(duration, [](float time) { return 1 - std::sqrt(time * (2 - time)); }); // a quarter of a circle
    GetSceneObject()->SetActive(false);
}

Routine DramaPropsAnimation::Move(float duration, ShareAt shareAt)
{
    if (!_image)
        co_return;
    const auto set = [this, shareAt](float time) { SetShare(shareAt(time)); };
    set(duration > 0 ? 0 : 1);
    // Without a duration the end value has been set already and no tween is needed.
    const auto tween = duration > 0 ? Tween::Go(0, 1, duration, {this, set}, {.Way = Ease::Linear}) : nullptr;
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
