/*
 * Shows how much time is left in whole days, hours or minutes.
 */
#include "kit/marks/CommonRemainTime.hpp"

#include "core/Message.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CommonRemainTime)

void CommonRemainTime::SetTime(Time now, Time end)
{
    // At the very end it is still shown, with 0 minutes.
    UIUtil::SetDisplay(_root, now <= end);
    UIUtil::SetText(_textRemainTime, GetCount(end - now));
}

std::string CommonRemainTime::GetCount(Span left)
{
    using enum MstMessageTypeEnum;
    // Integer division drops the rest: 47 hours give 1 day, and 59 seconds give 0 minutes.
    if (left.Ticks >= TicksPerDay)
        return std::to_string(left.Ticks / TicksPerDay) + Message::Get(Days);
    if (left.Ticks >= TicksPerHour)
        return std::to_string(left.Ticks / TicksPerHour) + Message::Get(Hours);
    // Past the end the span is negative, which is held at 0.
    return std::to_string(std::max<int64_t>(left.Ticks / TicksPerMinute, 0)) + Message::Get(Minutes);
}

} // namespace App
