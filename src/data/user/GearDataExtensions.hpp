#pragma once
#include "records/user/gear.hpp"

namespace Shared
{

constexpr int32_t MaxWeaponLimitBreakNum = 5;
constexpr int32_t MaxSpiritLimitBreakNum = 5;
constexpr int32_t MaxSpiritEvolutionNum = 2;

// A slot whose spirit isn't valid counts as empty.
inline bool IsValid(const SpiritData* spirit) { return spirit && spirit->SpiritId >= 1 && spirit->UniqueIdx > 0; }

} // namespace Shared
