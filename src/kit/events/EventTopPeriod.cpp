#include "kit/events/EventTopPeriod.hpp"

#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "engine/Clock.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(EventTopPeriod)

namespace
{

constexpr float UpdateIntervalFinalDay = 1, UpdateIntervalFarDay = 180; // seconds

std::string GetCount(int64_t left) // in the largest unit that fits; never rounded up
{
    using enum MstMessageTypeEnum;
    if (left >= TicksPerDay)
        return std::to_string(left / TicksPerDay) + Message::Get(Days);
    if (left >= TicksPerHour)
        return std::to_string(left / TicksPerHour) + Message::Get(Hours);
    return std::to_string(std::max<int64_t>(left / TicksPerMinute, 0)) + Message::Get(Minutes);
}

} // namespace

std::string EventTopPeriod::GetDate(Time time)
{
    const Calendar at = Calendar::Of(Clock::ToLocal(time));
    return Format("{0:D2}/{1:D2} {2:D2}:{3:D2}", {at.Month, at.Day, at.Hour, at.Minute});
}

void EventTopPeriod::WhenCreated()
{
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
    _updateTimer += Clock::DeltaTime();
    if (_isSet && _updateTimer >= _updateInterval)
        UpdateText();
}

void EventTopPeriod::UpdateText()
{
    using enum MstMessageTypeEnum;
    const int64_t left = (_setting.EndTime - TimeUtil::ServerTime()).Ticks;
    const bool isFar = _setting.Type == DispType::Between || left >= TicksPerDay;
    _updateTimer = 0;
    _updateInterval = isFar ? UpdateIntervalFarDay : UpdateIntervalFinalDay;
    std::string text;
    if (_setting.Type == DispType::Between)
        text = Message::Get(Period) + ":" + GetDate(_setting.StartTime) + "～" + GetDate(_setting.EndTime);
    else if (_setting.Type == DispType::RemainReceiveReward)
        text = Message::Get(ReceiveRewardPeriod) + " " + Message::Get(Remaining) + GetCount(left);
    else
        text = (_setting.TitleText.empty() ? Message::Get(EventPlayableInfo) : _setting.TitleText)
            + (DateTimeDef::IsInfinity(_setting.EndTime) ? "" : " " + GetCount(left));
    UIUtil::SetText(_textInfo, text);
}

} // namespace App
