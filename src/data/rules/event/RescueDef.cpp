/*
 * Derives an entry token from total hit points and a key set by the build.
 */
#include "data/rules/event/RescueDef.hpp"

namespace Shared::RescueDef
{

const int64_t EntrysSecKey = HOVRA_RESCUE_KEY;

// Multiplied as unsigned, because signed overflow would be undefined.
int64_t GetEntryToken(int64_t totalHp) { return int64_t(uint64_t(totalHp) * uint64_t(EntrysSecKey)); }

} // namespace Shared::RescueDef
