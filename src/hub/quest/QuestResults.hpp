#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// The report of a quest that is over, and its records.
class QuestResults : public virtual HubBase
{
};

} // namespace App
