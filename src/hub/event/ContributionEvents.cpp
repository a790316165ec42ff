#include "hub/event/ContributionEvents.hpp"

#include "data/rules/event/ContributionRanks.hpp"
#include "data/user/UserDataExtensions.hpp"

namespace App
{

int64_t ContributionEvents::GetNeedInitContribution(Time now) const
{
    QueryContext context;
    context.FixedTime = now;
    const auto event = GetCurrentContributionEventRecord(context);
    return event && !GetContributionData(&User(), event->Id) ? event->Id : 0;
}

} // namespace App
