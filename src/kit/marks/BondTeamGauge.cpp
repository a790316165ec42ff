#include "kit/marks/BondTeamGauge.hpp"

#include "audio/AudioManager.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <array>

namespace App
{

HOVRA_COMPONENT(BondTeamGauge)

void BondTeamGauge::Setup(const BondTeamGaugeSetting& setting)
{
    _latestPoint = setting.CurrentPts;
    _latestBorder = setting.NextPts;
    _beforeBorder = 0;
    for (const int64_t border : setting.BorderList)
        if (border < _latestBorder)
            _beforeBorder = std::max(_beforeBorder, border);
    UIUtil::SetGaugeValue(_gaugeFix, setting.CurrentGaugeRate);
    SetDisplayMaxPoint(setting.BorderOverIconNum >= setting.MaxIconNum);
    DisplayAddPoint(0);
    ShowPoints();
}

void BondTeamGauge::ShowPoints()
{
    UIUtil::SetText(_iconLitState,
        std::to_string(_latestPoint - _beforeBorder) + "/" + std::to_string(_latestBorder - _beforeBorder));
}

void BondTeamGauge::CountUp(int64_t addValue, float duration)
{
    _latestPoint += addValue;
    ShowPoints();
    const int64_t step = _latestBorder - _beforeBorder;
    _gaugeFix->Animate(step < 1 ? 0 : std::min(float(_latestPoint - _beforeBorder) / float(step), 1.0f), duration);
}

void BondTeamGauge::DisplayAddPoint(int64_t addValue)
{
    UIUtil::SetDisplay(_addPts, addValue >= 1);
    UIUtil::SetText(_addPts, "+" + std::to_string(addValue));
}

void BondTeamGauge::SetDisplayMaxPoint(bool onOff)
{
    UIUtil::SetDisplay(_objMax, onOff);
    UIUtil::SetDisplay(_addPts, !onOff);
}

Routine BondTeamGauge::WaitForPlayAnimIn() { return UIUtil::WaitForPlayAnimation(_anim, "Default"); }

Routine BondTeamGauge::WaitForPlayAnimUp(int64_t addPoint)
{
    using enum SeMap::BundleCue;
    constexpr std::array Sounds{Se_PartyBonds_Reflect_01, Se_PartyBonds_Reflect_02, Se_PartyBonds_Reflect_03};
    AudioManager::PlaySe(Sounds[size_t(GetBondEffect(addPoint))]);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Up");
}

void BondTeamGauge::PlayMax()
{
    UIUtil::SetDisplay(_iconLitState, false);
    UIUtil::Restart(_anim, "Max");
    AudioManager::PlaySe(SeMap::BundleCue::Se_Complete);
}

} // namespace App
