#pragma once
#include "core/RefreshManager.hpp"

namespace App
{

// Tells whatever is on sale that prices, periods or the player's purse have changed.
class ShopRefreshManager final : public RefreshManager<ShopRefreshManager>
{
};

} // namespace App
