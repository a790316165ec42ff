#pragma once
#include "hub/party/PartyEditQuestInfo.hpp"

namespace App::EventPartys
{

// Which parties can go somewhere, and which one does. A season has one for each day, the wall has its teams; everywhere
// else it is one of the player's own.
struct Numbers
{
    int32_t First = 1, Count = 0;
};
Numbers GetNumbers(MstEventTypeEnum eventType);
int32_t GetCurrentPartyNo(const PartyEditQuestInfo& quest);
void SetCurrentPartyNo(const PartyEditQuestInfo& quest, int32_t partyNo);

} // namespace App::EventPartys
