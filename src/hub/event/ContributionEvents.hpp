#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// The contribution event: points of all other events, ranks and their rewards.
class ContributionEvents : public virtual HubBase
{
public:
    int64_t GetNeedInitContribution(Time now) const; // the event that the player has not entered yet, or 0
};

} // namespace App
