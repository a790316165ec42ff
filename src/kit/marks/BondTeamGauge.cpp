#include "kit/marks/BondTeamGauge.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <array>

namespace App
{

HOVRA_COMPONENT(BondTeamGauge)

void BondTeamGauge::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_addPts, _iconLitState, _objMax, _gaugeFix, _anim));
    fields.BindOptional(NAMED(_button));
}

void BondTeamGauge::Setup(const BondTeamGaugeSetting& setting)
{
    UIUtil::SetButtonInteractable(_button, setting.ButtonEnable);
    UIUtil::RemoveAllListeners(_button);
    UIUtil::AddListener(_button, setting.OnClickCallback);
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

Routine BondTeamGauge::ShowInfoDialog()
{
    using enum MstMessageTypeEnum;
    const int64_t missing = std::max<int64_t>(0, _latestBorder - _latestPoint);
    return DialogManager::OpenNotice(Message::Get(TeamBondName),
        Message::Get(TeamBondInfoDetail) + "\n" + Message::Get(TeamBondNextStepRemain) + " " + std::to_string(missing));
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
