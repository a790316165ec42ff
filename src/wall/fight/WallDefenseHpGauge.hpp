#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

struct WallDefenseTargetData;

// How strong a foe is, and how much of it is left.
class WallDefenseHpGauge final : public QelComponent
{
public:
    // Revised, a foe that still stands is never shown without hit points, whatever has been added up against it.
    void Initialize(const WallDefenseTargetData& target, bool isReviseHp);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_textLevel, _gaugeHp, _textHp)); }

    Handle<Label> _textLevel, _textHp;
    Handle<QelUIGauge> _gaugeHp;
};

} // namespace App
