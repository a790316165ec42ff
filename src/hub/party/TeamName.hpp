#pragma once
#include "core/App.hpp"
#include "records/master/player.hpp"

#include <string>

namespace App
{

std::string GetTeamName(MstPartyNoEnum partyNo); // of the storm's teams; empty for any other party

} // namespace App
