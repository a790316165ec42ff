/*
 * Counts down the time limit of a fight that isn't an escape. The timer news starts it; until
 * then, and in escapes, _isShown stays false and EachFrame does nothing. Below 30 seconds it also
 * raises the alert, again in each frame.
 */
#include "battle/hud/event/BattleTimeInfo.hpp"

#include "base/Format.hpp"
#include "battle/BattleNews.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "ui/UIUtil.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(BattleTimeInfo)

void BattleTimeInfo::WhenCreated()
{
    UIUtil::SetDisplay(_clipPlayer, false);
    BattleNews::OnTimer.Add({this, &BattleTimeInfo::Initialize});
}

void BattleTimeInfo::Initialize()
{
    if (BattleWorld::Current()->Setting->IsEscapeBattle())
        return;
    _isShown = true;
    UIUtil::SetDisplay(_clipPlayer, true);
    UIUtil::Restart(_clipPlayer, "In");
    UIUtil::PlaySafeQueued(_clipPlayer, "Default", ClipPlayer::QueueMode::CompleteOthers);
}

void BattleTimeInfo::EachFrame()
{
    constexpr float Hardly = 30; // seconds
    if (!_isShown)
        return;
    const BattleClock& clock = BattleWorld::Current()->Clock;
    // Past the limit it stays at 0 instead of going negative.
    const float left = std::max(clock.TimeLimit - clock.PlayTime, 0.0f);
    UIUtil::SetText(_timeText, GetText(left));
    if (left < Hardly)
        BattleNews::OnAlert(true);
}

std::string BattleTimeInfo::GetText(float seconds)
{
    // Rounded to whole milliseconds first, so the parts agree: 75.5 seconds are 75500, which gives
    // 1'15"500. Minutes don't wrap into hours.
    const int64_t time = std::llround(seconds * 1000);
    return Format("{0}'{1:D2}\"{2:D3}", {time / 60'000, time / 1000 % 60, time % 1000});
}

} // namespace App
