/*
 * Puts one person on the drama stage and moves, shakes, fades and floats them. The body hangs from
 * an empty mover object: slides and falls move the mover, while shaking, jumping and floating move
 * the body inside it, so both sorts of motion add up instead of overwriting one another. Either
 * sort has its own tween handle, and a new motion kills the tween it replaces before it starts.
 * The routines wait frame by frame until their tween is gone. A body without a DramaCharaAnimation
 * can stand there, but the visibility, face and effect commands pass it by.
 */
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "drama/player/DramaOperations.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/portrait/DramaChara.hpp"
#include "drama/portrait/DramaCharaEffect.hpp"
#include "drama/portrait/DramaFaceVariant.hpp"
#include "engine/Clock.hpp"
#include "engine/ShakeWay.hpp"

#include <cmath>
#include <numbers>

namespace App
{

using CharaHandler = DramaChara::CharaHandler;

namespace
{

// In a slide of 1 second somebody who comes stays unseen for 0.6 and fades in over the last 0.4;
// somebody who leaves fades out over the first 0.4.
constexpr float FadeDelayTimeOnSlide = 0.6f; // as a share of the slide
constexpr float ShakeStrengthScale = 0.03f, JumpHeightScale = 0.03f; // of the person's size
constexpr float FloatHeightLength = 8, FloatDuration = 5; // seconds for a wave
constexpr Colour BlurColor{0.7f, 0.7f, 0.7f, 1}; // at the strongest blur

SceneObject* MakeMover(SceneObject* place)
{
    auto* mover = new SceneObject("temp", place);
    mover->MakeRect()->Size = {};
    return mover;
}

// Shakes and jumps go in whole units: a height of 10.8 becomes 11.
Vector3 Snap(Vector3 place) { return {std::round(place.X), std::round(place.Y), std::round(place.Z)}; }

} // namespace

// The mover has to be made before the body, which is instantiated below it.
CharaHandler::CharaHandler(const DramaCommandChara& command, SceneObject* place, const Ref<const Template>& body)
    : _bodyId(command.BodyId),
      _bodyType(
          FieldOf(Master().Get<MstDramaCharaBodyRecord>().Get(command.BodyId), &MstDramaCharaBodyRecord::BodyType)),
      _moveAnimTransform(MakeMover(place)),
      _bodyObj(Instantiate(body, _moveAnimTransform)),
      _animation(_bodyObj->Get<DramaCharaAnimation>())
{
    Rest();
    // Turning the sign of X mirrors the body and keeps whatever size its template has.
    if (command.IsReverse)
    {
        const Vector3 scale = _bodyObj->GetTransform()->LocalScale();
        _bodyObj->GetTransform()->SetLocalScale({-scale.X, scale.Y, scale.Z});
    }
    if (!_animation)
        return;
    if (const auto effects = DramaSystem::Instance()->DramaCharaEffect())
        _animation->AddBodyEffect(effects->GetBodyEffect(_bodyId));
    _animation->SetBodyEffectFlag(command.BodyEffectFlag);
    _animation->SetFaceEffectFlag(command.FaceEffectFlag);
}

CharaHandler::~CharaHandler()
{
    // The tweens go first, since their steps write to the transforms of the objects that are
    // destroyed below.
    Kill(_moveTransformAnim);
    Kill(_charaEffectAnim);
    if (_dofBlurObservable)
        _dofBlurObservable->Remove({this, &CharaHandler::SetBlurRate});
    if (_moveAnimTransform)
        _moveAnimTransform->Destroy();
}

void CharaHandler::Setup(int64_t faceId, Handle<DramaDepthOfField::IDofBlurObservable> dofBlurObservable)
{
    if (_animation)
        _animation->Setup(faceId);
    AddFace(faceId);
    // Setup may come again with the same observable; without this check SetBlurRate would be
    // registered with it twice.
    if (!dofBlurObservable || _dofBlurObservable == dofBlurObservable)
        return;
    _dofBlurObservable = dofBlurObservable;
    _dofBlurObservable->Register({this, &CharaHandler::SetBlurRate});
}

// Without the effects part the face is still added, just with no effect; without the face part
// nothing happens.
void CharaHandler::AddFace(int64_t faceId)
{
    const auto drama = DramaSystem::Instance();
    const auto faces = drama ? drama->DramaFaceVariant() : nullptr;
    const auto effects = drama ? drama->DramaCharaEffect() : nullptr;
    if (faces)
        faces->AddFace(_animation, faceId, effects ? effects->GetFaceEffect(faceId) : nullptr);
}

// The tint follows the blur: at half of MaxBlurRate it is halfway to BlurColor, from MaxBlurRate
// on it stays there, and at 0 or below it is taken off again.
void CharaHandler::SetBlurRate(float rate)
{
    if (!_animation)
        return;
    _animation->SetBlurRate(rate);
    if (rate > 0)
        _animation->OverrideColor(Lerp(Colour(), BlurColor, std::min(rate / DramaDepthOfField::MaxBlurRate, 1.0f)));
    else
        _animation->ResetColor(false);
}

Routine CharaHandler::ChangeFace(int64_t faceId, bool useFade)
{
    if (!_animation)
        co_return;
    // The face has to be with the portrait before the change to it begins.
    AddFace(faceId);
    co_yield _animation->ChangeFace(faceId, useFade ? DramaCharaAnimation::FaceChangeDuration : 0);
    // The person may have been taken away while the change ran, so the handle is asked again.
    if (_animation)
        _animation->StartEyeBlink();
}

// ---- coming and going

Routine CharaHandler::ControlVisibility(bool isVisible, bool useFade, OptionType option, float duration)
{
    if (!_animation)
        co_return;
    co_yield isVisible ? Appear(useFade, option, duration) : Leave(useFade, option, duration);
}

// SlideLeft comes in from the left and SlideRight from the right. With a fade, the slide and the
// fade run side by side and end together, as the delay and the length of the fade add up to the
// duration.
Routine CharaHandler::Appear(bool useFade, OptionType option, float duration)
{
    const bool isSliding = option == OptionType::SlideLeft || option == OptionType::SlideRight;
    const auto side = option == OptionType::SlideLeft ? SlidePositionType::Left : SlidePositionType::Right;
    if (isSliding && useFade)
    {
        _animation->SetVisible(false);
        const float hidden = duration * FadeDelayTimeOnSlide;
        std::vector<Routine> both;
        both.push_back(Slide(side, SlidePositionType::Center, duration));
        both.push_back(_animation->StartFade(true, duration - hidden, hidden));
        co_yield Zip(std::move(both));
    }
    else if (useFade)
        co_yield _animation->StartFade(true, duration, 0);
    else
    {
        _animation->SetVisible(true);
        if (isSliding)
            co_yield Slide(side, SlidePositionType::Center, duration);
    }
    if (_animation)
        _animation->StartEyeBlink();
}

// SlideLeft leaves towards the left, the side it would come from in Appear. Falling and sliding
// can be joined by a fade, which is over after 40% of the way; the rest is travelled unseen.
Routine CharaHandler::Leave(bool useFade, OptionType option, float duration)
{
    Routine way;
    if (option == OptionType::SlideLeft)
        way = Slide(SlidePositionType::Center, SlidePositionType::Left, duration);
    else if (option == OptionType::SlideRight)
        way = Slide(SlidePositionType::Center, SlidePositionType::Right, duration);
    else if (option == OptionType::FallDown)
        way = FallDown(duration);
    else if (useFade)
    {
        co_yield _animation->StartFade(false, duration, 0);
        co_return;
    }
    if (useFade)
    {
        _animation->SetVisible(true);
        std::vector<Routine> both;
        both.push_back(std::move(way));
        both.push_back(_animation->StartFade(false, duration * (1 - FadeDelayTimeOnSlide), 0));
        co_yield Zip(std::move(both));
        co_return;
    }
    // Without a fade the person stays in sight for the whole way and is hidden at its end.
    co_yield std::move(way);
    if (_animation)
        _animation->SetVisible(false);
}

// With a width of 300, Left is at -300, Center at 0 and Right at 300. A floating tween is not
// killed here: Rest puts the body back for a moment, and the next step of that tween sets its
// height again.
Routine CharaHandler::Slide(SlidePositionType from, SlidePositionType to, float duration)
{
    const auto placeOf = [width = _animation->ScaledRect().Width](SlidePositionType side) -> Vector3
    {
        return {side == SlidePositionType::Left ? -width : side == SlidePositionType::Right ? width : 0, 0, 0};
    };
    Kill(_moveTransformAnim);
    Rest();
    _moveAnimTransform->GetTransform()->SetLocalPosition(placeOf(from));
    _moveTransformAnim = Tween::Move(_moveAnimTransform, placeOf(to), duration);
    co_yield WaitFor(_moveTransformAnim);
}

// Goes down by the person's whole scaled height. The body's own tween is killed as well, so that
// no shake or wave goes on during the fall.
Routine CharaHandler::FallDown(float duration)
{
    Kill(_moveTransformAnim);
    Kill(_charaEffectAnim);
    Rest();
    _moveTransformAnim = Tween::Move(_moveAnimTransform, {0, -_animation->ScaledSize().Y, 0}, duration);
    co_yield WaitFor(_moveTransformAnim);
}

// ---- where they stand

Routine CharaHandler::ControlEffect(OptionType option, float duration)
{
    if (!_animation)
        co_return;
    // Whatever comes ends the floating; who still asks for it starts it again.
    _lastFlags = AdditionalEffectFlag(int(_lastFlags) & ~int(AdditionalEffectFlag::Float));
    // An option that is none of these three does no more than clear the Float flag.
    if (option == OptionType::ShakeVertical)
        co_yield Shake(Up, duration);
    else if (option == OptionType::ShakeHorizontal)
        co_yield Shake(Right, duration);
    else if (option == OptionType::Jump)
        co_yield Jump(duration);
}

// The direction leaves one axis of the strength: a person 1000 high who is shaken vertically gets
// a strength of 30 along Y and 0 along X.
Routine CharaHandler::Shake(Vector3 direction, float duration)
{
    const Vector2 size = _animation->ScaledSize() * ShakeStrengthScale;
    const ShakeWay way(
        {.Strength = direction * Vector3{size.X, size.Y, 0}, .Seconds = duration, .Randomness = 0, .FadesOut = false});
    Kill(_charaEffectAnim);
    Rest();
    _charaEffectAnim = Tween::Go(0.0f, 1.0f, duration,
        {this, [this, way](float share) { _bodyObj->GetTransform()->SetLocalPosition(Snap(way(share))); }},
        {.Way = Ease::Linear});
    co_yield WaitFor(_charaEffectAnim);
}

// The path is a parabola, 0 at both ends and highest at half time. For a person 1000 high the
// height is 30, and at a share of 0.1 the body is at 4 * 30 * 0.1 * 0.9 = 10.8, snapped to 11.
Routine CharaHandler::Jump(float duration)
{
    const float height = _animation->ScaledSize().Y * JumpHeightScale;
    const auto rise = [this, height](float share)
    { _bodyObj->GetTransform()->SetLocalPosition(Snap({0, 4 * height * share * (1 - share), 0})); };
    Kill(_charaEffectAnim);
    Rest();
    _charaEffectAnim = Tween::Go(0.0f, 1.0f, duration, {this, rise}, {.Way = Ease::Linear});
    co_yield WaitFor(_charaEffectAnim);
}

// Acts when the Float flag differs from the one before, so asking for it again leaves a running
// wave alone. ControlEffect clears the stored flag, which is why the next call with Float starts a
// new one.
Routine CharaHandler::ControlAdditionalEffect(AdditionalEffectFlag flags, bool forceSkip)
{
    const auto floats = [](AdditionalEffectFlag of) { return (int(of) & int(AdditionalEffectFlag::Float)) != 0; };
    const bool hasFloated = floats(std::exchange(_lastFlags, flags));
    if (floats(flags) && !hasFloated)
        StartFloating();
    else if (!floats(flags) && hasFloated)
        co_yield StopFloating(forceSkip);
}

// The step ignores the tween's share and reckons from the game time since the start. From a value
// of 0, 1.25 seconds give 0.25, the top of the wave; fmod brings the value back to 0 after 5
// seconds.
void CharaHandler::StartFloating()
{
    Kill(_charaEffectAnim);
    _bodyObj->GetTransform()->SetLocalPosition({});
    // Each round adds what the first one led through.
    const auto step = [this, from = _floatEffectValue, start = Clock::GameTime()](float)
    { Float(float(std::fmod(double(from) + double(1 - from) * (Clock::GameTime() - start) / FloatDuration, 1.0))); };
    _charaEffectAnim = Tween::Go(0.0f, 1.0f, FloatDuration, {this, step}, {.Rounds = 0});
}

// Lets the wave run on to the next point where the body is at height 0, which is at 0.5 or 1. From
// 0.7 that takes 0.3 * 5 = 1.5 seconds; with forceSkip it is done at once.
Routine CharaHandler::StopFloating(bool forceSkip)
{
    Kill(_charaEffectAnim);
    const float target = _floatEffectValue < 0.5f ? 0.5f : 1;
    _charaEffectAnim = Tween::Go(
        _floatEffectValue, target, (target - _floatEffectValue) * FloatDuration, {this, &CharaHandler::Float});
    if (forceSkip)
        _charaEffectAnim->Complete();
    co_yield WaitFor(_charaEffectAnim);
    // The next floating is to begin with a whole wave.
    _floatEffectValue = 0;
}

// The value is a share of one wave: 0.25 lifts the body by 8, 0.75 lowers it by 8. It is kept so
// that StopFloating knows where to go on from.
void CharaHandler::Float(float value)
{
    _floatEffectValue = value;
    _bodyObj->GetTransform()->SetLocalPosition(
        {0, std::sin(2 * std::numbers::pi_v<float> * value) * FloatHeightLength, 0});
}

// Stops no tween. One that still runs writes its own place at its next step, so callers first kill
// the one they are about to replace.
void CharaHandler::Rest()
{
    _moveAnimTransform->GetTransform()->SetLocalPosition({});
    _bodyObj->GetTransform()->SetLocalPosition({});
}

void CharaHandler::Kill(Handle<Tween>& tween)
{
    if (tween)
        tween->Kill();
    tween = nullptr;
}

// Holds its own handle, so it waits for this one tween even when the member is given another. A
// killed tween ends the wait just as a finished one does.
Routine CharaHandler::WaitFor(Handle<Tween> tween)
{
    while (tween)
        co_yield Frame{};
}

} // namespace App
