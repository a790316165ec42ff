#pragma once
#include "engine/Template.hpp"
#include "ui/QelUIGauge.hpp"
#include "wall/show/WallDefenseEliminationReportGaugeItem.hpp"
#include "wall/show/WallDefenseEliminationReportSetting.hpp"

namespace App
{

// How much of the storm is over, what each point brings, and the hero at the last one that was reached.
class WallDefenseEliminationReportGauge final : public QelComponent
{
public:
    void Initialize(const WallDefenseEliminationReportSetting& setting); // as it was when the player last looked
    Routine PlayGaugeUp();
    Routine PlayHeroMove(); // to the last point, if it is another one; those on the way are reached

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_gaugeRect, _gaugeBack, _gaugeFront, _nullPoint, _hero, _pointItem));
    }
    float GetGaugeRatio(int64_t level) const;
    Vector2 GetPositionOnGauge(int64_t level) const;
    void SetPointNext(int index, bool isNext);

    Handle<SceneObject> _gaugeRect;
    Handle<QelUIGauge> _gaugeBack, _gaugeFront; // the first one is ahead
    Handle<SceneObject> _nullPoint, _hero; // both from the gauge's middle
    Ref<const Template> _pointItem;

    WallDefenseEliminationReportSetting _setting;
    std::vector<Handle<WallDefenseEliminationReportGaugeItem>> _points;
};

} // namespace App
