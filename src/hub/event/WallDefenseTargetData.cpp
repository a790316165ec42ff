#include "hub/event/WallDefenseTargetData.hpp"

#include "data/queries/enemy/MstEnemyRecordExtensions.hpp"
#include "data/queries/enemy/MstEnemySetRecordExtensions.hpp"

namespace App
{

List<MstAttributionEnum> WallDefenseTargetData::GetWeakAttributionEnums(const MasterdataAccessor& master) const
{
    const auto leader = GetLeaderEnemyRecord(master, GetEnesetId());
    return leader ? App::GetWeakAttributionEnums(leader, master) : List<MstAttributionEnum>::Empty();
}

} // namespace App
