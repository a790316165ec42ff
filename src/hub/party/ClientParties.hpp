#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// Parties as they fight, put together from the stored ones.
class ClientParties : public virtual HubBase
{
};

} // namespace App
