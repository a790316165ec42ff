#include "ui/space/ParticleAwayMove.hpp"

namespace App
{

HOVRA_COMPONENT(ParticleAwayMove)
HOVRA_COMPONENT(ParticleSetting)

void ParticleAwayMove::AfterFrame()
{
    const auto system = Get<ParticleSystem>();
    if (!system || !Target)
        return;
    const Vector3 target = Target->GetTransform()->Position();
    if (SeachRadius > 0 && (GetTransform()->Position() - target).Length() > SeachRadius)
        return;
    const Matrix toWorld = system->StaysWithObject ? GetTransform()->World() : Matrix();
    for (ParticleSystem::Particle& particle : system->Particles())
    {
        Vector3 away = toWorld.Point(particle.Place) - target;
        away.Y = 0;
        const float distance = away.Length();
        const float least = TargetRadius + particle.Size; // which reaches from its middle
        if (distance >= least)
            continue;
        const bool hasWay = distance >= 0.01f;
        const Vector3 way = hasWay ? away / distance : Quaternion::Euler({0, _random.Between(0, 360), 0}) * Forward;
        particle.Place += way * (hasWay ? least - distance : least);
    }
}

void ParticleSetting::WhenStarted()
{
    if (_orderInLayer >= 0)
        for (const auto& system : GetSceneObject()->GetAllInChildren<ParticleSystem>(true))
            system->SortingOrder = _orderInLayer;
}

} // namespace App
