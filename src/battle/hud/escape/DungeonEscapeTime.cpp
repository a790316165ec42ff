/*
 * Tells how long the player has until the line of an escape comes past. Each frame picks the step
 * due at the time set from outside, compares the player's way with its goal, and runs either
 * UpdateDanger or UpdateSafeArea. Three banners (stop, alert, danger) share Show and Hide, which
 * act only on a change and so can be called every frame. Hide merely starts "Out"; HideWhenOver
 * takes the banner away in a later frame, when that clip has ended.
 */
#include "battle/hud/escape/DungeonEscapeTime.hpp"

#include "audio/AudioManager.hpp"
#include "engine/Clock.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <limits>

namespace App
{

HOVRA_COMPONENT(DungeonEscapeTime)

void DungeonEscapeTime::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(
        _nullAlert, _nullSafeArea, _messageRoot, _dangerMessageRoot, _timeText, _alertTimeText, _timeMessageAnimation));
    fields.Bind(
        "_stopAnimation, _alertAnimation, _dangerAnimation", _stop.Animation, _alert.Animation, _danger.Animation);
}

void DungeonEscapeTime::WhenCreated()
{
    UIUtil::SetDisplay(_messageRoot, false);
    for (const Banner& banner : {_stop, _alert, _danger})
        UIUtil::SetDisplay(banner.Animation, false);
}

void DungeonEscapeTime::WhenDisabled()
{
    for (Banner* banner : {&_stop, &_alert, &_danger})
    {
        // With the flags cleared, the next Show starts its banner afresh instead of taking it for
        // shown.
        banner->IsShown = false;
        UIUtil::SetDisplay(banner->Animation, false);
    }
}

void DungeonEscapeTime::SetUp(Setting setting)
{
    _setting = std::move(setting);
    // It points into the step list of the former setting and mustn't outlive it.
    _currentEscapeLineData = nullptr;
    _requestConnectAnimation = false;
    _inDangerTime = 0;
    GetSceneObject()->SetActive(bool(_setting.EscapeSettingData));
}

bool DungeonEscapeTime::IsStop() const
{
    constexpr int Still = 5; // frames
    // Without a stop time it takes the sixth unchanged frame in a row.
    return _stopTime > 0 || _sameCount > Still;
}

bool DungeonEscapeTime::IsDangerArea() const
{
    return _currentEscapeLineData
        && _setting.EscapeSettingData->GetWay(_setting.GetPlayerPos()) < float(_currentEscapeLineData->GoalLine);
}

bool DungeonEscapeTime::IsEscapeLineMove() const
{
    // The start belongs to the move, the end doesn't: from 20 to 30, it moves at 20 and no longer
    // at 30.
    return float(_currentEscapeLineData->StartTime) <= _dispTime
        && _dispTime < float(_currentEscapeLineData->EndTime());
}

void DungeonEscapeTime::EachFrame()
{
    for (const Banner& banner : {_stop, _alert, _danger})
        HideWhenOver(banner);
    if (!_setting.EscapeSettingData)
        return;
    _sameCount = _dispTime == _preFrameTime ? _sameCount + 1 : 0;
    // Comes before the check of IsPlay, so the stop banner also works while the rest waits.
    IsStop() ? Show(_stop) : Hide(_stop);
    if (!_setting.IsPlay())
        return;
    const auto& steps = _setting.EscapeSettingData->LineDataList;
    // When no step is found the former one stays in force.
    if (const size_t step = _setting.EscapeSettingData->FindStep(_dispTime); step < steps.size())
        _currentEscapeLineData = &steps[step];
    _preFrameTime = _dispTime;
    if (!_currentEscapeLineData)
        return;
    const bool isDanger = IsDangerArea();
    UIUtil::SetDisplay(_messageRoot, true);
    UIUtil::SetDisplay(_nullAlert, isDanger);
    UIUtil::SetDisplay(_nullSafeArea, !isDanger);
    isDanger ? UpdateDanger() : UpdateSafeArea();
}

// ---- behind the goal

void DungeonEscapeTime::UpdateDanger()
{
    // Zero means that danger has just begun. Only SetUp and a requested connect animation bring it
    // back to zero, so going ahead and falling behind again doesn't replay the opening clip.
    if (_inDangerTime == 0)
        PlayTimeMessageAnimation("Default", "Loop");
    _inDangerTime += Clock::DeltaTime();
    if (IsEscapeLineMove())
    {
        // Has to come before Show: Hide stops all sound effects, and would cut off the loop that
        // Show has just begun.
        HideAlert();
        return Show(_danger, SeMap::BundleCue::Se_Escape_Danger_02);
    }
    HideDanger();
    if (!_setting.IsBattle)
        Show(_alert, SeMap::BundleCue::Se_Escape_Danger_01);
    // Fractions are dropped: with a start at 60 and the time at 47.3, it shows 12.
    SetAlertTime(int32_t(float(_currentEscapeLineData->StartTime) - _dispTime));
}

