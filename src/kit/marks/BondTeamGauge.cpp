/*
 * Fills a gauge from one border to the next and lights an icon when the step is full. Setup has to
 * run first: it works out the points, the border ahead and the border behind, which the label, the
 * rate and the info dialog all read. CountUp then adds points, rewrites the label and moves the
 * fill with a tween. In the ChangeDestiny mode Setup shows a text in place of the points and holds
 * one icon back, which WaitForIconAppeal lights later.
 */
#include "kit/marks/BondTeamGauge.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(BondTeamGauge)
HOVRA_COMPONENT(BondVarnelStepIcon)

void BondVarnelStepIcon::Initialize(bool onOff)
{
    UIUtil::SetDisplay(_objOff, !onOff);
    UIUtil::SetDisplay(_objOn, onOff);
}

void BondVarnelStepIcon::SetIconLit()
{
    // An icon that is already lit returns here, so its clips don't start over.
    if (!_objOff->IsActive())
        return;
    Initialize(true);
    UIUtil::PlaySafe(_effAnim, "OffToOn");
    // Queued, so that the loop follows "OffToOn" instead of cutting it off.
    UIUtil::PlaySafeQueued(_effAnim, "OnLoop", ClipPlayer::QueueMode::CompleteOthers);
}

Routine BondVarnelStepIcon::StartAppealAnim()
{
    Initialize(true);
    co_yield UIUtil::WaitForPlayAnimation(_effAnim, "OnToAppeal");
    UIUtil::PlaySafe(_effAnim, "AppealLoop");
}

// ---- the rope

void BondTeamGauge::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_addPts, _iconLitState, _objMax, _gaugeFix, _anim));
    fields.BindOptional(NAMED(_button, _deathWord, _objPointRoot, _objDeathWordRoot, _objTextPtMax, _objEmblemEff,
        _objGaugeNormalEff, _objGaugeMaxEff, _objBondEff, _stepIcons));
}

void BondTeamGauge::Setup(BondTeamGaugeSetting setting)
{
    _setting = std::move(setting);
    UIUtil::SetButtonInteractable(_button, _setting.ButtonEnable);
    UIUtil::RemoveAllListeners(_button);
    UIUtil::AddListener(_button, _setting.OnClickCallback);
    // The loop below and BorderList.back() in ShowDeathWord both need ascending order.
    std::ranges::sort(_setting.BorderList);
    _latestPoint = _setting.CurrentPts;
    _latestBorder = _setting.NextPts;
    _beforeBorder = 0;
    // Ends on the last border below the next one: with 10, 30 and 60 and NextPts 60 that is 30, so
    // 45 points read "15/30". With none below, it stays 0.
    for (const int64_t border : _setting.BorderList)
        if (border < _latestBorder)
            _beforeBorder = border;
    // A tween still running from CountUp would overwrite the fill amount set next.
    if (_growth)
        _growth->Kill();
    _gaugeFix->FillAmount = std::clamp(_setting.CurrentGaugeRate, 0.0f, 1.0f);
    // Also readies CountUp, which lights an icon only while this effect isn't displayed.
    UIUtil::SetDisplay(_objGaugeMaxEff, false);
    SetBondEffect(0);
    ShowPoints();
    const bool isChangeDestiny = _setting.Mode == BondTeamGaugeSetting::PlayMode::ChangeDestiny;
    UIUtil::SetDisplay(_objPointRoot, !isChangeDestiny);
    UIUtil::SetDisplay(_objDeathWordRoot, isChangeDestiny);
    if (isChangeDestiny)
        ShowDeathWord();
    else
        SetDisplayMaxPoint(_setting.BorderOverIconNum >= _setting.MaxIconNum);
    // SetDisplayMaxPoint(false) has just shown _addPts; this hides it again until there are points
    // to announce.
    DisplayAddPoint(0);
    // Comes after ShowDeathWord, which may lower the number of icons that start lit.
    SetupIcons();
}

void BondTeamGauge::ShowDeathWord()
{
    UIUtil::SetDisplay(_objMax, false);
    UIUtil::SetDisplay(
        _objTextPtMax, !_setting.BorderList.empty() && _setting.CurrentPts >= _setting.BorderList.back());
    UIUtil::SetText(_deathWord, Text(_setting.DeathWord));
    // With AppealIconIndex 2 and three borders passed, the count drops to 2: icons 0 and 1 start
    // lit, and icon 2 waits for its appeal.
    if (_setting.BorderOverIconNum == _setting.AppealIconIndex + 1)
        --_setting.BorderOverIconNum; // it lights up when it shows itself
}

void BondTeamGauge::SetupIcons()
{
    _currentIconIndex = 0;
    for (int32_t i = 0; i < int32_t(_stepIcons.size()); ++i)
    {
        UIUtil::SetDisplay(_stepIcons[size_t(i)], i < _setting.MaxIconNum);
        _stepIcons[size_t(i)]->Initialize(i < _setting.BorderOverIconNum);
    }
    // Icons below BorderOverIconNum are lit, so that number is also the index of the first dark
    // one.
    if (_setting.Mode != BondTeamGaugeSetting::PlayMode::ChangeDestiny
        && _setting.BorderOverIconNum < _setting.MaxIconNum)
        _currentIconIndex = _setting.BorderOverIconNum;
}

