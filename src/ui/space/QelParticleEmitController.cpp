#include "ui/space/QelParticleEmitController.hpp"

namespace App
{

HOVRA_COMPONENT(QelParticleEmitController)

void QelParticleEmitController::WhenCreated()
{
    _datas = GetSceneObject()->GetAllInChildren<ParticleSystem>(true);
    WhenFieldsChanged();
}

void QelParticleEmitController::WhenFieldsChanged()
{
    for (const Handle<ParticleSystem>& system : _datas)
    {
        if (!system)
            continue;
        system->Emits = _enableEmission;
        if (_simulationSpeed >= 0)
            system->Simulation = _simulationSpeed;
    }
}

} // namespace App
