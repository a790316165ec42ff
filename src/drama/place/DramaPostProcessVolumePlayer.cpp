/*
 * Fades the weight of a Volume in and out with one tween at a time. Play leads up to full weight;
 * if there is an idle time, EndIdle then waits and fades out, and Hide switches the object off.
 * Stop and CrossFade go through FadeOut, which ends in Hide as well.
 */
#include "drama/place/DramaPostProcessVolumePlayer.hpp"

namespace App
{

HOVRA_COMPONENT(DramaPostProcessVolumePlayer)

Volume* DramaPostProcessVolumePlayer::GetVolume()
{
    // Set to 0 only when the Volume is first found, so that the first fade begins from nothing.
    if (!_volume && (_volume = Get<Volume>()))
        _volume->Weight = 0;
    return _volume;
}

void DramaPostProcessVolumePlayer::SetPriority(float priority)
{
    if (Volume* volume = GetVolume())
        volume->Priority = priority;
}

void DramaPostProcessVolumePlayer::SetWeight(float weight)
{
    if (_volume)
        _volume->Weight = weight;
}

void DramaPostProcessVolumePlayer::Kill()
{
    if (_currentTween)
        _currentTween->Kill();
}

void DramaPostProcessVolumePlayer::Play()
{
    Kill();
    Volume* volume = GetVolume();
    if (!volume)
        return;
    GetSceneObject()->SetActive(true);
    volume->IsGlobal = true;
    TweenOptions options;
    if (!IsLoop())
        options.OnComplete = {this, &DramaPostProcessVolumePlayer::EndIdle};
    _currentTween = Tween::Go(
        volume->Weight, 1.0f, _startTime, {this, &DramaPostProcessVolumePlayer::SetWeight}, std::move(options));
}

void DramaPostProcessVolumePlayer::EndIdle()
{
    _currentTween = Tween::Go(1.0f, 0.0f, _endTime, {this, &DramaPostProcessVolumePlayer::SetWeight},
        {.Delay = _idleTime, .OnComplete = {this, &DramaPostProcessVolumePlayer::Hide}});
}

void DramaPostProcessVolumePlayer::FadeOut(float seconds)
{
    // Also makes sure that there is a _volume for the lines below.
    if (IsTerminated())
        return;
    Kill();
    // Takes a share of the time that fits the weight left, so the pace stays the same: at weight
    // 0.5, 0.2 seconds become 0.1.
    _currentTween = Tween::Go(_volume->Weight, 0.0f, seconds * _volume->Weight,
        {this, &DramaPostProcessVolumePlayer::SetWeight}, {.OnComplete = {this, &DramaPostProcessVolumePlayer::Hide}});
}

void DramaPostProcessVolumePlayer::Hide()
{
    GetSceneObject()->SetActive(false);
    if (_volume)
        _volume->IsGlobal = false;
}

void DramaPostProcessVolumePlayer::CrossFade(DramaPostProcessVolumePlayer& backPlayer)
{
    backPlayer.SetPriority(0);
    SetPriority(1);
    Play();
    // Takes at most as long as the new look needs to come, since the weight is at most 1.
    backPlayer.FadeOut(_startTime);
}

Routine DramaPostProcessVolumePlayer::WaitForTween()
{
    while (_currentTween)
        co_yield Frame{};
}

bool DramaPostProcessVolumePlayer::IsTerminated() const
{
    return !_volume || !GetSceneObject()->IsActive() || !_volume->IsGlobal;
}

} // namespace App