void BondTeamGauge::ShowPoints()
{
    UIUtil::SetText(_iconLitState,
        std::to_string(_latestPoint - _beforeBorder) + "/" + std::to_string(_latestBorder - _beforeBorder));
}

float BondTeamGauge::CalcGaugeRate(int64_t point) const
{
    // With borders 30 and 60, 45 points give 15 / 30 = 0.5. A step below 1 gives 0, which avoids
    // dividing by zero.
    const int64_t step = _latestBorder - _beforeBorder;
    return step < 1 ? 0 : float(point - _beforeBorder) / float(step);
}

void BondTeamGauge::CountUp(int64_t addValue, float duration)
{
    _latestPoint += addValue;
    ShowPoints();
    const float rate = CalcGaugeRate(_latestPoint);
    // The max effect doubles as the mark that this step is done: while it is displayed, further
    // points don't light the icon again.
    if (rate >= 1 && !UIUtil::IsDisplayHierarchy(_objGaugeMaxEff))
    {
        if (const auto icon = GetCurrentIcon(_currentIconIndex))
            icon->SetIconLit();
        UIUtil::SetDisplay(_objGaugeMaxEff, true);
    }
    if (rate < 1)
        UIUtil::Restart(_objGaugeNormalEff, "Default");
    if (_growth)
        _growth->Kill();
    // Starts from the amount shown now, so a call during a running tween carries on without a
    // jump. Points beyond the border stop at a full gauge.
    _growth = Tween::Go(_gaugeFix->FillAmount, std::min(rate, 1.0f), duration,
        {_gaugeFix, [image = _gaugeFix](float amount) { image->FillAmount = amount; }}, {.Way = Ease::Linear});
}

void BondTeamGauge::DisplayAddPoint(int64_t addValue)
{
    UIUtil::SetDisplay(_addPts, addValue >= 1);
    UIUtil::SetText(_addPts, "+" + std::to_string(addValue));
}

void BondTeamGauge::SetBondEffect(int64_t addPoint)
{
    // Shows at most one effect, by index: 1 point shows the first, 2 to 4 the second, 5 or more
    // the third. With 0 or less, all are hidden.
    for (size_t i = 0; i < _objBondEff.size(); ++i)
        UIUtil::SetDisplay(_objBondEff[i], addPoint > 0 && i == size_t(GetBondEffect(addPoint)));
}

void BondTeamGauge::SetDisplayMaxPoint(bool onOff)
{
    UIUtil::SetDisplay(_objMax, onOff);
    UIUtil::SetDisplay(_addPts, !onOff);
}

Handle<BondVarnelStepIcon> BondTeamGauge::GetCurrentIcon(int32_t index) const
{
    // Null for an index outside the list, which the callers test before using the icon.
    return index >= 0 && index < int32_t(_stepIcons.size()) ? _stepIcons[size_t(index)] : nullptr;
}

Routine BondTeamGauge::ShowInfoDialog()
{
    using enum MstMessageTypeEnum;
    // Once the border is passed, the dialog says 0 rather than a negative number.
    const int64_t missing = std::max<int64_t>(0, _latestBorder - _latestPoint);
    return DialogManager::OpenNotice(Message::Get(TeamBondName),
        Message::Get(TeamBondInfoDetail) + "\n" + Message::Get(TeamBondNextStepRemain) + " " + std::to_string(missing));
}

// ---- clips

Routine BondTeamGauge::WaitForPlayAnimIn() { return UIUtil::WaitForPlayAnimation(_anim, "Default"); }

Routine BondTeamGauge::WaitForPlayAnimUp(int64_t addPoint)
{
    using enum SeMap::BundleCue;
    // Indexed by BondEffect, so the order has to stay Small, Middle, Large. Unlike the effect, a
    // sound also plays for 0 points: the first one.
    constexpr std::array Sounds{Se_PartyBonds_Reflect_01, Se_PartyBonds_Reflect_02, Se_PartyBonds_Reflect_03};
    AudioManager::PlaySe(Sounds[size_t(GetBondEffect(addPoint))]);
    SetBondEffect(addPoint);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Up");
}

void BondTeamGauge::PlayMax()
{
    // While a clip plays and "Max" isn't finished, the call is dropped, so neither clip nor sound
    // is started twice.
    if (_anim->IsPlaying() && !_anim->IsFinished("Max"))
        return;
    SetDisplayMaxPoint(true);
    UIUtil::SetDisplay(_iconLitState, false);
    UIUtil::Restart(_anim, "Max");
    AudioManager::PlaySe(SeMap::BundleCue::Se_Complete);
}

void BondTeamGauge::PlayAnimChangeDestiny() { UIUtil::PlaySafe(_anim, "ChangeDestiny_In"); }

Routine BondTeamGauge::WaitForAnimChangeDestiny() { return UIUtil::WaitForNormalizedTime(_anim, "ChangeDestiny_In"); }

Routine BondTeamGauge::WaitForIconAppeal()
{
    // With no icon at that index the routine ends at once.
    if (const auto icon = GetCurrentIcon(_setting.AppealIconIndex))
        co_yield icon->StartAppealAnim();
}

void BondTeamGauge::SetDisplayEffect(bool onOff) { UIUtil::SetDisplay(_objEmblemEff, onOff); }

} // namespace App
