#pragma once
#include "base/Ref.hpp"
#include "base/Text.hpp"
#include "core/App.hpp"
#include "records/Forward.hpp"

namespace App
{

// What upgrades take, one after the other: coppers, then the four colours of scrap, also those that none is needed of.
List<Ref<ItemModel>> GetUpgradeCosts(const List<Ref<const MstWeaponUpgradeRecipeRecord>>& recipes);
bool CanPay(const List<Ref<ItemModel>>& costs);

} // namespace App
