#pragma once
#include "drama/place/IDramaEffectPlayer.hpp"
#include "engine/space/ParticleSystem.hpp"

namespace App
{

// Plays the particles on its object and below.
class DramaParticleEffectPlayer final : public Component, public IDramaEffectPlayer
{
public:
    enum class LoopType
    {
        Auto, // when one of the systems does
        OneShot,
        Loop
    };

    void SetOrderInLayer(int order) override; // only once
    bool IsLoop() const override { return _isLooping; }
    void Play() override;
    Routine WaitForPlayEnd() override;
    void Stop() override;
    Routine WaitForStopEnd() override; // not for those that never end
    bool IsTerminated() const override;

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_isLoop, _particlesForPlay)); }
    void WhenCreated() override;

    LoopType _isLoop{};
    std::vector<Handle<ParticleSystem>> _particlesForPlay; // all, unless named
    bool _isLooping = false, _isSetOrderInLayer = false;
};

} // namespace App

ENUM_MEMBERS(App::DramaParticleEffectPlayer::LoopType, {"Auto", 0}, {"OneShot", 1}, {"Loop", 2});
