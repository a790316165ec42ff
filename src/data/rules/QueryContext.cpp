/*
 * Answers for the moment and design data that the context holds: a fixed time goes before the
 * player's clock, and the period check follows it because it asks Now().
 */
#include "data/rules/QueryContext.hpp"

#include "data/rules/settings/TextRecords.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "records/master/text.hpp"

namespace Shared
{

Time QueryContext::Now() const { return FixedTime ? *FixedTime : Player->Now(); }

bool QueryContext::IsWithinPeriod(Time start, Time end) const { return DateTimeDef::IsWithinPeriod(Now(), start, end); }

std::string QueryContext::Message(MstMessageTypeEnum id, std::initializer_list<FormatArgument> arguments) const
{
    const std::string text = GetMessage(Master.Get<MstMessageRecord>(), id);
    // Without arguments the text is returned as it stands and doesn't pass through Format.
    return arguments.size() == 0 ? text : Format(text, arguments);
}

} // namespace Shared
