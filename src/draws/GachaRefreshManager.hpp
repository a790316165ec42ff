/*
 * Gives the gacha screens their own instantiation of RefreshManager, adding nothing to it.
 */
#pragma once
#include "core/RefreshManager.hpp"

namespace App
{

class GachaRefreshManager final : public RefreshManager<GachaRefreshManager>
{
};

} // namespace App
