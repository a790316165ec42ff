/*
 * Follows the season challenge from the entry through the reported fight to score, ranking and
 * progress display. Table cases send commands for one prepared player and compare the changes as
 * text, while the fixture tests look at the records, answers and preferences left behind. Fights
 * that are to count are reported after an entry has been sent. Server date, party and challenge
 * day belong together, so changing one of them means changing the others.
 */
#include "core/time/TimeUtil.hpp"
#include "data/rules/common/Find.hpp"
#include "hub/battle/BattleResultData.hpp"
#include "records/master/season_challenge.hpp"
#include "records/user/ranking.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

constexpr auto Wednesday = MstDayOfWeekTypeEnum::WEDNESDAY;

// 13 January 2027 is a Wednesday, day 3 in the JSON, and 2003 is that day's party. Cases keeps
// c_str() pointers into this string, which works because it is const and defined before the table
// in the same file.
const std::string AtTheWhale = ServerAt(MakeTime(2027, 1, 13, 12, 0, 0, 540),
    R"("PartyCharas": [{"PartyNo": 2003, "PositionIdx": 0, "CharaId": 11010, "StyleId": 1101000, "WeaponUniqueIdx": 1}])");

Routine Enter(DataManager& hub) { return hub.SendSeasonChallengeEntry(TimeUtil::ServerTime(), 3001, Wednesday); }

// Giving up follows from the result: Lose sets IsGiveUp, Win and TimeUp leave it false. The battle
// is moved into the command, so each call builds its own.
Routine Report(DataManager& hub, BattleConstants::BattleResultEnum result, int64_t damage)
{
    BattleResultData battle;
    battle.BattleResultEnum = result;
    battle.IsGiveUp = result == BattleConstants::BattleResultEnum::Lose;
    return hub.SendSeasonChallengeResult(std::move(battle), damage);
}

// Both Result rows enter first, through their last field. With 60000 damage the lost fight scores
// 60000 and brings 450 of item 40 (500 > 950) and 20 event points. With 0 damage it brings 150 and
// 5, and no score or ranking changes, yet level, experience and play count rise just the same.
const std::vector<CommandCase> Cases = {
    {"api/seasonChallenge/Entry", "Wednesday's party sings on Wednesday", AtTheWhale.c_str(), Enter, "",
        [](DataManager& hub)
        { return hub.SendSeasonChallengeEntry(TimeUtil::ServerTime(), 3001, MstDayOfWeekTypeEnum::MONDAY); }},
    {"api/seasonChallenge/Result", "the damage is the score, also of a fight that was given up", AtTheWhale.c_str(),
        [](DataManager& hub) { return Report(hub, BattleConstants::BattleResultEnum::Lose, 60000); },
        R"(Charas 11010 Lv 1 > 2, Charas 11010 DispExp 0 > 20, BasicItems 40 ItemCount 500 > 950, BasicItems 70 ItemCount 0 > 3, Missions SumLevel 1 Count 3 > 4, Missions SeasonChallengeScoreCount 1 Count 0 > 60000, Missions SeasonChallengeScoreCount 1 State 0 > 1, Missions SeasonChallengePlayCount 1 Count 0 > 1, EventItems 20 2001 ItemCount 0 > 20, StoryTourInfos 2001 TotalEventPoint 0 > 20, SeasonChallengeInfos 3001 Point 0 > 1400, SeasonChallengeInfos 3001 Score 0 > 60000, SeasonChallengeInfos 3001 Ranking 0 > 97, SeasonChallengeWeekInfos 3001 3 LatestScore 0 > 60000, SeasonChallengeWeekInfos 3001 3 LatestRankingPartysData null > {"RankingPartyDataList":[{"RankingPartyUnitDataList":[{"StyleId":1101000,"RarityId":3,"Position":0}],"PartyTypeIndex":0}]}, SeasonChallengeWeekInfos 3001 3 Score 0 > 60000, SeasonChallengeWeekInfos 3001 3 Ranking 0 > 16, SeasonChallengeWeekInfos 3001 3 RankingPartysData null > {"RankingPartyDataList":[{"RankingPartyUnitDataList":[{"StyleId":1101000,"RarityId":3,"Position":0}],"PartyTypeIndex":0}]})",
        [](DataManager& hub) { return Report(hub, BattleConstants::BattleResultEnum::Win, 60000); }, Enter},
    {"api/seasonChallenge/Result", "whoever leaves before the first blow has learned, and has no score",
        AtTheWhale.c_str(), [](DataManager& hub) { return Report(hub, BattleConstants::BattleResultEnum::Lose, 0); },
        "Charas 11010 Lv 1 > 2, Charas 11010 DispExp 0 > 20, BasicItems 40 ItemCount 500 > 650, Missions SumLevel 1 "
        "Count 3 > 4, Missions SeasonChallengePlayCount 1 Count 0 > 1, EventItems 20 2001 ItemCount 0 > 5, "
        "StoryTourInfos 2001 TotalEventPoint 0 > 5",
        {}, Enter},
};

