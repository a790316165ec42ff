#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// What a quest's battle needs to know, and what victory will bring.
class QuestBattles : public virtual HubBase
{
};

} // namespace App
