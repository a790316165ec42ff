#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "ui/containers/Containers.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// Hit points on a run: their number, and a gauge that turns red. What can't be healed any more is cut off its end.
class DungeonHpGauge final : public QelComponent
{
public:
    void SetValue(int64_t hp, float rate, float penaltyRate = 0);
    void SetStatus(bool isAlive, bool isDispHpInfo, bool isDispHpText);
    bool IsAlive() const { return _gauge && _gauge->Value() > 0; }

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _hpText;
    Handle<QelUIGauge> _gauge;
    Handle<SceneObject> _base; // the gauge's bed
    Handle<SceneObject> _hpInfo, _hpTitle, _dead;
    Handle<ColorContainer> _colors; // "HP100", "HP99", "HP50", "HP25", "HP0"
    float _baseWidth = 0;
};

} // namespace App
