/*
 * Animates won experience: GaugeUp tweens the added amount from zero over one second, and
 * UpdateExp draws each step. Every step is reckoned from the state that Initialize stored, not
 * from the step before, so Initialize has to come first.
 */
#include "battle/productions/ExpGauge.hpp"

#include "audio/AudioManager.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Tween.hpp"
#include "ui/UIUtil.hpp"

#include <utility>

namespace App
{

HOVRA_COMPONENT(ExpGauge)

namespace
{

// With nothing needed the gauge is empty and no division by zero happens; 30 of 120 gives 0.25.
float ShareOf(int64_t exp, int64_t needed) { return needed < 1 ? 0 : float(exp) / float(needed); }

} // namespace

void ExpGauge::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_textLevel, _nullEffGaugeMax, _nullLevelMax, _gaugeExp, _gaugeExpDiff));
}

void ExpGauge::WhenDestroyed() { StopExpGaugeSe(); }

void ExpGauge::Initialize(const CalcCharaLv::LvData& start)
{
    if (start.CharaId <= 0 || start.Lv <= 0)
        return;
    // Stored before SetLevel, which reads the highest level from it.
    _start = start;
    SetLevel(start.Lv);
    for (const auto& gauge : {_gaugeExp, _gaugeExpDiff})
        UIUtil::SetGaugeValue(gauge, ShareOf(start.DispExp, start.NextExp));
}

void ExpGauge::SetLevel(int32_t level)
{
    UIUtil::SetText(_textLevel, "Lv." + std::to_string(level));
    UIUtil::SetDisplay(_nullLevelMax, level >= _start.MaxLv);
}

Routine ExpGauge::GaugeUp(int64_t upExp)
{
    Tween::Go(int64_t(0), upExp, 1, {this, &ExpGauge::UpdateExp});
    _expGaugeSe = AudioManager::PlaySe(SeMap::BundleCue::Se_ExpGauge);
    co_yield Seconds{1};
    StopExpGaugeSe();
    co_yield Frame{};
}

void ExpGauge::UpdateExp(int64_t addedExp)
{
    // Still measured by the first level's need after a level is gained: 80 of 100 plus 50 hands
    // over 1.3.
    UIUtil::SetGaugeValue(_gaugeExpDiff, ShareOf(_start.DispExp + addedExp, _start.NextExp));
    if (_start.DispExp + addedExp < _start.NextExp)
        return;
    // The effect stays active once shown, so its sound plays once and not at each later step.
    if (_nullEffGaugeMax && !_nullEffGaugeMax->IsActive())
    {
        _nullEffGaugeMax->SetActive(true);
        AudioManager::PlaySe(SeMap::BundleCue::Se_GaugeLevelUp);
    }
    CalcCharaLv::LvData request = _start;
    request.RequestAddExp = addedExp;
    const auto reached = CalcCharaLv::CalcLv(Master(), {request});
    if (const auto* result = reached.GetResultLv(_start.CharaId))
        SetLevel(result->AfterLvData.Lv);
}

void ExpGauge::StopExpGaugeSe()
{
    // Emptying the handle first makes a second call, as on destruction, do nothing.
    if (const auto sound = std::exchange(_expGaugeSe, nullptr))
        sound->Stop();
}

} // namespace App
