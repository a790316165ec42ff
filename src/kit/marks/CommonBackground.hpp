#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Canvas.hpp"

namespace App
{

// What lies behind a screen that opens over others.
class CommonBackground final : public QelComponent
{
public:
    void SetSortOrder(int order);
    void HideParticle();

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_canvas, _objParticle)); }

    Handle<Canvas> _canvas;
    Handle<SceneObject> _objParticle;
};

} // namespace App
