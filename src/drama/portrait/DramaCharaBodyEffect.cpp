/*
 * Plays, stops and dims the particles and canvas group of a character's effect, and fades the body
 * effect over several frames. Opacity is scaled from the values found at creation, so WhenCreated
 * must run before SetAlpha has anything to act on.
 */
#include "drama/portrait/DramaCharaBodyEffect.hpp"

#include "engine/ClipPlayer.hpp"
#include "engine/Clock.hpp"
#include "engine/SceneFields.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DramaCharaFaceEffect)
HOVRA_COMPONENT(DramaCharaBodyEffect)

void DramaCharaFaceEffect::WhenCreated()
{
    for (const auto& particles : GetSceneObject()->GetAllInChildren<ParticleSystem>(true))
        _papers.push_back({particles, particles->StartColour.A});
    // The canvas group is optional.
    _group = Get<CanvasGroup>();
    if (_group)
        _groupAlpha = _group->Opacity;
}

void DramaCharaFaceEffect::Play()
{
    for (const auto& paper : _papers)
        if (paper.Particles && !paper.Particles->IsPlaying())
            paper.Particles->Play(false);
}

void DramaCharaFaceEffect::Stop()
{
    for (const auto& paper : _papers)
        if (paper.Particles)
        {
            paper.Particles->Stop(false);
            paper.Particles->Clear(false);
        }
}

void DramaCharaFaceEffect::SetAlpha(float alpha)
{
    // Multiplies the remembered alpha, not the present one, so calls don't add up: 0.8 at half
    // gives 0.4, and a later 1 brings back 0.8.
    for (const auto& paper : _papers)
        if (paper.Particles)
            paper.Particles->StartColour.A = paper.Alpha * alpha;
    if (_group)
        _group->Opacity = _groupAlpha * alpha;
}

void DramaCharaBodyEffect::Fade(bool fadeIn, float duration) { _fade.Start(RunFade(fadeIn, duration)); }

Routine DramaCharaBodyEffect::RunFade(bool fadeIn, float duration)
{
    // With 0.1 of 0.4 seconds left the share is 0.25, so a fade in stands at 0.75. A duration of 0
    // skips the loop and its division.
    for (float left = duration; left > 0; left -= Clock::DeltaTime())
    {
        const float share = std::clamp(left / duration, 0.0f, 1.0f);
        SetAlpha(fadeIn ? 1 - share : share);
        co_yield Frame{};
    }
    // The last frame rarely lands exactly on the end, so the final value is set here.
    SetAlpha(fadeIn ? 1 : 0);
}

} // namespace App
