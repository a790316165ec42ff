#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// The wall, and the great foes before it.
class WallDefenses : public virtual HubBase
{
};

} // namespace App
