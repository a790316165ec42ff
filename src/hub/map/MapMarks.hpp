#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// What is new on the maps, until the player has seen it.
class MapMarks : public virtual HubBase
{
};

} // namespace App
