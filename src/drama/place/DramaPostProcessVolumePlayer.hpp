#pragma once
#include "drama/place/IDramaEffectPlayer.hpp"
#include "engine/post/Volume.hpp"
#include "engine/Tween.hpp"

namespace App
{

// Lays the look of the Volume beside it over the stage, and takes it away.
class DramaPostProcessVolumePlayer final : public Component, public IDramaEffectPlayer
{
public:
    void SetOrderInLayer(int /*order*/) override {}
    bool IsLoop() const override { return _idleTime <= 0; }
    void Play() override;
    Routine WaitForPlayEnd() override { return WaitForTween(); }
    void Stop() override { FadeOut(_endTime); }
    Routine WaitForStopEnd() override { return WaitForTween(); }
    bool IsTerminated() const override;

    void CrossFade(DramaPostProcessVolumePlayer& backPlayer); // in the place of that one

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_startTime, _idleTime, _endTime)); }
    void WhenCreated() override { GetVolume(); }

    Volume* GetVolume();
    void SetPriority(float priority);
    void SetWeight(float weight);
    void FadeOut(float seconds); // less when it hasn't fully come
    void EndIdle();
    void Hide();
    Routine WaitForTween();
    void Kill();

    float _startTime = 0.2f, _endTime = 0.2f; // seconds of its fades
    float _idleTime = 0; // after which it goes by itself; 0: it stays
    Handle<Volume> _volume;
    Handle<Tween> _currentTween;
};

} // namespace App
