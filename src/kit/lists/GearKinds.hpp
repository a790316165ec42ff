// The player's gear for a ListBox, as cards. What a screen wants otherwise it sets itself:
//   auto weapons = GetWeaponKind();
//   weapons.OnTapItem = {this, &Bench::OnTapWeapon};
//   weapons.Choice.SortKey = "WeaponCustomUpgradeSortType";
//   _list->Initialize(weapons);
#pragma once
#include "kit/lists/ListKind.hpp"
#include "records/Forward.hpp"

namespace App
{

ListKind<Ref<WeaponData>> GetWeaponKind();
ListKind<Ref<SpiritData>> GetSpiritKind();
ListKind<Ref<AccessoryData>> GetAccessoryKind();

} // namespace App
