#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// Crews that wait on deep floors.
class RescueEvents : public virtual HubBase
{
};

} // namespace App
