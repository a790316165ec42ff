/*
 * Runs the client's side of a season challenge: it picks the party for a weekday, looks up the
 * player's scores and the season under way, and carries a fight from entry to result. Entry wipes
 * the quest totals, the battle is built from master records and the player's party, and the result
 * adds the battle's totals and reports them. The entry request and the battle take their party
 * number from the same lookup, so a choice held in the temporary data reaches both. Totals live in
 * the shared quest hub, hence entry has to come before the battle and its result.
 */
#include "hub/event/SeasonChallenges.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/event/EventPeriods.hpp"
#include "data/user/CompareRecords.hpp"
#include "hub/battle/BattleResultData.hpp"
#include "hub/event/EventBattle.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "hub/session/TemporaryData.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

namespace
{

using ResultType = ProtocolSeasonChallengeResultRequest::SeasonChallengeResultTypeEnum;

// Only a lost battle looks at the give-up flag; a break counts as survival just like a win, and
// running out of time is a defeat. An outcome without a case of its own is reported as given up.
ResultType ResultTypeOf(const BattleResultData& battle)
{
    switch (battle.BattleResultEnum)
    {
    case BattleConstants::BattleResultEnum::Win:
    case BattleConstants::BattleResultEnum::Break: return ResultType::Alive;
    case BattleConstants::BattleResultEnum::Lose: return battle.IsGiveUp ? ResultType::GiveUp : ResultType::Defeat;
    case BattleConstants::BattleResultEnum::TimeUp: return ResultType::Defeat;
    default: return ResultType::GiveUp;
    }
}

} // namespace

// Searches the table by its first half, the day; the reverse lookup below searches the same pairs
// by the second, so one table serves both directions.
int32_t SeasonChallenges::SeasonChallengePartyNo(MstDayOfWeekTypeEnum dayOfWeek)
{
    const auto found = std::ranges::find(
        SeasonChallengePartyNoDic, dayOfWeek, &std::pair<MstDayOfWeekTypeEnum, MstPartyNoEnum>::first);
    return found == SeasonChallengePartyNoDic.end() ? 0 : int32_t(found->second);
}

// The fallback can't be told from a real Monday, so a caller that must know whether the number
// belongs to a weekday has to check that itself.
MstDayOfWeekTypeEnum SeasonChallenges::SeasonChallengePartyDayOfWeek(int32_t partyNo)
{
    const auto found = std::ranges::find(
        SeasonChallengePartyNoDic, MstPartyNoEnum(partyNo), &std::pair<MstDayOfWeekTypeEnum, MstPartyNoEnum>::second);
    return found == SeasonChallengePartyNoDic.end() ? MstDayOfWeekTypeEnum::MONDAY : found->first;
}

int32_t SeasonChallenges::GetCurrentSeasonChallengePartyNo(MstDayOfWeekTypeEnum dayOfWeek)
{
    const int32_t chosen = Hub<TemporaryData>()->ClientTemporaryData.CurrentSeasonChallengePartyNo;
    // A choice below 1 counts as none. With 0 stored the day's own party is taken; with 5 stored
    // it is party 5 on every day.
    return chosen >= 1 ? chosen : SeasonChallengePartyNo(dayOfWeek);
}

// ---- scores

Ref<SeasonChallengeInfo> SeasonChallenges::GetSeasonChallengeInfo(int64_t eventId) const
{
    // The probe carries just the key that identifies the record; the score fields are left at
    // their defaults.
    return FindSame(User().SeasonChallengeInfos, SeasonChallengeInfo{.EventId = eventId});
}

List<Ref<SeasonChallengeWeekInfo>> SeasonChallenges::GetSeasonChallengeWeekInfoList(int64_t eventId) const
{
    const auto& held = User().SeasonChallengeWeekInfos;
    // An absent list gives a default list back, whereas a list that is there without a match gives
    // an empty one. Callers can so tell missing data from no scores.
    if (held.IsAbsent())
        return {};
    auto infos = List<Ref<SeasonChallengeWeekInfo>>::Empty();
    std::ranges::copy_if(
        held, std::back_inserter(infos), [eventId](const auto& info) { return info->EventId == eventId; });
    return infos;
}

