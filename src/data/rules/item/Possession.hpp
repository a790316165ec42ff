#pragma once
#include "records/Forward.hpp"

#include <cstdint>

namespace Shared
{

// How much of an item the player holds, whatever its kind. Gear counts by the piece, a coat or a character is 1; what
// is never held, such as experience, is 0.
int64_t GetPossession(const UserData* user, const ItemModel* item);
int64_t GetPossession(const UserData* user, MstItemTypeEnum itemType, int64_t itemId);

} // namespace Shared
