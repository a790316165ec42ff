#pragma once
#include "core/App.hpp"
#include "engine/space/ParticleSystem.hpp"

namespace App
{

// Pulls the particles on its object together in the middle, until all are there at the end of their time.
class QelParticleAbsorb final : public Component
{
private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void AfterFrame() override;

    float _delayTime = 0;
    float _accelerationMax = 10000, _accelerationIntensity = 1;
    Curve _curve; // how far they are on their way, by their time
    Handle<ParticleSystem> _system; // another one
    float _lifeTime = 0;
};

} // namespace App
