/*
 * Lets a player enter a season challenge fight for one weekday and later report its damage.
 * Entering spends stamina and leaves a run on the account. Reporting takes that run away again,
 * and season, party and weekday are read from it and not from the report. A damage above zero goes
 * to the scores, kept per weekday and summed for the season, and gold, experience, a daily reward,
 * tour points and mission counts follow. A report without a season challenge run on the account is
 * refused, so entering has to come first.
 */
#include "data/rules/common/ResCodes.hpp"
#include "data/rules/event/MstWalldefenseRecordExtensions.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "data/user/CompareRecords.hpp"
#include "records/master/item.hpp"
#include "records/master/season_challenge.hpp"
#include "records/protocol/event.hpp"
#include "records/user/item_model.hpp"
#include "records/user/ranking.hpp"
#include "server/game/Events.hpp"
#include "server/game/Missions.hpp"
#include "server/game/Rankings.hpp"
#include "server/game/Stamina.hpp"
#include "server/game/StoryTours.hpp"

#include <algorithm>

namespace Server
{

namespace
{

// Allowed both ways, before and after the server's clock. A fight asked for at 23:55 on Monday
// that arrives at 00:04 on Tuesday is still a Monday fight, while one that arrives at 00:06 is
// refused.
constexpr Span EntryDelay{10 * TicksPerMinute}; // midnight may pass between the wish and its arrival

void Enter(Command& command, const ProtocolSeasonChallengeEntryRequest& request,
    ProtocolSeasonChallengeEntryResponse& response)
{
    const Time now = command.Now(), asked = request.EntryDateTime.At(now.OffsetMinutes);
    const auto season = GetPlayedEvent<MstSeasonChallengeRecord>(command, request.EventId);
    if (!season)
        return command.Refuse("the season is over", ResCodeOver);
    // The weekday is checked against the time that the client names, not against the server's now,
    // or fights asked for just before midnight would fail. Stamina comes last in the chain on
    // purpose: it is the one test that changes something, so nothing is spent when an earlier one
    // fails.
    if (now + EntryDelay < asked || asked + EntryDelay < now
        || Calendar::Of(asked).Weekday != int(request.EntryDayOfWeek)
        || !IsSeasonChallengePartyNo(MstPartyNoEnum(request.PartyNo)) || !HasMembers(command, request.PartyNo)
        || !ChangeStamina(command, MstStaminaTypeEnum::SeasonChallenge, -season->UseStamina))
        return command.Refuse("no such fight today, nobody is in that party, or it costs too much");
    LeaveQuest(command);
    // All that Report needs later has to be put in here. The weekday is that of the entry, so a
    // fight that ends after midnight still scores for the day it began on.
    command.Account->Run = MakeRef<ServerRun>(ServerRun{.Breath = season->UseStamina,
        .EventType = MstEventTypeEnum::SeasonChallenge,
        .EventId = season->Id,
        .PartyNo = request.PartyNo,
        .DayOfWeek = request.EntryDayOfWeek});
    response.GetItemList = List<Ref<ItemModel>>::Empty();
}

// Only a better one counts: players see the latest score as the best that they have.
void PutScore(Command& command, const MstSeasonChallengeRecord& event, const ServerRun& fight, int64_t score)
{
    // Keeps the weekday's best score first and then rebuilds the season's total from the weekdays.
    // An equal score changes nothing, so the earlier time and party stay.
    const int64_t self = command.Account->UserId;
    const SeasonChallengeWeekInfo blank{.EventId = fight.EventId, .DayOfWeek = fight.DayOfWeek};
    const auto held = FindSame(command.User().SeasonChallengeWeekInfos, blank);
    if (held && score <= held->Score)
        return;
    // A new record that starts from the held one, so fields not set below keep their values. On
    // the weekday's first score it starts from the blank one, which has only the keys.
    const auto day = MakeRef<SeasonChallengeWeekInfo>(held ? *held : blank);
    day->Score = day->LatestScore = score;
    day->RankingUpdateDateTime = day->LatestScoreDateTime = command.Now();
    day->RankingPartysData = day->LatestRankingPartysData =
        MakeRef<RankingPartysData>(RankingPartyOf(command, {.PartyNo = fight.PartyNo}));
    // The score goes into the player's data before the place and class are asked for: neither call
    // is handed the score, only whose or which event and day it is.
    command.Change(&UserData::SeasonChallengeWeekInfos, day);
    day->Ranking = GetPlace(command, MstEventTypeEnum::SeasonChallenge, fight.EventId, int32_t(fight.DayOfWeek));
    day->RankType = GetClassOf(command, self, event, int32_t(fight.DayOfWeek));

    const SeasonChallengeInfo unknown{.EventId = fight.EventId, .RankingPermitted = true};
    const auto known = FindSame(command.User().SeasonChallengeInfos, unknown);
    const auto season = MakeRef<SeasonChallengeInfo>(known ? *known : unknown);
    // Summed afresh and not added to, since a better score replaces the day's old one. With 500 on
    // Monday and Tuesday raised from 300 to 450 the season has 950, not 1250. The new day counts
    // because it was stored above.
    season->Score = 0;
    for (const auto& one : command.User().SeasonChallengeWeekInfos)
        season->Score += one->EventId == fight.EventId ? one->Score : 0;
    command.Change(&UserData::SeasonChallengeInfos, season);
    season->Ranking = GetPlace(command, MstEventTypeEnum::SeasonChallenge, fight.EventId);
    season->RankType = GetClassOf(command, self, event);
    season->Point = GetSeasonPoints(command, event);
}

// Ends the fight under way and pays for it. Gold and experience don't depend on the damage, so a
// fight given up at 0 pays them too, but it leaves the scores alone.
void Report(Command& command, const ProtocolSeasonChallengeResultRequest& request,
    ProtocolSeasonChallengeResultResponse& response)
{
    // The season is looked up without asking whether it is still on, unlike in Enter, so a fight
    // begun in time can be reported after the end. The test of `day` below has to stand for a
    // missing run and a missing season as well, since both are dereferenced after it.
    const auto fight = command.Account->Run;
    const auto season = fight && fight->EventType == MstEventTypeEnum::SeasonChallenge
        ? command.Master().Get<MstSeasonChallengeRecord>().Get(fight->EventId)
        : nullptr;
    const auto day =
        GetBattleSettingRecord(season, command.Master(), fight ? fight->DayOfWeek : MstDayOfWeekTypeEnum());
    // The client is believed up to there: what a crew can do in a fight has no bound that is certain.
    if (!day || request.Damage < 0 || request.Damage > MostPoints)
        return command.Refuse("no such fight is under way");
    // From here on the same report finds no run and is refused, so nothing is paid twice. `fight`
    // still holds the run for the lines below. A refused report returns earlier and leaves the run
    // in place.
    command.Account->Run = nullptr;
    response.GetItemList = List<Ref<ItemModel>>::Empty();
    response.RankBorderList = GetRankBorders(command, *season, fight->DayOfWeek);
    if (request.Damage > 0) // also of whoever has given up
        PutScore(command, *season, *fight, request.Damage);
    Gifts gifts;
    const ItemModel gold = MakeGold(day->BattleGold, EnumTagType::SeasonChallengeBattleReward);
    GiveFound(command, &gold, gifts);
    const Battleground where{.PartyNo = fight->PartyNo, .EventType = fight->EventType, .EventId = fight->EventId};
    PayExp(command, where, day->BattleExp);
    // This fight's damage decides, not the best score of the day. With steps at 100, 500 and 1000,
    // a damage of 700 ends at 500 and gives that set only. The comparison with `reached` makes the
    // order of the rows unimportant, and below the first step `rewardSet` stays 0.
    int64_t reached = 0, rewardSet = 0; // the highest step alone
    for (const auto& step : command.Master().Get<MstSeasonChallengeDailyRewardRecord>().Each(season->DailyRewardId))
        if (reached <= step.Score && step.Score <= request.Damage)
        {
            reached = step.Score;
            rewardSet = step.RewardSetId;
        }
    GiveRewardSet<MstSeasonChallengeRewardSetRecord>(
        command, rewardSet, season->Id, EnumTagType::SeasonChallengeDailyReward, gifts);
    GiveTourPoints(command, where, request.Damage, gifts);
    CountMissions(command, request.QuestMissionCounter);
    CountMissions(command, MstMissionActionTypeEnum::SeasonChallengePlayCount, 1);
    CountMissions(command, MstMissionActionTypeEnum::SeasonChallengeScoreCount, request.Damage);
    response.GetItemList = gifts;
}

} // namespace

void AddSeasonChallengeCommands(GameServer& game) { game.ForPlayers(Enter, Report); }

} // namespace Server
