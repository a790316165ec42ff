/*
 * Shows the main stamina as numbers, gauge and colour. UpdateAp reads the values anew on each call
 * but touches the colours only when the stamina crosses its maximum, a state remembered in
 * _isOverflow.
 */
#include "menus/side/CommonMainApInfo.hpp"

#include "data/rules/player/StaminaOfPlayer.hpp"
#include "records/master/player.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonMainApInfo)

void CommonMainApInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_currentApText, _maxApText, _apGauge, _apChargeButton, _fillColor, _colorContainer));
    fields.BindOptional(NAMED(_apText, _comRankBonus));
}

void CommonMainApInfo::Initialize()
{
    UIUtil::AddListener(_apChargeButton, OnTapChargeButton);
    if (_comRankBonus)
        _comRankBonus->Initialize(CommonContributionRankBonus::BonusInfoType::ApFreeRecover);
    // Needed although the flag is already false: UpdateAp sets colours only on a change, so the
    // default ones would otherwise not be applied.
    SetOverflow(false);
    UpdateAp();
}

void CommonMainApInfo::UpdateAp()
{
    const int64_t current = GetCurrentStamina(MstStaminaTypeEnum::Main), most = GetMaxStamina(MstStaminaTypeEnum::Main);
    UIUtil::SetText(_currentApText, std::to_string(current));
    UIUtil::SetText(_maxApText, std::to_string(most));
    // A maximum of 0 gives an empty gauge instead of a division by zero. Above the maximum the
    // ratio exceeds 1: 120 of 100 gives 1.2.
    UIUtil::SetGaugeValue(_apGauge, most > 0 ? float(current) / float(most) : 0);
    if ((current > most) != _isOverflow)
        SetOverflow(current > most);
    // Works in one direction: the sign is hidden once no free recovery is left, and a hidden one
    // is not brought back here.
    if (_comRankBonus && _comRankBonus->GetSceneObject()->IsActive())
        UIUtil::SetDisplay(_comRankBonus, CanUseFreeRecover(1));
}

void CommonMainApInfo::SetOverflow(bool isOverflow)
{
    _isOverflow = isOverflow;
    const Colour colour = _colorContainer->GetColor(isOverflow ? "AP_GaugeText_Over" : "AP_GaugeText_Default");
    UIUtil::SetColor(_apText, colour);
    UIUtil::SetColor(_fillColor, colour);
    UIUtil::SetColor(_currentApText, _colorContainer->GetColor(isOverflow ? "AP_Num_Over" : "AP_Num_Default"));
}

} // namespace App
