// What a character carries from battle to battle within a run.
#pragma once
#include "records/user/chara.hpp"

namespace Shared
{

int64_t GetAdjustMaxHp(const CharaStatusData* status, int64_t maxHp); // less the run's penalty, at least 1

int64_t GetExtraPoint(const CharaStatusData* status, MstBattleExtraPointTypeEnum type); // 0 without an entry
void SetExtraPoint(CharaStatusData& status, MstBattleExtraPointTypeEnum type, int64_t value);
void ClearExtraPoint(CharaStatusData& status);

} // namespace Shared
