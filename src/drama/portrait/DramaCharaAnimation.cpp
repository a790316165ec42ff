/*
 * Drives a character's body picture, face slot and body effect together, so that showing, fading,
 * tinting and blurring keep them in step. Setup ties the face to the body's shared colour, which
 * is why a fade of the body carries the face with it. The parts are optional at run time: a method
 * passes over those that aren't there.
 */
#include "drama/portrait/DramaCharaAnimation.hpp"

namespace App
{

HOVRA_COMPONENT(DramaCharaAnimation)

void DramaCharaAnimation::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_bodyImage, _faceAnime));
    fields.BindOptional(NAMED(_effectRoot, _skipFaceAnimation));
}

void DramaCharaAnimation::OnAwake()
{
    Actor::OnAwake();
    WrapBody();
}

void DramaCharaAnimation::WhenDestroyed()
{
    // The face works with the colour shared by the body, so its fade is stopped before the body
    // image is released.
    if (_faceAnime)
        _faceAnime->StopFade();
    _bodyCharaImage.reset();
    Actor::WhenDestroyed();
}

void DramaCharaAnimation::WrapBody()
{
    // May be called repeatedly: both OnAwake and Setup do, and the wrapper is made by whichever
    // first finds a usable image.
    if (!_bodyCharaImage && DramaCharaImage::IsUsable(_bodyImage))
        _bodyCharaImage = std::make_unique<DramaCharaImage>(_bodyImage, false);
}

void DramaCharaAnimation::Setup(int64_t faceId)
{
    // The flag is set by the first call even if that call returns early below, so a later call
    // with another face does nothing.
    if (std::exchange(_isInitialized, true))
        return;
    GetSceneObject()->SetActive(true);
    WrapBody();
    if (!_faceAnime || !_bodyCharaImage)
        return;
    _faceAnime->Setup(faceId, _bodyCharaImage->ShareColor());
    _faceAnime->SetVisible(_bodyCharaImage->IsEnabled());
}

bool DramaCharaAnimation::AddFace(int64_t faceId, const Ref<const Template>& face, const Ref<const Template>& effect)
{
    return _faceAnime && _faceAnime->AddFace(faceId, face, effect, _effectRoot);
}

void DramaCharaAnimation::SetVisible(bool isVisible)
{
    if (_bodyCharaImage)
        _bodyCharaImage->SetVisible(isVisible);
    if (_faceAnime)
        _faceAnime->SetVisible(isVisible);
    // The effect shows only if the character is visible and its flag is on. Setting the flag alone
    // changes nothing until this or StartFade runs.
    if (_bodyEffect)
        _bodyEffect->SetAlpha(isVisible && _bodyEffectFlag ? 1 : 0);
}

Routine DramaCharaAnimation::StartFade(bool fadeIn, float duration, float delayTime)
{
    if (fadeIn && _faceAnime)
        _faceAnime->SetVisible(true); // faces follow the body's colour
    // Anything under 0.0001, 0 included, becomes the usual 0.4 seconds. To show or hide at once,
    // use SetVisible.
    if (duration < 0.0001f)
        duration = BodyFadeDuration;
    const auto hideFace = [this]
    {
        if (_faceAnime)
            _faceAnime->SetVisible(false);
    };
    // On the way out the face is hidden only when the body's fade has ended; hiding it earlier
    // would leave a body without a face. On the way in it was made visible above.
    if (_bodyCharaImage)
        _bodyCharaImage->Fade(
            fadeIn, duration, delayTime, fadeIn ? Callback<void()>() : Callback<void()>(this, hideFace));
    if (_bodyEffect && _bodyEffectFlag)
        _bodyEffect->Fade(fadeIn, duration);
    else if (_bodyEffect)
        _bodyEffect->SetAlpha(0);
    // Only the body's fade is waited for; without a body image the routine ends at once.
    if (_bodyCharaImage)
        co_yield _bodyCharaImage->WaitForCompletion();
}

Routine DramaCharaAnimation::ChangeFace(int64_t faceId, float duration)
{
    if (_faceAnime && duration > 0 && !_skipFaceAnimation)
        co_yield _faceAnime->ChangeFaceFade(faceId, duration);
    else
        ShowFace(faceId);
}

void DramaCharaAnimation::ShowFace(int64_t faceId)
{
    if (_faceAnime)
        _faceAnime->ChangeFace(faceId);
}

void DramaCharaAnimation::StartEyeBlink()
{
    if (_faceAnime)
        _faceAnime->SetEnableBlink(true);
}

void DramaCharaAnimation::OverrideColor(Colour color)
{
    // Keeps the present alpha: a body faded to 0.3 stays at 0.3 even if the given colour has alpha
    // 1.
    if (_bodyCharaImage)
        _bodyCharaImage->SetColor(color.WithAlpha(_bodyCharaImage->Color().A));
}

void DramaCharaAnimation::ResetColor(bool withResetAlpha)
{
    if (_bodyCharaImage)
        _bodyCharaImage->ResetColor(withResetAlpha);
}

void DramaCharaAnimation::SetBlurRate(float rate)
{
    if (_bodyCharaImage)
        _bodyCharaImage->SetBlurRate(rate);
    if (_faceAnime)
        _faceAnime->SetBlurRate(rate);
}

void DramaCharaAnimation::AddBodyEffect(const Ref<const Template>& effect)
{
    if (effect && _effectRoot)
        _bodyEffect = Instantiate<DramaCharaBodyEffect>(effect, _effectRoot);
}

void DramaCharaAnimation::SetFaceEffectFlag(bool isOn)
{
    if (_faceAnime)
        _faceAnime->SetFaceEffectFlag(isOn);
}

} // namespace App
