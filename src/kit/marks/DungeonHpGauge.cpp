/*
 * Shows hit points as a number and a gauge, with colours and a danger clip chosen by the rate.
 * SetValue keeps the chosen clip, because PlayDanger skips an inactive object and runs again when
 * the component is enabled.
 */
#include "kit/marks/DungeonHpGauge.hpp"

#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonHpGauge)

void DungeonHpGauge::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_hpText, _gauge, _base, _colors));
    fields.BindOptional(NAMED(_hpInfo, _hpTitle, _dead, _textColors, _animDanger));
}

void DungeonHpGauge::SetValue(int64_t hp, float rate, float penaltyRate, bool isRecoverable)
{
    constexpr float End = 26; // of the bed, which is always there
    UIUtil::SetText(_hpText, std::to_string(std::max<int64_t>(hp, 0)));
    // The lower bound belongs to each band: exactly 0.5 is still "HP99", and exactly 0.25 is
    // "HP50".
    const char* colour = rate >= 1 ? "HP100"
        : rate >= 0.5f             ? "HP99"
        : rate >= 0.25f            ? "HP50"
        : rate > 0                 ? "HP25"
                                   : "HP0";
    UIUtil::SetColor(_gauge->FillImage, _colors->GetColor(colour));
    if (_textColors)
        for (Label* label : std::initializer_list<Label*>{_hpText, _hpTitle})
            UIUtil::SetColor(label, _textColors->GetColor(colour));
    _dangerClip = rate > 0 && rate < 0.25f ? "Loop02" : rate > 0 && rate < 0.5f ? "Loop01" : nullptr;
    PlayDanger();
    _isRecoverable = isRecoverable;
    // Measured once, before the first SetWidth; measuring later would take an already shortened
    // bed for the full one.
    if (_baseWidth == 0)
        _baseWidth = _base->GetRect()->GetRect().Width;
    // With a bed 226 wide and a penalty of 0.25, the width is 0.75 * 200 + 26 = 176. A full
    // penalty leaves 26.
    _base->GetRect()->SetWidth((1 - std::clamp(penaltyRate, 0.0f, 1.0f)) * (_baseWidth - End) + End);
    UIUtil::SetGaugeValue(_gauge, rate);
}

void DungeonHpGauge::PlayDanger()
{
    if (!_isDangerAnimEnable || !_animDanger || !GetSceneObject()->IsActiveInTree())
        return;
    // Without a clip, as at 0 or from a half up, the danger object is hidden.
    UIUtil::SetDisplay(_animDanger, _dangerClip != nullptr);
    if (_dangerClip)
        UIUtil::PlaySafe(_animDanger, _dangerClip);
}

void DungeonHpGauge::SetStatus(bool isAlive, bool isDispHpInfo, bool isDispHpText)
{
    UIUtil::SetDisplay(_hpInfo, isAlive && isDispHpInfo);
    UIUtil::SetDisplay(_dead, !isAlive);
    UIUtil::SetDisplay(_hpTitle, isDispHpText);
}

} // namespace App
