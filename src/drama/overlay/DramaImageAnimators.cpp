/*
 * Implements fade, scroll, shake and zoom for a picture. Start stores the picture and works out
 * speeds from the duration, Update moves on by the time of one frame, and FinishForce jumps to an
 * end state. Scroll writes the anchored position, while shake and zoom write the local position. A
 * picture that isn't active in the scene counts as finished for each of them, which also ends a
 * wait.
 */
#include "drama/overlay/DramaImageAnimators.hpp"

#include "engine/ui/Canvas.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

namespace
{

void MoveLocal(Image& image, Vector2 place)
{
    // Keeps Z, so moving a picture doesn't change its depth.
    Transform& transform = *image.GetTransform();
    transform.SetLocalPosition({place.X, place.Y, transform.LocalPosition().Z});
}

// Moves on, but not beyond the target; true when it is there.
bool Approach(float& value, float target, float step)
{
    // From 0.9 a step of 0.2 towards 1 gives 1 and true. A step of 0 counts as upwards, so a value
    // above the target is set to it.
    value += step;
    const bool isThere = step >= 0 ? value >= target : value <= target;
    if (isThere)
        value = target;
    return isThere;
}

} // namespace

Routine DramaImageAnimator::WaitForCompletion()
{
    while (!IsFinished())
        co_yield Frame{};
}

// ---- fade

void DramaImageFade::Start(ControlType control, Handle<Image> image)
{
    // _control holds only running fades, so this stops a fade from being started over, while
    // DirectIn and DirectOut always take effect.
    if (!image || control == _control)
        return;
    _image = image;
    // FadeIn begins displayed at opacity 0 and FadeOut displayed at 1. DirectIn is displayed at 1
    // and DirectOut hidden at 0, both without a running fade.
    const bool isFade = control == ControlType::FadeIn || control == ControlType::FadeOut;
    const bool isVisible = control == ControlType::DirectIn || control == ControlType::FadeOut;
    UIUtil::SetDisplay(_image, isFade || isVisible);
    _control = isFade ? control : ControlType::None;
    _image->Tint.A = _alphaValue = isVisible ? 1 : 0;
}

void DramaImageFade::Update(float deltaTime)
{
    constexpr float InvisibleAlpha = 0.001f;
    if (!_image || _control == ControlType::None)
        return;
    // At a rate of 5 a frame of 0.02 seconds changes the opacity by 0.1.
    const float change = FadeRate * deltaTime;
    _alphaValue = std::clamp(_alphaValue + (_control == ControlType::FadeIn ? change : -change), 0.0f, 1.0f);
    if (_control == ControlType::FadeIn && _alphaValue >= 1)
        _control = ControlType::None;
    else if (_control == ControlType::FadeOut && _alphaValue <= InvisibleAlpha)
    {
        _control = ControlType::None;
        _alphaValue = 0;
        // A picture that has faded out is also switched off, not just transparent.
        UIUtil::SetDisplay(_image, false);
    }
    _image->Tint.A = _alphaValue;
}

void DramaImageFade::FinishForce()
{
    if (_image && _control != ControlType::None)
        _image->Tint.A = _control == ControlType::FadeIn ? 1 : 0;
}

// ---- scroll

void DramaImageScroll::Start(Handle<Image> image, Vector2 percent, float duration)
{
    if (!image)
        return;
    _image = image;
    _duration = duration;
    _totalTime = 0;
    const RectTransform& rect = *_image->GetRect();
    // Half of what the picture has beyond the screen, which is how far it can move either way.
    // With 480 units too many in width the margin is 240, and 100 percent gives a target of -240:
    // the picture moves left and its right edge comes into view.
    const Vector2 margin = (rect.GetRect().Size() - Canvas::ReferenceSize) * 0.5f;
    _moveEnableX = margin.X > 0;
    _moveEnableY = margin.Y > 0;
    _targetPos = {-percent.X / 100 * margin.X, -percent.Y / 100 * margin.Y};
    // Without a duration the speed isn't used, because the Update(0) below finds the time already
    // up and jumps to the target.
    _speed = (_targetPos - rect.AnchoredPosition) * (duration > 0 ? 1 / duration : 1);
    Update(0);
}

void DramaImageScroll::Update(float deltaTime)
{
    if (IsFinished())
        return;
    _totalTime += deltaTime;
    if (_totalTime >= _duration)
        return FinishForce();
    Vector2& place = _image->GetRect()->AnchoredPosition;
    place = place + Vector2{_moveEnableX ? _speed.X : 0, _moveEnableY ? _speed.Y : 0} * deltaTime;
}

void DramaImageScroll::FinishForce()
{
    if (_image)
        _image->GetRect()->AnchoredPosition = _targetPos;
    // With both axes off IsFinished is true, which ends the scroll.
    _moveEnableX = _moveEnableY = false;
}

// ---- shake

