#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/season_challenge_names.hpp"
#include "records/master/wall_defense_names.hpp"

namespace Shared
{

// What the styles of a party add to its chain; a style named twice counts twice.
int64_t GetStyleBonusNum(const MstWdRecord* wd, const MasterdataAccessor& master, const List<int64_t>& styleIds);
// The sets of the storm's greatest foes, each once.
List<int64_t> GetApostleEnesetId(const MstWdRecord* wd, const MasterdataAccessor& master);

Ref<const MstSeasonChallengeBattleSettingRecord> GetBattleSettingRecord(
    const MstSeasonChallengeRecord* season, const MasterdataAccessor& master, MstDayOfWeekTypeEnum dayOfWeek);

} // namespace Shared
