// How much of each kind a player may hold. Levels without a row have the limits of the highest one.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/common_names.hpp"

#include <utility>

namespace Shared::StockDef
{

constexpr int32_t GetDefaultPartyMaxNum() { return 6; }
constexpr int32_t GetPartyMaxNum() { return GetDefaultPartyMaxNum(); }
constexpr int32_t GetPresentMaxNum() { return 500; } // in the present box; older ones go first
int32_t GetWeaponMaxNum(const MasterdataAccessor& master, int32_t userLv);
int32_t GetSpiritMaxNum(const MasterdataAccessor& master, int32_t userLv);
int32_t GetAccessoryMaxNum(const MasterdataAccessor& master, int32_t userLv);
int32_t GetFriendMaxNum(const MasterdataAccessor& master, int32_t userLv);
int32_t GetSkipTicketUseMaxNum(const MasterdataAccessor& master);

// A full stock is not over its limit.
bool IsWeaponStockOver(const MasterdataAccessor& master, int32_t userLv, int32_t weaponCnt);
bool IsSpiritStockOver(const MasterdataAccessor& master, int32_t userLv, int32_t spiritCnt);
bool IsAccessoryStockOver(const MasterdataAccessor& master, int32_t userLv, int32_t accessoryCnt);

// Whether a quest may be entered, and the kinds that stand in its way.
std::pair<bool, List<MstItemTypeEnum>> IsEntrable(
    const MasterdataAccessor& master, int32_t userLv, int32_t weaponCnt, int32_t spiritCnt, int32_t accessoryCnt);

} // namespace Shared::StockDef
