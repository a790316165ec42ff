/*
 * Moves the gauge on from where the player last saw it, asks the server how the wave stands, and
 * plays the start and the end of a wave. PrepareGaugeUpEffect must run before
 * WaitForGaugeUpEffect, as it works out the _newDestroyApostleCount which the latter plays and
 * resets. CheckWaveInfo brings the model up to date and decides through _isRequestNotify whether
 * the state machine goes to Notify; otherwise the wave routines return to _waveCheckedState.
 * AppPrefs remembers which wave was announced and which count was last shown.
 */
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "dialogs/DialogManager.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"
#include "wall/fight/WallDefenseWaveInfo.hpp"
#include "wall/show/WallDefenseCutinCharaText.hpp"
#include "wall/show/WallDefenseCutinWaveEnd.hpp"
#include "wall/WallDefenseSequence.hpp"

#include <algorithm>

namespace App
{

namespace
{

int32_t GetDestroyCount() // of the greatest foes, by everybody together
{
    return int32_t(
        FieldOf(WallDefenseSystem::Instance()->GetInfo(), &WalldefenseInfo::ApostleDestroyCountAtCurrentWave));
}

} // namespace

// Compares by order and not by equality: with wave 3 stored for this event, waves 2 and 3 count as
// announced and wave 4 doesn't.
bool WallDefenseSequence::IsAnnounced()
{
    return AppPrefs::GetWdRecordId() == Model()->GetEventId() && AppPrefs::GetWdWaveId() >= Model()->WaveId();
}

// ---- the gauge moves on from where the player last saw it

void WallDefenseSequence::PrepareGaugeUpEffect()
{
    constexpr int64_t LongAgo = 30 * TicksPerMinute;
    // A count from another event or wave can't be subtracted from the present one, so both values
    // start afresh.
    if (AppPrefs::GetWdRecordId() != Model()->GetEventId() || AppPrefs::GetWdWaveId() != Model()->WaveId())
    {
        AppPrefs::SetWdLastDestroyCount(0);
        AppPrefs::SetWdLastEffectTime({});
    }
    const Time last = AppPrefs::GetWdLastEffectTime();
    _newDestroyApostleCount = 0;
    if (Model()->IsArrivedWave() && GetDestroyCount() > 0)
    {
        // With 7 destroyed now and 4 last seen, 3 are new. The lower bound of 0 covers a count
        // that has fallen.
        _newDestroyApostleCount = std::max(GetDestroyCount() - AppPrefs::GetWdLastDestroyCount(), 0);
        // Nothing new, but the last effect is 30 minutes or more ago: the gauge then moves by one
        // step so that the player sees it again.
        if (_newDestroyApostleCount == 0 && (TimeUtil::ServerTime() - last).Ticks >= LongAgo)
            _newDestroyApostleCount = 1;
    }
    if (_newDestroyApostleCount > 0)
        _wallDefenseWaveInfo->PrepareEffectDefault(last);
    else
        _wallDefenseWaveInfo->Refresh();
}

Routine WallDefenseSequence::WaitForGaugeUpEffect()
{
    // Cleared before the tap area appears, because a tap on it sets the flag again through
    // OnClickFrontTapArea.
    _isSkipWaveInfo = false;
    UIUtil::SetDisplay(_frontTapArea, true);
    if (_isWaveEnd)
    {
        co_yield _wallDefenseWaveInfo->PlayGaugeUpEffMax(_mvpStyleList);
        // ShowWin adds to this list. It is emptied once an effect has used it and stays as it is
        // when neither effect plays.
        _mvpStyleList.clear();
    }
    else if (_newDestroyApostleCount > 0)
    {
        co_yield _wallDefenseWaveInfo->PlayGaugeUpEffDefault(_newDestroyApostleCount, _mvpStyleList,
            AppPrefs::GetWdLastEffectTime(), {this, [this] { return _isSkipWaveInfo; }});
        // Stored after the effect, not before: if the routine is stopped midway, these kills still
        // count as new next time.
        AppPrefs::SetWdLastDestroyCount(GetDestroyCount());
        AppPrefs::SetWdLastEffectTime(TimeUtil::ServerTime());
        _newDestroyApostleCount = 0;
        _mvpStyleList.clear();
    }
    UIUtil::SetDisplay(_frontTapArea, false);
}

// ---- the server is asked how the wave stands

Routine WallDefenseSequence::CheckWaveIfAsked()
{
    if (!_isRequestWaveCheck)
        co_return;
    // Kept for UpdateWaveStart and UpdateWaveEnd, which return here when no further news is
    // waiting.
    _waveCheckedState = _stateMachine.Current();
    SetEnableTransition(false);
    co_yield CheckWaveInfo();
    SetEnableTransition(true);
    if (_isRequestNotify)
        _stateMachine.Next(State::Notify);
}

Routine WallDefenseSequence::CheckWaveInfo()
{
    // Cleared before the request goes out, so that a check asked for during the wait isn't lost.
    _isRequestWaveCheck = false;
    const auto news = co_await Hub<WallDefenses>()->SendWalldefenseGetInfo(Model()->GetEventId(), true);
    co_yield CheckInfo(news.ResCode);
    Model()->HelpNotifications = news.HelpNotifications;
    // Must come before the tests below, since IsAnnounced compares the model's wave id.
    Model()->SetWaveId(news.WaveNum);
    _wallDefenseWaveInfo->Refresh();

    using enum WalldefenseHelpNotificationType;
    const bool hasEnded = std::ranges::any_of(news.HelpNotifications,
        [](const auto& help) { return help->NotificationType == WaveEnd || help->NotificationType == WaveBadEnd; });
    // A wave has begun only if the field doesn't show one yet and the player hasn't been told of
    // it.
    const bool hasBegun = _fieldStatus != FieldStatus::Wave && Model()->IsArrivedWave() && !IsAnnounced();
    // An end is news only while the field isn't already back to Normal. Either case sends the
    // player to Notify.
    _isRequestNotify = hasBegun || (_fieldStatus != FieldStatus::Normal && hasEnded);
}

// ---- a wave comes, a wave goes

Routine WallDefenseSequence::UpdateWaveStart()
{
    // Stored before CheckWaveInfo runs below; otherwise that check would find the same wave
    // unannounced and ask for Notify again.
    AppPrefs::SetWdRecordId(Model()->GetEventId());
    AppPrefs::SetWdWaveId(Model()->WaveId());
    AudioManager::PlaySe(SeMap::BundleCue::Se_Info_01);
    co_yield DialogManager::OpenNotice(Message::Get(MstMessageTypeEnum::WdTitleEclipseWave),
        Message::Get(MstMessageTypeEnum::WdMsgEclipseWave, {WallDefenseSystem::GetWaveNumString(Model()->WaveId())}));
    co_yield CheckWaveInfo();
    // When more news has come in, Notify goes first and the field isn't loaded here.
    if (!_isRequestNotify)
        co_yield LoadField();
    _stateMachine.Next(_isRequestNotify ? State::Notify : _waveCheckedState);
}

Routine WallDefenseSequence::UpdateWaveEnd()
{
    co_yield LoadField();
    // Without a schedule record for the last wave the cut-ins are left out, but the check and the
    // change of state still follow.
    if (const auto wave = Model()->GetLastWaveScheduleRecord(true))
        co_yield PlayWaveEndCutIns(wave);
    co_yield CheckWaveInfo();
    _stateMachine.Next(_isRequestNotify ? State::Notify : _waveCheckedState);
}

Routine WallDefenseSequence::PlayWaveEndCutIns(Ref<const MstWdWaveScheduleRecord> wave)
{
    const auto victory = Instantiate<WallDefenseCutinWaveEnd>(Template::Find("wall/CutinWaveEnd"), _waveEndCutInRoot);
    victory->Initialize(WallDefenseSystem::GetWaveNumString(wave->SubId), _waveEndApostleCount);
    co_yield victory->Play();
    victory->GetSceneObject()->Destroy();
    // A default time means that no WaveEnd news has set one, so the captain has nothing to speak
    // about.
    if (_waveEndTime == Time())
        co_return;
    const auto captain =
        Instantiate<WallDefenseCutinCharaText>(Template::Find("wall/CutinCharaText"), _waveEndCutInRoot);
    captain->Initialize(wave, _waveEndTime);
    co_yield captain->WaitForFinish();
    captain->GetSceneObject()->Destroy();
}

} // namespace App
