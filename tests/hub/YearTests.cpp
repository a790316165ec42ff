/*
 * Sends a player through the calendar and checks which bonuses, events and presents await them.
 * ComeOn sets the server's day, comes back as that player and does what the home screen does,
 * after which the tests look at the hub or count the presents. Most tests come back a second time,
 * since what was missed has to be paid once and not again.
 */
#include "tests/hub/HubTest.hpp"

#include <algorithm>
#include <map>

using namespace App;

namespace
{

// A player whose clock goes through the year.
class YearOfPlayerTest : public HubTest
{
protected:
    // Just registers. Logging in is left to ComeOn, which sets the day first.
    void SetUp() override
    {
        HubTest::SetUp();
        Register();
    }
    // The server has to know the day before the player returns, as what is due is worked out for
    // that day. The player text is the inside of a JSON object, without its braces, so an empty
    // one adds nothing. A month of 0 means there is nothing to begin.
    void ComeOn(Time day, const std::string& player = {})
    {
        PutServer(R"({"Seed": 1, "HeroName": "Tarry", "Today": )" + ToJson(day) + R"(, "Player": {)" + player + "}}");
        ComeBack();
        Finish(_hub->SendHomeGetInfo(0)); // as the home does
        if (const int64_t month = _hub->GetNeedInitContribution(day))
            Fetch(_hub->SendContributionInit(month));
    }
    // Looks without receiving, so it can be called repeatedly and compared. Callers use at(),
    // which throws for a text that isn't there and so fails the test.
    std::map<std::string, int> CountGifts() // by what is written on them
    {
        std::map<std::string, int> gifts;
        const auto box = Fetch(_hub->SendGetPresentList());
        for (const auto& present : box->PresentList)
            ++gifts[present->Message];
        return gifts;
    }
    // A fragment without a closing comma, so that a test can append further fields after its own
    // comma.
    static constexpr const char* Met = R"("Quests": [
        {"QuestId": 1000051, "ClearCnt": 1}, {"QuestId": 2000011, "ClearCnt": 1},
        {"QuestId": 1001031, "ClearCnt": 1}])";
};

} // namespace

TEST_F(YearOfPlayerTest, WhoeverComesEachEveningFindsAStampAndSomethingToPlay)
{
    // 2028 is a leap year, so day 366 is 24 December again. The quests are handed over on day 0
    // and have to last from then on.
    for (int day = 0; day <= 366; ++day)
    {
        const Time evening = MakeTime(2027, 12, 24, 20, 0, 0, 540) + Span{day * TicksPerDay};
        ComeOn(evening, day ? "" : Met);
        ASSERT_FALSE(_hub->LoginBonusData().empty()) << day;
        const auto events = _hub->GetEventTimeInfoList(true);
        ASSERT_TRUE(events.GetPlayable(MstEventTypeEnum::SeasonChallenge)) << day;
        ASSERT_EQ(_hub->GetNeedInitContribution(evening), 0) << day;
    }
}

TEST_F(YearOfPlayerTest, WhatWasEarnedWaitsForWhoeverStaysAwayForTwoMonths)
{
    ComeOn(MakeTime(2026, 12, 24, 20, 0, 0, 540), std::string(Met) + R"(,
        "RescueInfos": [{"EventId": 201, "RankingPermitted": true, "RescuePointSum": 1000000}],
        "RescueMissions": [{"EventTypeEnum": 2, "EventId": 201, "MissionId": 201081, "NowMissionSubId": 1,
            "Count": 10, "State": 1}],
        "EventItems": [{"EventType": 2, "EventId": 201, "ItemCount": 7}],
        "StoryTourInfos": [{"EventId": 2001, "TotalEventPoint": 60}])");
    const Time back = MakeTime(2027, 2, 24, 20, 0, 0, 540);
    ComeOn(back);
    const auto gifts = CountGifts();
    EXPECT_EQ(gifts.at("Once Round the Bay"), 2);
    EXPECT_EQ(gifts.at("Many Hands"), 3) << "what three ranks of that month bring, which nobody had fetched";
    // 3 for the place and 1 for the chore leave 1 for the seven event items, which are turned into
    // something else and not sent as they are.
    EXPECT_EQ(gifts.at("Bellrope Shaft"), 5)
        << "three for the first place, one for a chore, and what rope ends are worth";
    const auto box = Fetch(_hub->SendGetPresentList());
    for (const auto& present : box->PresentList)
        EXPECT_NE(present->Item->ItemType, MstItemTypeEnum::EventItem) << "it buys nothing any more";
    ComeOn(back + Span{TicksPerHour});
    EXPECT_EQ(CountGifts(), gifts) << "once";
    // Receives everything to show that no present brings the old event items back under another
    // name.
    for (const auto& present : box->PresentList)
        Finish(_hub->SendReceivePresent({present->PresentUniqueIdx}));
    EXPECT_EQ(_hub->GetEventItemNum(MstEventTypeEnum::Rescue, 201), 0);
}

