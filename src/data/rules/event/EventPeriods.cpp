/*
 * Looks up the start and end of an event when only its type and id are known. The type picks the
 * master table and a shared template reads the period from it, so that callers needn't know the
 * record type.
 */
#include "data/rules/event/EventPeriods.hpp"

#include "records/master/common.hpp"
#include "records/master/escape.hpp"
#include "records/master/event.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/story_tour.hpp"
#include "records/master/wall_defense.hpp"

namespace Shared
{

namespace
{

// Works for any record with Start and End that is found by its id; a missing row becomes an empty
// optional.
template <class T>
std::optional<std::pair<Time, Time>> PeriodOf(const MasterdataAccessor& master, int64_t eventId)
{
    const auto event = master.Get<T>().Get(eventId);
    return event ? std::optional(std::pair(event->Start, event->End)) : std::nullopt;
}

} // namespace

std::optional<std::pair<Time, Time>> GetEventPeriod(
    const MasterdataAccessor& master, MstEventTypeEnum eventType, int64_t eventId)
{
    // An id alone isn't enough, since each type is looked up in its own table. Types not listed
    // here have no period.
    switch (eventType)
    {
    case MstEventTypeEnum::Rescue: return PeriodOf<MstRescueRecord>(master, eventId);
    case MstEventTypeEnum::Escape: return PeriodOf<MstEscapeRecord>(master, eventId);
    case MstEventTypeEnum::WallDefense: return PeriodOf<MstWdRecord>(master, eventId);
    case MstEventTypeEnum::CommonEvent: return PeriodOf<MstCommonEventRecord>(master, eventId);
    case MstEventTypeEnum::StoryTour: return PeriodOf<MstStoryTourRecord>(master, eventId);
    case MstEventTypeEnum::SeasonChallenge: return PeriodOf<MstSeasonChallengeRecord>(master, eventId);
    default: return std::nullopt;
    }
}

} // namespace Shared
