#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// What a run has brought so far.
class DungeonRewards : public virtual HubBase
{
};

} // namespace App
