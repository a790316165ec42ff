/*
 * Shows the escape's time, an arrow for the battle speed and a mark for a clock that stands still.
 * The owner sets the time from outside; EachFrame compares it with that of the frame before, so
 * the mark goes by the time itself and not by _stopTime.
 */
#include "battle/hud/escape/DungeonEscapeClock.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "kit/events/EscapeClockText.hpp"
#include "ui/UIUtil.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(DungeonEscapeClock)

using BattleSpeed = BattleSettings::BattleSpeed;

void DungeonEscapeClock::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_clockRoot, _timeText, _timeStopCanvasGroup, _stopAnimation, _arrowAnimation));
}

void DungeonEscapeClock::SetUp(bool isDispTime)
{
    UIUtil::SetDisplay(_clockRoot, isDispTime);
    SetTime(0);
}

void DungeonEscapeClock::SetTime(float time)
{
    _dispTime = time;
    UIUtil::SetText(_timeText, GetEscapeClockText(std::llround(double(time) * 1000)));
}

void DungeonEscapeClock::WhenEnabled()
{
    // At full opacity the mark can play "Out" as soon as the time moves again.
    if (_dispTime > 0)
        _timeStopCanvasGroup->Opacity = 1; // it has stood still meanwhile
}

void DungeonEscapeClock::EachFrame()
{
    UpdateArrow();
    UpdateStopMark();
    // Has to come last, or UpdateStopMark would find the time unchanged in every frame.
    _preFrameTime = _dispTime;
}

void DungeonEscapeClock::UpdateArrow()
{
    const auto fight = NormalBattleSystem::Instance();
    // Outside a running fight the speed counts as X1, which hides the arrow.
    const BattleSpeed speed = fight && fight->IsGameState() ? fight->Settings.GetBattleSpeed() : BattleSpeed::X1;
    if (std::exchange(_currentBattleSpeed, speed) == speed)
        return;
    UIUtil::SetDisplay(_arrowAnimation, speed != BattleSpeed::X1);
    UIUtil::PlaySafe(_arrowAnimation, speed == BattleSpeed::X3 ? "3" : "Default");
}

// It comes only when it has quite gone, and goes only when it has quite come.
void DungeonEscapeClock::UpdateStopMark()
{
    constexpr int Still = 6; // frames
    const bool isRunning = _dispTime != _preFrameTime;
    // Five still frames are passed over and the sixth goes on, so a short hitch doesn't bring up
    // the mark.
    if (!isRunning && ++_sameCount < Still)
        return;
    _sameCount = 0;
    if (isRunning && _timeStopCanvasGroup->Opacity == 1)
        UIUtil::PlaySafe(_stopAnimation, "Out");
    else if (!isRunning && _timeStopCanvasGroup->Opacity == 0 && _dispTime > 0)
    {
        UIUtil::Restart(_stopAnimation, "Default");
        UIUtil::PlaySafeQueued(_stopAnimation, "Loop", ClipPlayer::QueueMode::CompleteOthers);
    }
}

} // namespace App
