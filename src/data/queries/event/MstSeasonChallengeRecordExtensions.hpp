// The season challenge: every day of the week has its own boss, and the damage done to it is the score.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/enemy_names.hpp"
#include "records/master/season_challenge_names.hpp"
#include "records/user/chara_names.hpp"
#include "records/user/gear_names.hpp"

#include <utility>
#include <vector>

namespace App
{

Ref<const MstSeasonChallengeRecord> GetOpenSeasonChallengeRecord(const QueryContext& context = {}); // to the very end
// When the progress is shown anew: each week after the start, at two o'clock.
std::vector<Time> GetProgressPeriods(const MstSeasonChallengeRecord* season);

List<Ref<const MstSeasonChallengeRankingRewardRecord>> GetSortedRankingRewardList(
    const MstSeasonChallengeRecord* season, const MasterdataAccessor& master);
List<Ref<const MstSeasonChallengeRankTypeRewardRecord>> GetSortedRankTypeRewardList(
    const MstSeasonChallengeRecord* season, const MasterdataAccessor& master);
List<Ref<const MstSeasonChallengeRewardSetRecord>> GetRewardSetList(
    const MstSeasonChallengeRecord* season, int64_t place, const MasterdataAccessor& master);
Ref<const MstSeasonChallengeRankTypeParamRecord> GetRecord(
    const MasterTable<MstSeasonChallengeRankTypeParamRecord>& table, MstSeasonChallengeRankTypeEnum rankType);

// ---- battles

// Today's, by the date in Japan.
Ref<const MstSeasonChallengeBattleSettingRecord> GetCurrentSeasonChallengeBattleRecord(
    const MstSeasonChallengeRecord* season, const QueryContext& context = {});
Ref<const MstSeasonChallengeBattleSettingRecord> GetSeasonChallengeBattleSettingRecord(
    const MasterTable<MstSeasonChallengeBattleSettingRecord>& table, int64_t setId, MstDayOfWeekTypeEnum dayOfWeek);
Ref<const MstEnemyRecord> GetSeasonChallengeBossRecord(
    const MstSeasonChallengeBattleSettingRecord* battle, const MasterdataAccessor& master);
// The boss's first weakness among the elements, and all among the kinds of blow; None for no weakness.
std::pair<MstAttributionEnum, List<MstAttributionEnum>> GetRecommendAttributions(
    const MstSeasonChallengeBattleSettingRecord* battle, const MasterdataAccessor& master);
List<Ref<const MstSeasonChallengeBattlePhaseSettingRecord>> GetPhaseSettingRecords(
    const MasterTable<MstSeasonChallengeBattlePhaseSettingRecord>& table, int64_t setId);

// ---- who is stronger today: a style, its spirit and its accessory, each of which may be none

bool IsSeasonChallengeBonus(const MstSeasonChallengeBattleSettingRecord* battle, const MasterdataAccessor& master,
    const PlayerStyleData* style, const SpiritData* spirit, const AccessoryData* accessory);
int64_t GetSeasonChallengeBonusValue(const MstSeasonChallengeBattleSettingRecord* battle,
    const MasterdataAccessor& master, const PlayerStyleData* style, const SpiritData* spirit,
    const AccessoryData* accessory); // per ten thousand

} // namespace App
