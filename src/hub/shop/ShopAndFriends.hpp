#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// Exchanges, purchases and friends.
class ShopAndFriends : public virtual HubBase
{
};

} // namespace App
