#pragma once
#include "core/QelComponent.hpp"
#include "ui/QelUICanvasGroupColor.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// How far the player has come through the tour's stories.
class StoryTourTopGauge final : public QelComponent
{
public:
    void Initialize(float completeRate);

private:
    void Bind(SceneFields& fields) override;

    Handle<QelUIGauge> _gauge;
    Handle<SceneObject> _player, _flag, _complete;
    Handle<QelUICanvasGroupColor> _canvasGroupColor;
    Colour _enableColor, _disableColor; // on the way, and at its end
};

} // namespace App
