#pragma once
#include <cstdint>

namespace Shared::RescueDef
{

extern const int64_t EntrysSecKey; // a setting of the build
constexpr int32_t RescueQueueNum = 5;

// By which the server sees that the hit points that a party brings along are told by the game.
int64_t GetEntryToken(int64_t totalHp);

} // namespace Shared::RescueDef
