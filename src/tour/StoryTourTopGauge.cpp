/*
 * Shows a completion rate from 0 to 1 as a gauge with a marker for the player. Below 1 the marker
 * and the flag are displayed; from 1 on the completion mark and the other colour take their place.
 */
#include "tour/StoryTourTopGauge.hpp"

#include "engine/SceneFields.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(StoryTourTopGauge)

void StoryTourTopGauge::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_gauge, _player, _flag, _complete, _canvasGroupColor, _enableColor, _disableColor));
}

void StoryTourTopGauge::Initialize(float completeRate)
{
    const bool isComplete = completeRate >= 1;
    UIUtil::SetDisplay(_player, !isComplete);
    UIUtil::SetDisplay(_flag, !isComplete);
    UIUtil::SetDisplay(_complete, isComplete);
    _canvasGroupColor->color = isComplete ? _disableColor : _enableColor;
    _gauge->SetValue(completeRate);
    // Equal anchors pin the marker to one point of its parent's width: 0.25 puts it a quarter of
    // the way along.
    _player->GetRect()->AnchorMin.X = _player->GetRect()->AnchorMax.X = completeRate; // along the gauge
}

} // namespace App
