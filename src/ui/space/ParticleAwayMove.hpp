#pragma once
#include "core/App.hpp"
#include "engine/space/ParticleSystem.hpp"

namespace App
{

// Keeps the particles on its object out of a circle around somebody; how high they fly doesn't matter.
class ParticleAwayMove final : public Component
{
public:
    Handle<SceneObject> Target;
    float TargetRadius = 1;
    float SeachRadius = -1; // above 0: only while the target is that near

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(Target, TargetRadius, SeachRadius)); }
    void AfterFrame() override;

    Shared::Random _random{1};
};

// Draws all particles of its object and below it before or after others.
class ParticleSetting final : public Component
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_orderInLayer)); }
    void WhenStarted() override;

    int _orderInLayer = -1; // below 0: as they are
};

} // namespace App
