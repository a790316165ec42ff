#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// The styles that the player has, their looks, and the next star.
class Styles : public virtual HubBase
{
};

} // namespace App
