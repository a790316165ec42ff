#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// What a story of any mode asks about the player.
class DramaSettings : public virtual HubBase
{
};

} // namespace App
