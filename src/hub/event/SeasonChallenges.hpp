#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// One foe, another mood each day of the week.
class SeasonChallenges : public virtual HubBase
{
};

} // namespace App
