#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/Forward.hpp"

namespace Shared
{

enum class GachaConditionResult : int32_t
{
    Valid,
    InvalidWorldLayer,
    InvalidDestinyChoiceRoute
};

int32_t GetLotCount(MstGachaLotTypeEnum lotType);

namespace GachaUtil
{

// Whether the player has come far enough in the story, and chosen the route, that the draw asks for.
GachaConditionResult GetGachaConditionResult(const MasterdataAccessor& master, int64_t gachaId, const UserData* user);

} // namespace GachaUtil
} // namespace Shared