Ref<SeasonChallengeWeekInfo> SeasonChallenges::GetSeasonChallengeWeekInfo(
    int64_t eventId, MstDayOfWeekTypeEnum dayOfWeek) const
{
    return FindSame(
        User().SeasonChallengeWeekInfos, SeasonChallengeWeekInfo{.EventId = eventId, .DayOfWeek = dayOfWeek});
}

// Differs from the playable lookup below in the period test alone, and both go by server time.
// Without a matching season the id is 0.
int64_t SeasonChallenges::GetCurrentSeasonChallengeEventId()
{
    const auto season = GetPeriodDisplayable(Master().Get<MstSeasonChallengeRecord>(), TimeUtil::ServerTime());
    return FieldOf(season, &MstSeasonChallengeRecord::Id);
}

int64_t SeasonChallenges::GetPlayableSeasonChallengeEventId()
{
    const auto season = GetPeriodPlayable(Master().Get<MstSeasonChallengeRecord>(), TimeUtil::ServerTime());
    return FieldOf(season, &MstSeasonChallengeRecord::Id);
}

// Compares three times: when the progress was last shown, the season's progress periods, and the
// given time. Without a playable season or any periods there is nothing to show.
bool SeasonChallenges::CheckDisplaySeasonChallengeProgress(Time nowTime)
{
    const auto season = GetPeriodPlayable(Master().Get<MstSeasonChallengeRecord>(), TimeUtil::ServerTime());
    const auto periods = season ? GetProgressPeriods(season) : std::vector<Time>();
    if (periods.empty())
        return false;
    const Time shown = AppPrefs::GetSeasonChallengeProgressDisplayTime();
    // The season is half open: a display at its very start belongs to it, one at its very end
    // doesn't. For a display outside it, reaching the first period is enough.
    if (shown < season->Start || season->End <= shown) // in another season, or never
        return periods.front() <= nowTime;
    // The binary search needs the periods in ascending order. With periods on days 7, 14 and 21
    // and a last display on day 8, it finds day 14, so the answer turns true from day 14 on. After
    // a display on day 21 no period is left and it stays false.
    const auto next = std::ranges::upper_bound(periods, shown);
    return next != periods.begin() && next != periods.end() && *next <= nowTime;
}

// ---- the fight

AnswerTo<ProtocolSeasonChallengeEntryRequest> SeasonChallenges::SendSeasonChallengeEntry(
    Time entryDateTime, int64_t eventId, MstDayOfWeekTypeEnum dayOfWeek)
{
    // Leftovers of an earlier quest are cleared before the request goes out, whatever the answer
    // will be; otherwise they would be counted into this challenge's result.
    Hub<PlayingQuest>()->ClearDungeonExploring();
    Hub<QuestTotals>()->InitQuestMissionCounter();
    Hub<QuestTotals>()->ClearQuestTotalizingData();
    ProtocolSeasonChallengeEntryRequest request;
    request.EventId = eventId;
    request.PartyNo = GetCurrentSeasonChallengePartyNo(dayOfWeek);
    request.EntryDateTime = entryDateTime;
    request.EntryDayOfWeek = dayOfWeek;
    return Ask(std::move(request));
}

AnswerTo<ProtocolSeasonChallengeResultRequest> SeasonChallenges::SendSeasonChallengeResult(
    BattleResultData battleResultData, int64_t damageValue)
{
    QuestTotals& totals = *Hub<QuestTotals>();
    // The battle's totals must go in before the mission counter is updated, and the counter must
    // be updated before the request copies it.
    totals.AddBattleTotalizingData(battleResultData.BattleTotalizingData);
    totals.UpdateQuestMissionCounter();
    ProtocolSeasonChallengeResultRequest request;
    request.Damage = damageValue;
    request.ResultType = ResultTypeOf(battleResultData);
    request.QuestMissionCounter = totals.QuestMissionCounter;
    // Starts as an empty list instead of an absent one, so a battle without a check log still
    // sends a list.
    request.BattleCheckLogs = List<Ref<BattleCheckLog>>::Empty();
    if (battleResultData.BattleCheckLog)
        request.BattleCheckLogs.push_back(battleResultData.BattleCheckLog);
    // Handed to the request as its store step, so the flag is set in the course of handling the
    // answer and not at the time of sending.
    const auto store = [](const auto&) { AppPrefs::SetUpdateWdRewardLog(true); };
    const auto answer = co_await Ask(std::move(request), {.Store = {Always, store}});
    // Cleared only after the wait, without looking at the answer. The hub is asked for anew here,
    // so no reference is used across the suspension.
    Hub<QuestTotals>()->ClearQuestTotalizingData();
    co_return answer;
}

