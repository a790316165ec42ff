/*
 * Drives a group of particle systems as one effect. WhenCreated settles which systems belong to it
 * and whether it loops, and the other methods rely on both. The waits look at the systems once a
 * frame.
 */
#include "drama/place/DramaParticleEffectPlayer.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DramaParticleEffectPlayer)

namespace
{

Routine WaitWhileAny(std::vector<Handle<ParticleSystem>> systems, bool (*isAwaited)(const ParticleSystem&))
{
    // Works on its own copy of the list. A system that is gone or no longer awaited is struck off
    // and not looked at again, and an empty list ends the wait without a frame.
    while (std::erase_if(systems, [isAwaited](const auto& system) { return !system || !isAwaited(*system); }),
        !systems.empty())
        co_yield Frame{};
}

} // namespace

void DramaParticleEffectPlayer::WhenCreated()
{
    if (_particlesForPlay.empty())
        _particlesForPlay = GetSceneObject()->GetAllInChildren<ParticleSystem>();
    _isLooping = _isLoop == LoopType::Loop
        || (_isLoop == LoopType::Auto
            && std::ranges::any_of(_particlesForPlay, [](const auto& system) { return system && system->IsLooping; }));
}

void DramaParticleEffectPlayer::SetOrderInLayer(int order)
{
    if (std::exchange(_isSetOrderInLayer, true))
        return;
    // Added to what each has, so that their order among themselves stays: 0 and 2 with an order of
    // 10 become 10 and 12.
    for (const auto& system : _particlesForPlay)
        if (system)
            system->SortingOrder += order;
}

void DramaParticleEffectPlayer::Play()
{
    for (const auto& system : _particlesForPlay)
        if (system && !system->PlaysOnWake && !system->IsPlaying())
            system->Play(false);
}

Routine DramaParticleEffectPlayer::WaitForPlayEnd()
{
    if (_isLooping)
        return {};
    return WaitWhileAny(_particlesForPlay, [](const ParticleSystem& system) { return system.IsAlive(); });
}

void DramaParticleEffectPlayer::Stop()
{
    for (const auto& system : _particlesForPlay)
        if (system)
            system->Stop(false);
}

Routine DramaParticleEffectPlayer::WaitForStopEnd()
{
    constexpr float Endless = 100; // seconds
    // Waits for the last particles to die out. A lifetime of 100 seconds or more isn't waited for,
    // as it would hold up the story.
    return WaitWhileAny(_particlesForPlay, [](const ParticleSystem& system)
        { return system.Count() > 0 && system.Lifetime < Endless && !system.IsEmitting(); });
}

bool DramaParticleEffectPlayer::IsTerminated() const
{
    return std::ranges::none_of(_particlesForPlay, [](const auto& system) { return system && system->IsAlive(); });
}

} // namespace App
