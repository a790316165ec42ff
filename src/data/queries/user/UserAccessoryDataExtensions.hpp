// Accessories and magic stones that the player has.
#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/item_names.hpp"
#include "records/master/magic_stone_names.hpp"
#include "records/user/gear_names.hpp"

#include <string>

namespace App
{

// Gives nullptr when there is no accessory, so test the result before reading it. A call that
// leaves `master` out fetches the shared accessor at that moment.
Ref<const MstAccessoryRecord> GetAccessoryRecord(
    const AccessoryData* accessory, const MasterdataAccessor& master = MasterdataAccessor::Instance());
std::string GetAccessoryName(
    const AccessoryData* accessory, const MasterdataAccessor& master = MasterdataAccessor::Instance());
int64_t GetAttack(const AccessoryData* accessory, const MasterdataAccessor& master = MasterdataAccessor::Instance());
int64_t GetDefense(const AccessoryData* accessory, const MasterdataAccessor& master = MasterdataAccessor::Instance());
// The pointer type chooses between this and the magic stone overload, each with its own limit, so
// a bare nullptr would be ambiguous here.
bool IsHighRarity(const AccessoryData* accessory, const MasterdataAccessor& master = MasterdataAccessor::Instance());

// Gives nullptr without a stone, like the accessory getter.
Ref<const MstMagicStoneRecord> GetMagicStoneRecord(
    const MagicStoneData* stone, const MasterdataAccessor& master = MasterdataAccessor::Instance());
std::string GetMagicStoneName(
    const MagicStoneData* stone, const MasterdataAccessor& master = MasterdataAccessor::Instance());
bool IsHighRarity(const MagicStoneData* stone, const MasterdataAccessor& master = MasterdataAccessor::Instance());

} // namespace App
