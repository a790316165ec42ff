#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// Weapons, accessories, spirits and stones: everything that the workshops do to them.
class Equipment : public virtual HubBase
{
};

} // namespace App
