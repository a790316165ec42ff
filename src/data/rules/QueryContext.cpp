#include "data/rules/QueryContext.hpp"

#include "data/rules/settings/TextRecords.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "records/master/text.hpp"

namespace Shared
{

Time QueryContext::Now() const { return FixedTime ? *FixedTime : Player->Now(); }

bool QueryContext::IsWithinPeriod(Time start, Time end) const
{
    if (DateTimeDef::IsInfinity(start) && DateTimeDef::IsInfinity(end))
        return true;
    const Time now = Now();
    return start <= now && now < end;
}

std::string QueryContext::Message(MstMessageTypeEnum id, std::initializer_list<FormatArgument> arguments) const
{
    const std::string text = GetMessage(Master.Get<MstMessageRecord>(), id);
    return arguments.size() == 0 ? text : Format(text, arguments);
}

} // namespace Shared
