/*
 * Shows one face and lets it blink by fading from picture to picture. OnAwake() wraps the object's
 * own image and those of the eyes; Setup() then ties the wrapped images to the portrait's colour.
 * UpdateBlink() checks each frame whether a step is due, and BlinkData says which picture follows.
 * Showing, hiding and fading all end the blinking first.
 */
#include "drama/portrait/DramaFaceAnimation.hpp"

#include "art/living/AppSkeletalWidget.hpp"
#include "base/Random.hpp"

namespace App
{

HOVRA_COMPONENT(DramaFaceAnimation)

void DramaFaceAnimation::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_eyeImages));
    fields.BindOptional(NAMED(_blinkIntervalMin, _blinkIntervalMax));
}

void DramaFaceAnimation::OnAwake()
{
    Actor::OnAwake();
    _face = Wrap(Get<Image>());
    // Unusable pictures are left out, so the indices of the blink count the usable ones only.
    for (const auto& image : _eyeImages)
        if (auto eye = Wrap(image))
            _eyes.push_back(std::move(eye));
    SetEnableBlink(false);
    if (_face || !_eyes.empty())
        OnUpdate.Add({this, &DramaFaceAnimation::UpdateBlink});
}

std::unique_ptr<DramaCharaImage> DramaFaceAnimation::Wrap(const Handle<Image>& image) const
{
    if (!image)
        return nullptr;
    const auto person = GetSceneObject()->GetInParents<AppSkeletalWidget>();
    const std::string mood = person ? person->PictureOf(image->GetSceneObject()->Name) : "";
    // A picture of its own wins over the mood, and a mood counts only if its picture exists.
    if (image->Picture.empty() && Pictures::Exists(mood))
        image->Picture = mood;
    if (DramaCharaImage::IsUsable(image))
        return std::make_unique<DramaCharaImage>(image, true);
    image->SetEnabled(false);
    return nullptr;
}

void DramaFaceAnimation::Setup(const std::shared_ptr<DramaShareColor>& shareColor)
{
    GetSceneObject()->SetActive(true);
    if (_face)
        _face->SetParentColor(shareColor);
    for (const auto& eye : _eyes)
        eye->SetParentColor(shareColor);
    GetSceneObject()->SetActive(false);
}

void DramaFaceAnimation::SetVisible(bool isVisible)
{
    // This leaves _face visible, so it has to come before the face is hidden below.
    SetEnableBlink(false);
    if (isVisible)
        GetSceneObject()->SetActive(true);
    if (_face)
        _face->SetVisible(isVisible);
    if (!isVisible)
        GetSceneObject()->SetActive(false);
}

void DramaFaceAnimation::SetBlurRate(float rate)
{
    if (_face)
        _face->SetBlurRate(rate);
    for (const auto& eye : _eyes)
        eye->SetBlurRate(rate);
}

Routine DramaFaceAnimation::Fade(bool fadeIn, float duration)
{
    SetEnableBlink(false);
    if (!_face)
        co_return;
    if (fadeIn)
        GetSceneObject()->SetActive(true);
    _face->Fade(fadeIn, duration, 0);
    co_yield _face->WaitForCompletion();
    if (!fadeIn)
        GetSceneObject()->SetActive(false);
}

Routine DramaFaceAnimation::CrossFade(Handle<DramaFaceAnimation> fadeIn, Handle<DramaFaceAnimation> fadeOut,
    Handle<DramaCharaFaceEffect> effectIn, Handle<DramaCharaFaceEffect> effectOut, float duration)
{
    fadeIn->SetVisible(true);
    fadeOut->SetVisible(true);
    if (effectIn)
    {
        effectIn->GetSceneObject()->SetActive(true);
        effectIn->Play();
    }
    co_yield DramaCharaImage::CrossFade(fadeIn->_face.get(), fadeOut->_face.get(), duration, duration);
    // The old face may have been destroyed during the wait.
    if (fadeOut)
        fadeOut->SetVisible(false);
    if (effectOut)
    {
        effectOut->Stop();
        effectOut->GetSceneObject()->SetActive(false);
    }
}

// ---- eyes

void DramaFaceAnimation::SetEnableBlink(bool isOn)
{
    _blink.Stop();
    _blinkData = {};
    for (const auto& eye : _eyes)
        eye->SetVisible(false);
    if (_face) // ends what the last blink has begun
    {
        _face->SetVisible(false);
        _face->SetVisible(true);
    }
    // The first blink comes after the shortest interval, later ones after a random one.
    if (isOn)
        StartBlink(_blinkIntervalMin);
}

void DramaFaceAnimation::StartBlink(float interval)
{
    _blinkData = {.Enable = true, .Interval = interval, .Length = int(_eyes.size())};
}

void DramaFaceAnimation::UpdateBlink()
{
    if (!_blinkData.Enable || _eyes.empty() || (_face && _face->IsOnAnimating()))
        return;
    _blink.Update();
    _blinkData.BlinkTimer += Time->DeltaTime;
    if (_blinkData.BlinkTimer < _blinkData.Interval || (_blink.IsRunning() && !_blink.IsCompleted()))
        return;
    _blinkData.Interval = EyeBlinkDuration;
    _blinkData.BlinkTimer = 0;
    _blink.Stop();
    const int in = _blinkData.CurrentIndex, out = _blinkData.PrevIndex();
    // Once the face is back, in is -2 and out is -1. Both would mean the face, so nothing fades;
    // this turn only lets the last fade finish before the next interval begins.
    if (in >= 0 || out >= 0)
        _blink.Start(DramaCharaImage::CrossFade(ImageAt(in), ImageAt(out), EyeBlinkDuration, 0));
    if (!_blinkData.Next())
    {
        // All faces draw from one generator; one for each, with the same seed, would give them the
        // same rhythm.
        static Random random(1);
        StartBlink(random.Between(_blinkIntervalMin, _blinkIntervalMax));
    }
}

// With two eye pictures CurrentIndex goes 0, 1, 0, -1, -2 and PrevIndex() -1, 0, 1, 0, -1: two
// steps to close, two to open, an empty turn, then false. Where it turns back, the index has gone
// one past the last picture, hence the 2 taken off.
bool DramaFaceAnimation::BlinkData::Next()
{
    if (IsBack)
    {
        if (CurrentIndex <= Over)
            return false;
        --CurrentIndex;
    }
    else if (CurrentIndex < Length && ++CurrentIndex == Length)
    {
        IsBack = true;
        CurrentIndex -= 2;
    }
    return true;
}

} // namespace App
