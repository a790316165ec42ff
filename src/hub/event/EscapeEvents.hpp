#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// Caves that are open for minutes.
class EscapeEvents : public virtual HubBase
{
};

} // namespace App
