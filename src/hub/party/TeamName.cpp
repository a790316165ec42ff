/*
 * Maps the party numbers of the left, centre and right team to their names from the message table;
 * other numbers give an empty string, not an error.
 */
#include "hub/party/TeamName.hpp"

#include "core/Message.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

std::string GetTeamName(MstPartyNoEnum partyNo)
{
    switch (partyNo)
    {
    case MstPartyNoEnum::WdLeftteam: return Message::Get(MstMessageTypeEnum::LeftTeam);
    case MstPartyNoEnum::WdCenterteam: return Message::Get(MstMessageTypeEnum::CenterTeam);
    case MstPartyNoEnum::WdRightteam: return Message::Get(MstMessageTypeEnum::RightTeam);
    default: return {};
    }
}

} // namespace App
