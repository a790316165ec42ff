#include "ui/space/QelParticleAbsorb.hpp"

#include "engine/Clock.hpp"

namespace App
{

HOVRA_COMPONENT(QelParticleAbsorb)

void QelParticleAbsorb::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_delayTime));
    fields.BindOptional(NAMED(_accelerationMax, _accelerationIntensity, _curve, _system));
}

void QelParticleAbsorb::WhenCreated()
{
    if (_system)
        return;
    _system = Get<ParticleSystem>();
    _lifeTime = _system && _system->Lifetime > 0 ? _system->Lifetime : 1;
}

void QelParticleAbsorb::AfterFrame()
{
    if (!_system || !_system->IsPlaying() || _system->Time() < _delayTime)
        return;
    const float span = _lifeTime > _delayTime ? _lifeTime - _delayTime : 1;
    const float progress = _curve((_system->Time() - _delayTime) / span), left = 1 - progress;
    const float seconds = Clock::DeltaTime();
    for (ParticleSystem::Particle& particle : _system->Particles())
    {
        if (left > 0)
        {
            // What brings it to the middle in the time that is left.
            Vector3 pull = (-particle.Place - particle.Way * left) * (2 / (left * left));
            if (const float strength = pull.Length(); strength > _accelerationMax)
                pull = pull * (_accelerationMax / strength);
            particle.Way += pull * (seconds * _accelerationIntensity);
        }
        const bool wouldPass = progress > 0.9f && particle.Place.Length() < particle.Way.Length() * seconds;
        if (left <= 0 || wouldPass)
            particle.Place = particle.Way = {};
    }
}

} // namespace App
