#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// The present box and Lost Property.
class PresentsAndDraws : public virtual HubBase
{
};

} // namespace App
