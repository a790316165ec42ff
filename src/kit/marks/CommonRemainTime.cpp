#include "kit/marks/CommonRemainTime.hpp"

#include "core/Message.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonRemainTime)

void CommonRemainTime::SetTime(Time now, Time end)
{
    UIUtil::SetDisplay(_root, now <= end);
    if (now > end)
        return;
    const int64_t left = (end - now).Ticks;
    const auto show = [&](int64_t unit, MstMessageTypeEnum name)
    { UIUtil::SetText(_textRemainTime, std::to_string(left / unit) + Message::Get(name)); };
    if (left >= TicksPerDay)
        show(TicksPerDay, MstMessageTypeEnum::Days);
    else if (left >= TicksPerHour)
        show(TicksPerHour, MstMessageTypeEnum::Hours);
    else
        show(TicksPerMinute, MstMessageTypeEnum::Minutes);
}

} // namespace App
