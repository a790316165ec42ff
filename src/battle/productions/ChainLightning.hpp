#pragma once
#include "core/App.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// The bolt that jumps from whoever is charged to somebody near. It comes out of the battle's pool and goes back there.
class ChainLightning final : public Component
{
public:
    void Initialize(Vector3 target); // from its parent, always level

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_trans)); }

    Handle<SceneObject> _trans; // what flies
};

} // namespace App
