#pragma once

#include "records/master/common_names.hpp"
#include "records/user/item_model_names.hpp"
#include "records/user/user_data_names.hpp"

#include <cstdint>

namespace Shared
{

bool IsPiece(MstItemTypeEnum type); // gear: each has a record and takes room

// How much of an item the player holds, whatever its kind. Gear counts by the piece, a coat or a character is 1; what
// is never held, such as experience, is 0.
int64_t GetPossession(const UserData* user, const ItemModel* item);
int64_t GetPossession(const UserData* user, MstItemTypeEnum itemType, int64_t itemId);

} // namespace Shared
