/*
 * Gathers what a rescue brings, by kind of effect, and answers how strong a season challenge's
 * boss is in a given phase. The rate and level getters go through GetPhaseRecord and fall back to
 * neutral values when it has no row, so their callers need no null check.
 */
#include "hub/battle/BattleModeData.hpp"

#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "records/master/season_challenge.hpp"

#include <iterator>

namespace App
{

void BattleRescueData::AddRescueEffect(RescueEffectType type, std::string displayName, int64_t count)
{
    RescueEffectList.push_back({type, std::move(displayName), count});
}

List<BattleRescueData::RescueEffectData> BattleRescueData::GetRescueEffect(RescueEffectType type) const
{
    auto effects = List<RescueEffectData>::Empty();
    std::ranges::copy_if(
        RescueEffectList, std::back_inserter(effects), [type](const auto& effect) { return effect.Type == type; });
    return effects;
}

Ref<const MstSeasonChallengeBattlePhaseSettingRecord> BattleSeasonChallengeData::GetPhaseRecord(int64_t phaseId) const
{
    const auto phases =
        GetPhaseSettingRecords(Master().Get<MstSeasonChallengeBattlePhaseSettingRecord>(), PhaseSettingId);
    // A row also covers the gap below it: with rows for phases 1, 5 and 10, phase 3 takes row 5,
    // while phase 12 finds none and gets row 10 below. This needs the rows in ascending order of
    // PhaseId.
    const auto found = std::ranges::find_if(phases, [phaseId](const auto& phase) { return phase->PhaseId >= phaseId; });
    if (found != phases.end())
        return *found;
    return phases.empty() ? nullptr : phases.back();
}

int64_t BattleSeasonChallengeData::GetHpRate(int64_t phaseId) const
{
    const auto phase = GetPhaseRecord(phaseId);
    // 10,000 per ten thousand is a factor of one.
    return phase ? phase->MaxHpRate : 10'000;
}

int64_t BattleSeasonChallengeData::GetAtkRate(int64_t phaseId) const
{
    const auto phase = GetPhaseRecord(phaseId);
    return phase ? phase->AtkRate : 10'000;
}

int64_t BattleSeasonChallengeData::GetDefRate(int64_t phaseId) const
{
    const auto phase = GetPhaseRecord(phaseId);
    return phase ? phase->DefRate : 10'000;
}

int64_t BattleSeasonChallengeData::GetEffectLevel(int64_t phaseId) const
{
    const auto phase = GetPhaseRecord(phaseId);
    return phase ? phase->EffectLevel : 1;
}

} // namespace App
