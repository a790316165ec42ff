#pragma once
#include "data/rules/event/EventPeriods.hpp"
#include "records/user/party.hpp"
#include "server/game/Runs.hpp"

namespace Server
{

// Gives the player a record of every event that is played now, brings the crew up from one that is over, and buys what
// is left of it. Logins do so; without it nobody is let in.
void BeginEvents(Command& command);

// The item itself, unless it is what an event paid with that is over: then what that is bought for.
ItemModel WorthNow(const Command& command, const ItemModel& item);

// The event of this kind that is played now, if it is the one that is asked for.
template <class Event>
Ref<const Event> GetPlayedEvent(const Command& command, int64_t eventId)
{
    const auto event = GetPeriodPlayable(command.Master().Get<Event>(), command.Now());
    return event && event->Id == eventId ? event : nullptr;
}

// A result that claims more is refused: scores are added up.
constexpr int64_t MostPoints = int64_t(1) << 48;

bool HasMembers(const Command& command, int32_t partyNo); // and none of them is away
// As rankings show whoever fights there.
RankingPartysData RankingPartyOf(const Command& command, const Battleground& where, int32_t typeIndex = 0);

// Whoever goes to an event has given up what was under way, and pays nothing for it.
void LeaveQuest(Command& command);

// Whoever never came to an end, as the game was cut off, has paid nothing for it.
void ReturnPrice(Command& command);

// An event's rewards stand in sets of rows with a RewardId.
template <class Row>
void GiveRewardSet(Command& command, int64_t setId, int64_t eventId, EnumTagType tag, Gifts& gifts)
{
    if (setId > 0)
        for (const Row& row : command.Master().Get<Row>().Each(setId))
            GiveReward(command, row.RewardId, gifts, tag, eventId);
}

} // namespace Server
