#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// The report of a dungeon that is over.
class DungeonResults : public virtual HubBase
{
};

} // namespace App
