#pragma once
#include "core/App.hpp"
#include "engine/SceneFields.hpp"
#include "engine/space/MeshRenderer.hpp"
#include "engine/space/ParticleSystem.hpp"

namespace App
{

// The rim of a battle's ground. It lights up for whoever comes near, on their side.
class BattleFieldBorder final : public Component
{
public:
    void SetEnable(bool isEnabled);

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_effectRoot)); }
    void WhenStarted() override;
    void EachFrame() override;

    Handle<SceneObject> _effectRoot;
    std::vector<Handle<ParticleSystem>> _particleSystems;
    std::vector<Handle<MeshRenderer>> _meshRenderers; // but for its own
    bool _isEnabled = true; // until it has started
};

} // namespace App
