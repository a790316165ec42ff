#pragma once
#include "kit/cells/MagicStoneAbilityItem.hpp"
#include "records/user/gear_names.hpp"

namespace App
{

// As many of the rows as the weapon has places for stones, with what is set there. Without a callback they can only be
// looked at.
void ShowStoneSlots(const std::vector<Handle<MagicStoneAbilityItem>>& rows, const WeaponData& weapon,
    const Callback<void(int32_t slotIndex)>& onClick);

} // namespace App
