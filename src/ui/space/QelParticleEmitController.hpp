#pragma once
#include "core/App.hpp"
#include "engine/space/ParticleSystem.hpp"

namespace App
{

// Lets clips turn the particles of its object, and of all below it, on and off.
class QelParticleEmitController final : public Component
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_enableEmission, _simulationSpeed)); }
    void WhenCreated() override;
    void WhenFieldsChanged() override;

    bool _enableEmission = false;
    float _simulationSpeed = -1; // below 0: each its own
    std::vector<Handle<ParticleSystem>> _datas;
};

} // namespace App
