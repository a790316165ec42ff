#pragma once
#include <cstdint>

namespace Shared::RescueDef
{

constexpr int64_t EntrysSecKey = 0x1D3A'64B7'90C5'2E8F; // the entry token is the sum of hit points times this
constexpr int32_t RescueQueueNum = 5;

} // namespace Shared::RescueDef