TEST_F(YearOfPlayerTest, WhatASeasonBringsToAMonthIsThankedForThoughThePlayerWasAway)
{
    ComeOn(MakeTime(2026, 12, 24, 20, 0, 0, 540),
        R"("SeasonChallengeInfos": [{"EventId": 3001, "RankingPermitted": true, "Score": 90000000}])");
    const Time back = MakeTime(2027, 3, 20, 20, 0, 0, 540); // the song ended in the month that is just over
    ComeOn(back);
    const auto gifts = CountGifts();
    // Stops here if there is no such present, before at() would throw.
    ASSERT_TRUE(gifts.contains("Many Hands"));
    EXPECT_EQ(gifts.at("Many Hands"), 3) << "of the ranks that the first place reaches";
    // 42 days after 20 March is 1 May, so two more months have begun without the thanks being
    // repeated.
    ComeOn(back + Span{42 * TicksPerDay});
    EXPECT_EQ(CountGifts().at("Many Hands"), 3) << "once";
}

TEST_F(YearOfPlayerTest, AChoreOfYesterdayIsPaidToWhoeverHadntFetchedIt)
{
    const Time evening = MakeTime(2026, 12, 24, 20, 0, 0, 540);
    ComeOn(evening, Met);
    EXPECT_FALSE(CountGifts().contains("For a chore of another day"));
    // The chore was done on the first evening but pays as a present only on the next day. The
    // visit an hour later falls on the same day and adds nothing.
    ComeOn(evening + Span{TicksPerDay});
    const auto gifts = CountGifts();
    EXPECT_EQ(gifts.at("For a chore of another day"), 1) << "the coat was hung up";
    ComeOn(evening + Span{TicksPerDay + TicksPerHour});
    EXPECT_EQ(CountGifts(), gifts) << "once";
}

TEST_F(YearOfPlayerTest, WhoeverComesAshoreMonthsLaterBeginsLikeEverybody)
{
    // Gives no player data, so the prologue is still open when half a year has passed.
    const auto at = [](Time day) { return R"({"Seed": 1, "Today": )" + ToJson(day) + "}"; };
    Begin(at(MakeTime(2026, 12, 24, 20, 0, 0, 540)));
    const Time ashore = MakeTime(2027, 6, 24, 20, 0, 0, 540);
    PutServer(at(ashore));
    ComeBack();
    ProtocolUpdatePrologueStepRequest last;
    last.Step = MstPrologueStepEnum::Finish;
    ASSERT_EQ(Fetch(_hub->SendPrologueStep(last))->ResCode, 1);
    ComeBack();
    // Checked without ComeOn, which would have begun a month itself and hidden the difference.
    EXPECT_EQ(_hub->GetNeedInitContribution(ashore), 0) << "nobody is told of months that were somebody else's";
    constexpr int64_t FirstWeekAshore = 3;
    const auto hasFirstWeek = [this]
    {
        return std::ranges::any_of(
            _hub->LoginBonusData(), [](const auto& stamp) { return stamp->Id == FirstWeekAshore; });
    };
    EXPECT_FALSE(hasFirstWeek()) << "there is enough to see on that evening";
    // One day later the bonus is there, so it was put off on the first evening and not lost.
    PutServer(at(ashore + Span{TicksPerDay}));
    ComeBack();
    EXPECT_TRUE(hasFirstWeek());
}