void DungeonEscapeTime::SetAlertTime(int32_t seconds)
{
    constexpr int32_t Last = 10;
    // Called every frame, but the tick sounds only when the whole second changes, from 10 down.
    if (std::exchange(_alertCount, seconds) != seconds && seconds <= Last)
        AudioManager::PlaySe(SeMap::BundleCue::Se_Escape_Count);
    UIUtil::SetText(_alertTimeText, std::to_string(seconds));
}

// ---- ahead of it

void DungeonEscapeTime::UpdateSafeArea()
{
    HideAlert();
    HideDanger();
    UIUtil::SetText(_timeText, std::to_string(GetSafeAreaTime()));
    if (!std::exchange(_requestConnectAnimation, false))
        return;
    // "Connect" leads over from the danger message; "Safe_Connect" is for a player who wasn't in
    // danger since the last one.
    PlayTimeMessageAnimation(_inDangerTime > 0 ? "Connect" : "Safe_Connect", "Loop_Safe");
    _inDangerTime = 0;
}

// Until the next step that comes past the player; 0 when none does.
int32_t DungeonEscapeTime::GetSafeAreaTime() const
{
    const float way = _setting.EscapeSettingData->GetWay(_setting.GetPlayerPos());
    int32_t goal = std::numeric_limits<int32_t>::max();
    float start = 0;
    // Looks for the nearest goal beyond the player, in whatever order the steps are listed. With
    // goals 10 and 20 starting at 30 and 60, a way of 15 and a time of 40, it takes goal 20 and
    // gives 60 - 40 = 20.
    for (const auto& step : _setting.EscapeSettingData->LineDataList)
        if (float(step.GoalLine) > way && step.GoalLine < goal)
        {
            goal = step.GoalLine;
            start = float(step.StartTime);
        }
    return int32_t(std::max(start - _dispTime, 0.0f));
}

void DungeonEscapeTime::PlayTimeMessageAnimation(const char* clip, const char* loop)
{
    UIUtil::Restart(_timeMessageAnimation, clip);
    UIUtil::PlaySafeQueued(_timeMessageAnimation, loop, ClipPlayer::QueueMode::CompleteOthers);
}

// ---- what is laid over it

void DungeonEscapeTime::SetDisplayMessage(bool isShown)
{
    UIUtil::SetDisplay(_messageRoot, isShown);
    // A stop banner that isn't due stays hidden even when the message comes back.
    UIUtil::SetDisplay(_stop.Animation, isShown && _stop.IsShown);
}

void DungeonEscapeTime::SetDisplayAlert(bool isShown) { UIUtil::SetDisplay(_dangerMessageRoot, isShown); }

void DungeonEscapeTime::StopLoopSe()
{
    if (_audioStatus)
        _audioStatus->Stop();
}

void DungeonEscapeTime::Show(Banner& banner)
{
    if (std::exchange(banner.IsShown, true))
        return;
    UIUtil::SetDisplay(banner.Animation, true);
    UIUtil::Restart(banner.Animation, "Default");
    UIUtil::PlaySafeQueued(banner.Animation, "Loop", ClipPlayer::QueueMode::CompleteOthers);
}

void DungeonEscapeTime::Show(Banner& banner, SeMap::BundleCue loopSe)
{
    // The other Show checks this too, but only after the sound; without this check the loop would
    // start again every frame.
    if (banner.IsShown)
        return;
    AudioManager::StopSeAll();
    _audioStatus = AudioManager::PlaySe(loopSe);
    Show(banner);
}

void DungeonEscapeTime::Hide(Banner& banner)
{
    if (!std::exchange(banner.IsShown, false))
        return;
    // The stop banner has no loop of its own, so it leaves the sounds of others alone.
    if (&banner != &_stop)
        AudioManager::StopSeAll();
    UIUtil::Restart(banner.Animation, "Out");
}

void DungeonEscapeTime::HideWhenOver(const Banner& banner)
{
    if (!banner.IsShown && banner.Animation && banner.Animation->IsFinished("Out"))
        UIUtil::SetDisplay(banner.Animation, false);
}

} // namespace App