class SeasonTest : public CommandTest
{
protected:
    void SetUp() override
    {
        CommandTest::SetUp();
        Begin(AtTheWhale);
    }
};

} // namespace

COMMAND_CASES(SeasonChallenge, Cases)

TEST_F(SeasonTest, EachDayHasItsPartyUnlessOneWasChosen)
{
    using enum MstDayOfWeekTypeEnum;
    EXPECT_EQ(_hub->GetCurrentSeasonChallengePartyNo(SUNDAY), 2007);
    EXPECT_EQ(_hub->GetCurrentSeasonChallengePartyNo(MONDAY), 2001);
    // A chosen party wins over the day, so even Sunday now gives 2003. The way back from number to
    // day, checked below, takes no notice of the choice.
    _hub->ClientTemporaryData.CurrentSeasonChallengePartyNo = 2003;
    EXPECT_EQ(_hub->GetCurrentSeasonChallengePartyNo(SUNDAY), 2003);
    EXPECT_EQ(SeasonChallenges::SeasonChallengePartyDayOfWeek(2007), SUNDAY);
    EXPECT_EQ(SeasonChallenges::SeasonChallengePartyDayOfWeek(1), MONDAY);
}

TEST_F(SeasonTest, NoScoreIsBeyondAllNumbers)
{
    Finish(Enter(*_hub));
    // No new entry is sent between the two reports, so a refused one must not spoil the next.
    for (const auto& [damage, code] :
        {std::pair(std::numeric_limits<int64_t>::max(), Server::ResCodeRefused), {60'000, 1}})
    {
        EXPECT_EQ(Fetch(_hub->SendSeasonChallengeResult({}, damage))->ResCode, code) << damage;
    }
}

TEST_F(SeasonTest, EachSeasonBeginsWithNothing)
{
    // The old score has the same weekday but belongs to event 3000, and it is higher than the new
    // one. If it leaked into 3001, the season would not show 60,000.
    Begin(ServerAt(MakeTime(2027, 1, 13, 12, 0, 0, 540),
        R"("PartyCharas": [{"PartyNo": 2003, "PositionIdx": 0, "CharaId": 11010, "StyleId": 1101000}],
        "SeasonChallengeWeekInfos": [{"EventId": 3000, "DayOfWeek": 3, "Score": 90000}])"));
    Finish(Enter(*_hub));
    Finish(Report(*_hub, BattleConstants::BattleResultEnum::TimeUp, 60'000));
    const auto season =
        FindFirst(_hub->User().SeasonChallengeInfos, [](const auto& info) { return info.EventId == 3001; });
    ASSERT_TRUE(season);
    EXPECT_EQ(season->Score, 60'000);
}

TEST_F(SeasonTest, AFightTellsWhatTheNextPlacesTake)
{
    Finish(Enter(*_hub));
    // Even a fight without damage is answered with the borders. Those with an Order of 0 or below
    // are left out of the comparison.
    const auto answer = Fetch(_hub->SendSeasonChallengeResult({}, 0));
    EXPECT_TRUE(AppPrefs::GetUpdateWdRewardLog());
    std::vector<std::pair<int64_t, int64_t>> places;
    for (const auto& border : answer->RankBorderList)
        if (border->Order > 0)
            places.emplace_back(border->Order, border->BorderScore);
    EXPECT_EQ(places, (std::vector<std::pair<int64_t, int64_t>>{{1, 220'000}, {3, 110'000}, {10, 80'384}}));
}

TEST_F(SeasonTest, ABadDayLeavesTheBestScoreAlone)
{
    // LatestScore keeps the best score: 40,000 and 50,000 come later and do not replace 60,000.
    for (const int64_t damage : {60'000, 40'000, 50'000})
    {
        Finish(Enter(*_hub));
        Finish(Report(*_hub, BattleConstants::BattleResultEnum::TimeUp, damage));
        EXPECT_EQ(_hub->GetSeasonChallengeWeekInfo(3001, Wednesday)->LatestScore, 60'000) << damage;
    }
}

TEST_F(SeasonTest, BehindTheFirstHundredPlayersHaveAClass)
{
    // Players 101 to 250 score 1,000 to 150,000. The damages below end in 500, so there are no
    // ties, and the place is the number of better players plus one: 10,500 is beaten by 140
    // (11,000 to 150,000) and comes 141st, 45,500 by 105, 55,500 by 95. The last is within the
    // hundred and has no class.
    constexpr int64_t others = 150; // with 1,000, 2,000 and so on
    std::string neighbours;
    for (int64_t i = 1; i <= others; ++i)
        neighbours += std::string(i > 1 ? "," : "[") + R"({"UserId": )" + std::to_string(i + 100)
            + R"(, "Party": [1101000], "ChallengeScore": )" + std::to_string(i * 1000) + "}";
    EXPECT_TRUE(WriteFileSafely(_content + "/neighbours.json", neighbours + "]"));
    EXPECT_TRUE(WriteFileSafely(_content + "/families.json", "[]"));
    {
        const std::lock_guard guard(_lock);
        // Cleared first, because in a single assignment StartGame would run while _game still held
        // the former game. The inner braces release _lock before Begin.
        _game = nullptr;
        _game = StartGame();
    }
    Begin(AtTheWhale);
    const auto day = [this] { return _hub->GetSeasonChallengeWeekInfo(3001, Wednesday); };
    using enum MstSeasonChallengeRankTypeEnum;
    // The damages have to rise, since a lower one would not replace the best score and the place
    // would stay.
    for (const auto& [damage, place, rank] :
        {std::tuple{10'500, 141, DRank}, {45'500, 106, D1Rank}, {55'500, 96, None}})
    {
        Finish(Enter(*_hub));
        Finish(Report(*_hub, BattleConstants::BattleResultEnum::TimeUp, damage));
        EXPECT_EQ(day()->Ranking, place);
        EXPECT_EQ(day()->RankType, rank);
    }
}

TEST_F(SeasonTest, ProgressIsShownOnceAWeek)
{
    const Time start = MakeTime(2026, 12, 7, 0, 0, 0, 540), first = MakeTime(2026, 12, 14, 2, 0, 0, 540);
    // Stores the last showing before it asks, so the checks below do not depend on each other.
    const auto isDue = [](Time shown, Time now)
    {
        AppPrefs::SetSeasonChallengeProgressDisplayTime(shown);
        return SeasonChallenges::CheckDisplaySeasonChallengeProgress(now);
    };
    // One tick is the smallest step, which pins the exact edges: due from 14 December 02:00, and
    // again from 21 December 02:00.
    const Span week{7 * TicksPerDay}, moment{1};
    EXPECT_FALSE(isDue({}, first - moment));
    EXPECT_TRUE(isDue({}, first));
    EXPECT_FALSE(isDue(first, first + week - moment));
    EXPECT_TRUE(isDue(first, first + week));
    // Seven days and two hours lie between the two times, so a week since the last showing is not
    // enough by itself.
    EXPECT_FALSE(isDue(start, first)) << "it was shown before the season had come anywhere";
}

TEST_F(SeasonTest, TheDaysFoeFavoursSome)
{
    const auto& master = MasterdataAccessor::Instance();
    const auto season = master.Get<MstSeasonChallengeRecord>().Get(3001);
    const auto day = master.Get<MstSeasonChallengeBattleSettingRecord>().Find(
        [](const auto& row) { return row.DayOfWeekTypeId == Wednesday; });
    const auto battle = _hub->CreateSeasonChallengeBasicData(season, day);
    ASSERT_TRUE(battle);
    EXPECT_EQ(battle->EnemySetDatas.at(0).GetFirstEnemyData()->GetEnemyId(), 1090100104000);
    EXPECT_EQ(battle->TurnLimit, 15);
    EXPECT_EQ(battle->BossHpInfo, BattleBasicData::BossHpInfoType::TotalDamage);
    ASSERT_EQ(battle->SystemAbilityDatas.size(), 1u);
    EXPECT_EQ(battle->SystemAbilityDatas[0].StyleId, 1101000);
    EXPECT_EQ(battle->BattleSeasonChallengeData->ScorePre, 0);
    EXPECT_FALSE(_hub->CreateSeasonChallengeBasicData(season, nullptr));
    // Set last, because the choice stays in ClientTemporaryData and the battle above needs the
    // day's own party.
    _hub->ClientTemporaryData.CurrentSeasonChallengePartyNo = 9;
    EXPECT_FALSE(_hub->CreateSeasonChallengeBasicData(season, day)) << "there is no such party";
}
