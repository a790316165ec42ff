#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// What the player holds, and what it is called.
class Belongings : public virtual HubBase
{
};

} // namespace App
