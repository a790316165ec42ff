#pragma once
#include "core/QelComponent.hpp"
#include "ui/effects/QelUIAlphaMask.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// The road between two places: templates/map/Road.json. Its gauge says how far it can be walked.
class DungeonSelectMapRoad final : public QelComponent
{
public:
    void Initialize(Vector2 from, Vector2 to, float rate);
    void SetRoadTfm(Vector2 from, Vector2 to);
    void SetCompRate(float rate) { _zuvUiGauge->SetValue(rate); }
    void FillRoad() { _zuvUiGauge->Animate(1, Duration); }
    void Dismiss() { GetSceneObject()->Destroy(); }

private:
    static constexpr float Duration = 0.5f; // seconds

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_zuvUiGauge, _holes, _holesLength)); }

    Handle<QelUIGauge> _zuvUiGauge;
    Handle<QelUIAlphaMask> _holes; // stay round, whatever the length
    float _holesLength = 1; // of the road that their picture fills
};

} // namespace App