void DramaImageShake::Start(Handle<Image> image, const Way& way)
{
    if (!image)
        return;
    _image = image;
    _way = way;
    _way.Randomness = std::clamp(way.Randomness, 0.0f, 1.0f);
    _duration = way.Duration;
    _infinity = way.Duration <= 0;
    // With an interval the first move waits for a full one; without it the Update(0) below moves
    // the picture at once.
    _intervalCount = way.Interval;
    const bool grows = way.DurationForMaxStrength > 0;
    // A strength of 10 that takes 2 seconds to grow starts at 0 and gains 5 a second. Otherwise it
    // is full from the start.
    _strength = grows ? Vector2{} : way.Strength;
    _strengthPerSecond = grows ? way.Strength * (1 / way.DurationForMaxStrength) : Vector2{};
    Update(0);
}

void DramaImageShake::Stop(Handle<Image> image, float duration)
{
    if (!image)
        return;
    _image = image;
    _infinity = false;
    _duration = duration;
    if (duration <= 0)
        return FinishForce();
    // The strength now heads for 0: from 10 over half a second it loses 20 a second. Update ends
    // the shake when the duration has run out.
    _way.Strength = {};
    _strengthPerSecond = _strength * (-1 / duration);
}

void DramaImageShake::Update(float deltaTime)
{
    if (!_image || (!_infinity && _duration <= 0))
        return;
    // The time is counted down only for a shake with an end.
    if (!_infinity && (_duration -= deltaTime) <= 0)
        return FinishForce();
    if (Approach(_strength.X, _way.Strength.X, _strengthPerSecond.X * deltaTime))
        _strengthPerSecond.X = 0;
    if (Approach(_strength.Y, _way.Strength.Y, _strengthPerSecond.Y * deltaTime))
        _strengthPerSecond.Y = 0;
    if (_intervalCount > 0)
    {
        // The frame that uses up the interval doesn't move the picture yet; the next one does.
        _intervalCount = std::max(0.0f, _intervalCount - deltaTime);
        return;
    }
    // Offsets are measured from the local origin, not from where the picture stood at the start,
    // and FinishForce returns it to that origin.
    const Vector3 place = _image->GetTransform()->LocalPosition();
    MoveLocal(*_image, {PickOffset(place.X, _strength.X), PickOffset(place.Y, _strength.Y)});
    _intervalCount = _way.Interval;
}

float DramaImageShake::PickOffset(float from, float strength)
{
    // From 0 or below it goes to the positive side, from above 0 to the negative one, so the
    // places alternate.
    if (_way.Randomness >= 1)
        return from <= 0 ? strength : -strength;
    // Any place within the strength that is far enough from the last one: below it, or above.
    const float distance = strength * _way.Randomness;
    // With strength 10, randomness 0.5 and a last place of 2, the new one must be 5 away: -10 to
    // -3 is 7 long and 7 to 10 is 3 long. A pick of 4 out of 10 gives -6, and a pick of 8 gives 8.
    const float below = std::max(0.0f, std::min(from - distance, strength) + strength);
    const float above = std::max(0.0f, strength - std::max(from + distance, -strength));
    const float pick = _random.Between(0, below + above);
    return pick < below ? pick - strength : strength - (below + above - pick);
}

void DramaImageShake::FinishForce()
{
    _duration = 0;
    _infinity = false;
    if (_image)
        MoveLocal(*_image, {});
}

// ---- zoom

void DramaImageZoom::Start(Handle<Image> image, float scale, Vector2 position, float duration)
{
    if (!image)
        return;
    _image = image;
    // The picture moves against the position: one 100 to the right moves it 100 to the left.
    const Vector2 target{-position.X, -position.Y};
    if (duration <= 0)
    {
        SetScale(scale);
        MoveLocal(*_image, target);
        return;
    }
    _duration = duration;
    _targetScale = scale;
    // From scale 1 to 1.5 in 2 seconds is 0.25 a second. X stands for both axes, as SetScale keeps
    // them equal.
    _scalePerSecond = (scale - _image->GetTransform()->LocalScale().X) / duration;
    _targetPos = target;
    _speed = (target - Vector2(_image->GetTransform()->LocalPosition())) * (1 / duration);
}

void DramaImageZoom::Update(float deltaTime)
{
    if (!_image || _duration <= 0)
        return;
    if ((_duration -= deltaTime) <= 0)
    {
        FinishForce();
        // FinishForce sets only the scale, so the place has to be set here. A zoom that is ended
        // early stays where it has got to.
        MoveLocal(*_image, _targetPos);
        return;
    }
    const Vector3 scale = _image->GetTransform()->LocalScale();
    SetScale(scale.X + _scalePerSecond * deltaTime);
    Vector2 place(_image->GetTransform()->LocalPosition());
    // An axis with speed 0 is left out, because Approach would take the 0 as an upward step and
    // pull a place above the target back to it.
    if (_speed.X != 0 && Approach(place.X, _targetPos.X, _speed.X * deltaTime))
        _speed.X = 0;
    if (_speed.Y != 0 && Approach(place.Y, _targetPos.Y, _speed.Y * deltaTime))
        _speed.Y = 0;
    MoveLocal(*_image, place);
}

void DramaImageZoom::FinishForce()
{
    _duration = 0;
    if (_image)
        SetScale(_targetScale);
}

void DramaImageZoom::SetScale(float scale) { _image->GetTransform()->SetLocalScale({scale, scale, 1}); }

} // namespace App
