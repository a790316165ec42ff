#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// On a template of the touch effects: how long a copy lasts.
class TouchEffectObject final : public QelComponent
{
public:
    float GetLifeSec() const { return _lifeSec; }

protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_lifeSec)); }

private:
    float _lifeSec = 1;
};

} // namespace App
