#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// Whether a quest can be played, and the way into it.
class QuestEntry : public virtual HubBase
{
};

} // namespace App
