#include "hub/party/EventPartys.hpp"

#include "hub/event/SeasonChallenges.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/session/TemporaryData.hpp"

namespace App
{

using enum MstEventTypeEnum;

EventPartys::Numbers EventPartys::GetNumbers(MstEventTypeEnum eventType)
{
    switch (eventType)
    {
    case SeasonChallenge: return {int32_t(MstPartyNoEnum::SeasonChallnegeMonday), 7};
    case WallDefense: return {int32_t(MstPartyNoEnum::WdLeftteam), 3};
    default: return {int32_t(MstPartyNoEnum::Normal1), PartyStore::GetPartyMaxNum()};
    }
}

int32_t EventPartys::GetCurrentPartyNo(const PartyEditQuestInfo& quest)
{
    switch (quest.EventType)
    {
    case SeasonChallenge:
        return SeasonChallenges::GetCurrentSeasonChallengePartyNo(quest.SeasonChallengeBattleSetting
                ? quest.SeasonChallengeBattleSetting->DayOfWeekTypeId
                : MstDayOfWeekTypeEnum::MONDAY);
    case WallDefense: return PartyStore::GetCurrentWdPartyNo();
    default: return PartyStore::GetCurrentPartyNo();
    }
}

void EventPartys::SetCurrentPartyNo(const PartyEditQuestInfo& quest, int32_t partyNo)
{
    switch (quest.EventType)
    {
    case SeasonChallenge: Hub<TemporaryData>()->ClientTemporaryData.CurrentSeasonChallengePartyNo = partyNo; break;
    case WallDefense: PartyStore::SetCurrentWdPartyNo(partyNo); break;
    default: PartyStore::SetCurrentPartyNo(partyNo);
    }
}

} // namespace App