// Builds the common event battle first and then lays the challenge's own settings over it. It
// returns null if either record is missing or the common part can't be built.
Ref<BattleBasicData> SeasonChallenges::CreateSeasonChallengeBasicData(
    const Ref<const MstSeasonChallengeRecord>& seasonChallengeRecord,
    const Ref<const MstSeasonChallengeBattleSettingRecord>& battleSettingRecord) const
{
    if (!seasonChallengeRecord || !battleSettingRecord)
        return nullptr;
    const MstSeasonChallengeBattleSettingRecord& day = *battleSettingRecord;
    const auto battle = CreateEventBattle({.QuestInfo = {.EventType = MstEventTypeEnum::SeasonChallenge,
                                               .SeasonChallengeRecord = seasonChallengeRecord,
                                               .SeasonChallengeBattleSetting = battleSettingRecord},
        .PartyData = Hub<ClientParties>()->GetClientPartyData(GetCurrentSeasonChallengePartyNo(day.DayOfWeekTypeId)),
        .BattleSettingId = day.BattleSettingId,
        .EnemySetId = day.EnemySetId,
        .FixedExp = day.BattleExp,
        .FixedGold = day.BattleGold});
    if (!battle)
        return nullptr;
    battle->WeaponPlaceBonusSetId = day.WeaponPlaceBonusSetId;
    battle->BossHpInfo = BattleBasicData::BossHpInfoType::TotalDamage;
    battle->UseExtraToMyCharacter = true;
    battle->TurnLimit = day.TurnLimit;
    // Takes the score and rank held before this fight, for the same event and weekday. On a first
    // try there is no record and the fields fall back to their defaults.
    const auto last = GetSeasonChallengeWeekInfo(seasonChallengeRecord->Id, day.DayOfWeekTypeId);
    battle->BattleSeasonChallengeData = {.EventId = seasonChallengeRecord->Id,
        .DayOfWeek = day.DayOfWeekTypeId,
        .PhaseSettingId = day.BattlePhaseSettingId,
        .ScorePre = FieldOf(last, &SeasonChallengeWeekInfo::LatestScore),
        .RankPre = FieldOf(last, &SeasonChallengeWeekInfo::RankType)};

    using Ability = MstSeasonChallengeStyleBonusAbilitySettingRecord;
    AddStyleBonusAbilities<Ability, MstSeasonChallengeStyleBonusSettingRecord>(*battle, day.StyleBonusSetting);
    // The limit break count must match exactly: a row for count 3 gives nothing to a spirit at 4,
    // so each count that earns a bonus needs a row. The null check comes first because a unit may
    // carry no spirit.
    AddBonusAbilities<Ability, MstSeasonChallengeSpiritBonusSettingRecord>(*battle, day.SpiritBonusSetting,
        [](const auto& row, const ClientPartyUnitData& unit)
        {
            return unit.BlessingSpirit && row.SpiritId == unit.BlessingSpirit->SpiritId
                && row.LimitBreakCnt == unit.BlessingSpirit->LimitBreakCnt;
        });
    // Accessories match by id alone, whatever their other state.
    AddBonusAbilities<Ability, MstSeasonChallengeAccessoryBonusSettingRecord>(*battle, day.AccessoryBonusSetting,
        [](const auto& row, const ClientPartyUnitData& unit)
        { return unit.Accessory && row.AccessoryId == unit.Accessory->AccessoryId; });
    return battle;
}

} // namespace App
