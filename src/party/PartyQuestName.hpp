#pragma once
#include "hub/party/PartyEditQuestInfo.hpp"

#include <string>

namespace App
{

std::string GetQuestName(const PartyEditQuestInfo* quest); // what a party is made up for; empty for nothing special

} // namespace App
