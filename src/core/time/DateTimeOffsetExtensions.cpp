/*
 * Finds a weekday's message by adding its number to the id of Sunday, so the seven ids must stay
 * in one unbroken row.
 */
#include "core/time/DateTimeOffsetExtensions.hpp"

#include "core/Message.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

std::string GetDayofweekString(Time time)
{
    return Message::Get(MstMessageTypeEnum(int(MstMessageTypeEnum::Sunday) + Calendar::Of(time).Weekday));
}

} // namespace App
