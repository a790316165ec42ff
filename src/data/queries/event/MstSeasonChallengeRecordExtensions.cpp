/*
 * Answers questions about the season challenge from the master tables, given a time and the
 * player's gear. A season leads to the day's battle through the weekday, the battle to its boss,
 * and the boss to the weaknesses worth aiming at. The battle also leads to separate bonus tables
 * for style, spirit and accessory, which are gathered into one list of abilities; both the
 * yes-or-no answer and the summed rate are drawn from that list. Reward lists follow from keys
 * held by the season. Nothing is kept between calls.
 */
#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"

#include "core/time/DateTimeOffsetExtensions.hpp"
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/enemy/MstEnemyRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/event/EventRanking.hpp"
#include "data/rules/event/MstWalldefenseRecordExtensions.hpp"
#include "data/rules/time/MstDayOfWeekRecordExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/enemy.hpp"
#include "records/master/season_challenge.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"

#include <algorithm>

namespace App
{

namespace
{

constexpr Span Week{7 * TicksPerDay};
constexpr int ProgressHour = 2;
// Ends the loop in GetProgressPeriods even when a season's End lies very far off; 301 weekly times
// span nearly six years.
constexpr size_t MostPeriods = 301;

// The abilities that the first of these bonuses brings for which the condition holds.
template <class Bonus, class F>
void AddAbilities(List<Ref<const MstAbilityRecord>>& abilities, const List<Ref<const Bonus>>& bonuses,
    const MasterdataAccessor& master, F&& isMeant)
{
    // At most one bonus row counts for each kind of gear: the first match wins and later ones are
    // ignored.
    const auto bonus = std::find_if(bonuses.begin(), bonuses.end(), isMeant);
    if (bonus == bonuses.end())
        return;
    // One bonus can bring several abilities. Rows with an id below 1 are skipped before the
    // lookup, and an id that leads to no ability is dropped, so this adds no null entries to the
    // list.
    for (const auto& row : GetBonusAbilitySettingId(*bonus, master))
        if (row->BonusAbilityId >= 1)
            if (auto ability = GetBonusAbilityId(row, master))
                abilities.push_back(std::move(ability));
}

List<Ref<const MstAbilityRecord>> BonusAbilities(const MstSeasonChallengeBattleSettingRecord* battle,
    const MasterdataAccessor& master, const PlayerStyleData* style, const SpiritData* spirit,
    const AccessoryData* accessory)
{
    List<Ref<const MstAbilityRecord>> abilities;
    // The null tests sit inside the conditions, so a missing style, spirit or accessory matches no
    // row and adds nothing.
    AddAbilities(abilities, GetStyleBonusSetting(battle, master), master,
        [&](const auto& bonus) { return style && bonus->StyleId == style->StyleId; });
    // The limit break count must be equal, not just reached: a row for count 2 does not serve a
    // spirit at 3.
    AddAbilities(abilities, GetSpiritBonusSetting(battle, master), master, [&](const auto& bonus)
        { return spirit && bonus->SpiritId == spirit->SpiritId && bonus->LimitBreakCnt == spirit->LimitBreakCnt; });
    AddAbilities(abilities, GetAccessoryBonusSetting(battle, master), master,
        [&](const auto& bonus) { return accessory && bonus->AccessoryId == accessory->AccessoryId; });
    return abilities;
}

} // namespace

Ref<const MstSeasonChallengeRecord> GetOpenSeasonChallengeRecord(const QueryContext& context)
{
    return context.Master.Get<MstSeasonChallengeRecord>().Find(
        [now = context.Now()](const auto& season) { return IsBetween(now, season.Start, season.End); });
}

std::vector<Time> GetProgressPeriods(const MstSeasonChallengeRecord* season)
{
    std::vector<Time> periods;
    if (!season)
        return periods;
    const int hour = Calendar::Of(season->Start).Hour;
    // Goes one week on from the start and then moves the hour to two o'clock of that day; the
    // minutes of the start stay. A start on the 1st at 05:00 gives the 8th at 05:00 less three
    // hours, so the 8th at 02:00, while a start at 00:00 gets two hours added.
    Time next = season->Start + Week + Span{(ProgressHour - hour) * TicksPerHour};
    // The body runs before the test, so a season shorter than a week still gets one time, even one
    // past its End. From the second time on, one that equals End is left out.
    do
    {
        periods.push_back(next);
        next = next + Week;
    } while (next < season->End && periods.size() < MostPeriods);
    return periods;
}

List<Ref<const MstSeasonChallengeRankingRewardRecord>> GetSortedRankingRewardList(
    const MstSeasonChallengeRecord* season, const MasterdataAccessor& master)
{
    return Sorted(master.Get<MstSeasonChallengeRankingRewardRecord>().GetSet(
                      FieldOf(season, &MstSeasonChallengeRecord::RankingRewardId)),
        &MstSeasonChallengeRankingRewardRecord::Order);
}

List<Ref<const MstSeasonChallengeRankTypeRewardRecord>> GetSortedRankTypeRewardList(
    const MstSeasonChallengeRecord* season, const MasterdataAccessor& master)
{
    return Sorted(master.Get<MstSeasonChallengeRankTypeRewardRecord>().GetSet(
                      FieldOf(season, &MstSeasonChallengeRecord::RankTypeRewardId)),
        &MstSeasonChallengeRankTypeRewardRecord::RankType);
}

// The ranking rewards are put in their Order before the place is looked up among them, and the row
// found names the reward set.
List<Ref<const MstSeasonChallengeRewardSetRecord>> GetRewardSetList(
    const MstSeasonChallengeRecord* season, int64_t place, const MasterdataAccessor& master)
{
    return GetRewardSetOfPlace(master.Get<MstSeasonChallengeRewardSetRecord>(),
        GetSortedRankingRewardList(season, master), &MstSeasonChallengeRankingRewardRecord::RewardSetId, place);
}

Ref<const MstSeasonChallengeRankTypeParamRecord> GetRecord(
    const MasterTable<MstSeasonChallengeRankTypeParamRecord>& table, MstSeasonChallengeRankTypeEnum rankType)
{
    return FindBy(table, &MstSeasonChallengeRankTypeParamRecord::RankType, rankType);
}

Ref<const MstSeasonChallengeBattleSettingRecord> GetCurrentSeasonChallengeBattleRecord(
    const MstSeasonChallengeRecord* season, const QueryContext& context)
{
    return season ? GetBattleSettingRecord(season, context, GetDayOfWeek(context.Now())) : nullptr;
}

// The battles of one set share an Id, so the weekday is the second half of the key.
Ref<const MstSeasonChallengeBattleSettingRecord> GetSeasonChallengeBattleSettingRecord(
    const MasterTable<MstSeasonChallengeBattleSettingRecord>& table, int64_t setId, MstDayOfWeekTypeEnum dayOfWeek)
{
    return table.Find([&](const auto& battle) { return battle.Id == setId && battle.DayOfWeekTypeId == dayOfWeek; });
}

Ref<const MstEnemyRecord> GetSeasonChallengeBossRecord(
    const MstSeasonChallengeBattleSettingRecord* battle, const MasterdataAccessor& master)
{
    // A null battle makes the condition false for every row, so no boss is found. The type test
    // keeps other enemies of the same set out.
    const auto boss = master.Get<MstEnemySetRecord>().Find([&](const auto& row)
        { return battle && row.Id == battle->EnemySetId && row.EnemyType == MstEnemyTypeEnum::Boss; });
    return GetEnemyId(boss, master);
}

std::pair<MstAttributionEnum, List<MstAttributionEnum>> GetRecommendAttributions(
    const MstSeasonChallengeBattleSettingRecord* battle, const MasterdataAccessor& master)
{
    std::pair<MstAttributionEnum, List<MstAttributionEnum>> recommended{};
    // These names refer into the pair, so writing to them fills the value that is returned.
    auto& [element, blows] = recommended;
    if (const auto boss = GetSeasonChallengeBossRecord(battle, master))
    {
        for (const MstAttributionEnum weakness : GetWeakAttributionEnums(boss, master))
        {
            // Kinds of blow are all collected, while an element is taken only as long as none is
            // set. Weaknesses in the order element A, blow B, element C give A and a list of just
            // B.
            if (IsPhysicsAttribution(weakness))
                blows.push_back(weakness);
            else if (element == MstAttributionEnum::None)
                element = weakness;
        }
    }
    // The list has at least one entry for the caller, also when there is no boss.
    if (blows.empty())
        blows.push_back(MstAttributionEnum::None);
    return recommended;
}

List<Ref<const MstSeasonChallengeBattlePhaseSettingRecord>> GetPhaseSettingRecords(
    const MasterTable<MstSeasonChallengeBattlePhaseSettingRecord>& table, int64_t setId)
{
    return Sorted(FindAllBy(table, &MstSeasonChallengeBattlePhaseSettingRecord::Id, setId),
        &MstSeasonChallengeBattlePhaseSettingRecord::PhaseId);
}

// One ability is enough, whatever its effect, so this can be true while
// GetSeasonChallengeBonusValue gives 0.
bool IsSeasonChallengeBonus(const MstSeasonChallengeBattleSettingRecord* battle, const MasterdataAccessor& master,
    const PlayerStyleData* style, const SpiritData* spirit, const AccessoryData* accessory)
{
    return !BonusAbilities(battle, master, style, spirit, accessory).empty();
}

int64_t GetSeasonChallengeBonusValue(const MstSeasonChallengeBattleSettingRecord* battle,
    const MasterdataAccessor& master, const PlayerStyleData* style, const SpiritData* spirit,
    const AccessoryData* accessory)
{
    // Rates are added, not multiplied: 1500 from the style and 500 from the accessory make 2000.
    // Elements with another effect are passed over.
    int64_t value = 0;
    for (const auto& ability : BonusAbilities(battle, master, style, spirit, accessory))
        for (const auto& element : GetAbilityElementList(ability, master))
            if (element && element->Effect == MstAbilityEffectEnum::DamageByCondition)
                value += element->RateValue;
    return value;
}

} // namespace App
