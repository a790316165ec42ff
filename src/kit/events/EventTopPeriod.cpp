/*
 * Writes the period of an event into one label and keeps it current. Setup stores the setting and
 * draws at once; after that EachFrame adds up time and calls UpdateText when the interval has
 * passed. UpdateText also chooses the next interval, so the pace follows the time left.
 */
#include "kit/events/EventTopPeriod.hpp"

#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "engine/Clock.hpp"
#include "kit/marks/CommonRemainTime.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EventTopPeriod)

namespace
{

constexpr float UpdateIntervalFinalDay = 1, UpdateIntervalFarDay = 180; // seconds

} // namespace

std::string EventTopPeriod::GetDate(Time time)
{
    const Calendar at = Calendar::Of(Clock::ToLocal(time));
    return Format("{0:D2}/{1:D2} {2:D2}:{3:D2}", {at.Month, at.Day, at.Hour, at.Minute});
}

void EventTopPeriod::WhenCreated()
{
    // Setup can come before this call, and clearing the label now would wipe the text it has
    // written.
    if (_isSet)
        return; // it was hidden until now
    UIUtil::SetDisplay(_root, false);
    UIUtil::SetText(_textInfo, "");
}

void EventTopPeriod::Setup(Setting setting)
{
    _setting = std::move(setting);
    _isSet = true;
    UIUtil::SetDisplay(_root, true);
    UpdateText();
}

void EventTopPeriod::EachFrame()
{
    // The timer also runs before Setup, which does no harm because UpdateText sets it back to
    // zero.
    _updateTimer += Clock::DeltaTime();
    if (_isSet && _updateTimer >= _updateInterval)
        UpdateText();
}

void EventTopPeriod::UpdateText()
{
    using enum MstMessageTypeEnum;
    const Span left = _setting.EndTime - TimeUtil::ServerTime();
    // With 25 hours left the text is renewed every 180 seconds, with 23 hours left every second.
    // The pace changes only at an update: at 24 hours and 1 minute the next one comes 3 minutes
    // later, at 23:58. A Between text doesn't depend on the time left, so it keeps the slow pace
    // to the end.
    const bool isFar = _setting.Type == DispType::Between || left.Ticks >= TicksPerDay;
    _updateTimer = 0;
    _updateInterval = isFar ? UpdateIntervalFarDay : UpdateIntervalFinalDay;
    // An end that counts as infinite leaves the title without a countdown, but only for Remain;
    // the other two types print their times regardless.
    std::string text;
    if (_setting.Type == DispType::Between)
        text = Message::Get(Period) + ":" + GetDate(_setting.StartTime) + "～" + GetDate(_setting.EndTime);
    else if (_setting.Type == DispType::RemainReceiveReward)
        text = Message::Get(ReceiveRewardPeriod) + " " + Message::Get(Remaining) + CommonRemainTime::GetCount(left);
    else
        text = (_setting.TitleText.empty() ? Message::Get(EventPlayableInfo) : _setting.TitleText)
            + (DateTimeDef::IsInfinity(_setting.EndTime) ? "" : CommonRemainTime::GetCount(left));
    UIUtil::SetText(_textInfo, text);
}

} // namespace App
