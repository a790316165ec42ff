// Magic stones that go into weapons and out of them. The server is told all slots of each weapon that changes.
#pragma once
#include "core/App.hpp"
#include "records/protocol/gear.hpp"
#include "records/user/gear.hpp"

namespace App
{

// How many copies of it are set in no weapon; below 1 for none.
int64_t GetFreeMagicStoneNum(int64_t magicStoneId);

// Whether that slot takes such a stone.
bool CheckEquipEnable(int64_t weaponId, int32_t slotIndex, int64_t magicStoneId);

// With one slot changed; 0 empties it. None for a slot that the weapon doesn't have.
Ref<MagicStoneSetting> CreateMagicStoneSetting(const WeaponData* weapon, int64_t slotIndex, int64_t magicStoneId);
// With the first slot emptied that holds the stone; none if no slot does.
Ref<MagicStoneSetting> CreateTakeOutSetting(const WeaponData* weapon, int64_t magicStoneId);

} // namespace App
