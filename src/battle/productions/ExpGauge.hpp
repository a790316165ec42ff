#pragma once
#include "audio/IAudioStatus.hpp"
#include "core/QelComponent.hpp"
#include "data/rules/chara/CalcCharaLv.hpp"
#include "engine/ui/Label.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// Somebody's level, and how far it is to the next one.
class ExpGauge final : public QelComponent
{
public:
    void Initialize(const CalcCharaLv::LvData& start);
    Routine GaugeUp(int64_t upExp); // counts it up for a second, through as many levels as it takes

private:
    void Bind(SceneFields& fields) override;
    void WhenDestroyed() override;
    void SetLevel(int32_t level);
    void UpdateExp(int64_t addedExp);
    void StopExpGaugeSe();

    Handle<Label> _textLevel;
    Handle<SceneObject> _nullEffGaugeMax, _nullLevelMax; // shown once the gauge is full; beside the last level
    Handle<QelUIGauge> _gaugeExp, _gaugeExpDiff; // as it was; with what is being won
    CalcCharaLv::LvData _start;
    Ref<IAudioStatus> _expGaugeSe;
};

} // namespace App
