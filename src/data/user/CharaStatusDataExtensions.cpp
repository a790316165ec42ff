/*
 * Reads and changes a character's status within a run: the lowered maximum of HP and the extra
 * points by type.
 */
#include "data/user/CharaStatusDataExtensions.hpp"

namespace Shared
{

int64_t GetAdjustMaxHp(const CharaStatusData* status, int64_t maxHp)
{
    // The ratio is in ten-thousandths: 2500 takes 250 from 1000. The product is made in 128 bits,
    // as it could overflow 64.
    const auto left = maxHp - __int128(maxHp) * (status ? status->MaxHpPenaltyRatio : 0) / 10'000;
    return left <= 1 ? 1 : int64_t(left);
}

int64_t GetExtraPoint(const CharaStatusData* status, MstBattleExtraPointTypeEnum type)
{
    if (!status)
        return 0;
    const auto found = status->ExtraPoints.find(type);
    return found == status->ExtraPoints.end() ? 0 : found->second;
}

void SetExtraPoint(CharaStatusData& status, MstBattleExtraPointTypeEnum type, int64_t value)
{
    status.ExtraPoints[type] = value;
}

void ClearExtraPoint(CharaStatusData& status)
{
    // An absent map stays absent instead of becoming an empty one.
    if (!status.ExtraPoints.IsAbsent())
        status.ExtraPoints = decltype(status.ExtraPoints)::Empty();
}

} // namespace Shared
