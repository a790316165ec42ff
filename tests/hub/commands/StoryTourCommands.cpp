/*
 * Tries the requests around a story tour: claiming what its points have earned, drawing from and
 * resetting its prize box, and earning points by sharing. Each row of the table joins a starting
 * state in JSON to a request and the changes of user data expected from it, written as old > new,
 * and COMMAND_CASES turns the rows into tests. What a row can't say, such as a box drawn empty, a
 * date that changes or a loader that is asked again, stands in the tests below it. These mostly
 * set the state with Begin, move the server's clock with PutServer and read replies through Fetch.
 */
#include "core/time/TimeUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/HubHooks.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

constexpr int64_t Ferry = 2001;

// The 405 items matter to the draw test as well: at 10 for each draw, 40 draws leave 5.
constexpr const char* Passenger = R"({"Player": {
    "StoryTourInfos": [{"EventId": 2001, "TotalEventPoint": 60, "GetRewardEventPoint": 10}],
    "EventItems": [{"EventType": 20, "EventId": 2001, "ItemCount": 405}]}})";
// Lots 2 and 3 are absent and 7 of lot 4 are left, so a reset has to build a whole new box and
// can't just top up what is listed.
constexpr const char* LuckyOne = R"({"Player": {"EventGachaDatas": [{"EventGachaId": 2001, "BoxCount": 3,
    "BoxStates": [{"BoxSubId": 1, "RemainLotCount": 0}, {"BoxSubId": 4, "RemainLotCount": 7}]}]}})";

Routine Share(DataManager& hub, MstSnsPointFromEnum way)
{
    return hub.SendSnsTrigger(way, MstSnsMessageEnum::Invalid, {});
}

// The expected text has to match the numbers in the state: claiming moves GetRewardEventPoint from
// 10 up to the total of 60, and the step between pays 10 of item 20. The fresh box holds 1 + 1 + 4
// + 24 = 30 lots, whatever the old one still had.
const std::vector<CommandCase> Cases = {
    {"api/StoryTour/GetReward", "what was reached since", Passenger,
        [](DataManager& hub) { return hub.SendStoryTourGetRewardRequest(); },
        "BasicItems 20 ItemCount 300 > 310, StoryTourInfos 2001 GetRewardEventPoint 10 > 60",
        [](DataManager& hub) { return hub.SendStoryTourGetRewardRequest(); }},
    {"api/EventGacha/BoxReset", "the next one, whatever is left", LuckyOne,
        [](DataManager& hub) { return hub.SendEventGachaBoxReset(Ferry); },
        "EventGachaDatas 2001 BoxCount 3 > 4, EventGachaDatas 2001 BoxStates "
        "[{\"BoxSubId\":1,\"RemainLotCount\":0},{\"BoxSubId\":4,\"RemainLotCount\":7}] > "
        "[{\"BoxSubId\":1,\"RemainLotCount\":1},{\"BoxSubId\":2,\"RemainLotCount\":1},{\"BoxSubId\":3,"
        "\"RemainLotCount\":4},{\"BoxSubId\":4,\"RemainLotCount\":24}]",
        [](DataManager& hub) { return hub.SendEventGachaBoxReset(Ferry + 1); }},
    {"api/sns/trigger", "a film is shared", "{}",
        [](DataManager& hub) { return Share(hub, MstSnsPointFromEnum::ShareMovie); },
        "Profile TweetPointSum 0 > 5, Missions TweetPoint 1 Count 0 > 5, Missions TweetPoint 1 State 0 > 1",
        [](DataManager& hub) { return Share(hub, MstSnsPointFromEnum::Invalid); }},
    {"api/sns/getHistory", "who has visited", "{}", [](DataManager& hub) { return hub.SendSnsGetHistory(); }, ""},
};

} // namespace

COMMAND_CASES(StoryTour, Cases)

static const CommandCases Drawn{"api/EventGacha/Gacha"}; // differs from time to time
class StoryTourTest : public CommandTest
{
protected:
    // Returns what this one share has earned and not the sum so far, which is why a second share
    // on the same day gives 0 and not 5.
    int64_t Points(MstSnsPointFromEnum way)
    {
        return Fetch(_hub->SendSnsTrigger(way, MstSnsMessageEnum::Invalid, {})).second;
    }
};

TEST_F(StoryTourTest, ABoxHoldsWhatItSays)
{
    Begin(Passenger);
    const auto draw = [&](int64_t count) { return Fetch(_hub->SendEventGachaOpen(Ferry, count)); };
    // Asking for too many comes first on purpose: the 40 draws after it would fail, or leave less
    // than 5 items, if the refused request had taken anything.
    EXPECT_NE(draw(41)->ResCode, 1) << "40 prizes are in it";
    const auto drawn = draw(40);
    ASSERT_EQ(drawn->ResCode, 1);
    EXPECT_EQ(drawn->GachaHitItemList.size(), 40u);
    // The order of the prizes is random, but all 40 are out by now, so the count of styles is
    // certain.
    EXPECT_EQ(std::ranges::count_if(
                  drawn->GachaHitItemList, [](const auto& item) { return item->ItemType == MstItemTypeEnum::Style; }),
        1)
        << "the one that everybody wants";
    // 405 - 40 * 10 = 5.
    EXPECT_EQ(_hub->GetEventItemNum(MstEventTypeEnum::StoryTour, Ferry), 5);
    EXPECT_NE(draw(1)->ResCode, 1) << "it is empty";
    EXPECT_TRUE(GetEventGachaData(&_hub->User(), Ferry)->BoxStates.empty()) << "which the client goes by";
}

TEST_F(StoryTourTest, WhoeverPlaysWhenATourBeginsHasItsFirstPoints)
{
    constexpr int64_t NextFerry = 2002;
    // Puts the player into a quest that has already been entered, so that its result can be sent
    // without an entry before it.
    const auto at = [](Time time)
    {
        return ServerAt(
            time, R"("PlayingQuestData": {"QuestId": 1000041, "ElementSubId": 1, "Enable": true, "PartyNo": 1})");
    };
    // The quest is in play ten minutes before midnight and its result comes ten minutes after. The
    // tour that runs at the end of the fight has to get the points, though it wasn't there at the
    // start.
    Begin(at(MakeTime(2027, 1, 24, 23, 50, 0, 540)));
    PutServer(at(MakeTime(2027, 1, 25, 0, 10, 0, 540)));
    Finish(_hub->SendQuestBattleResult(1000041, 2, {}, BattleConstants::BattleResultEnum::Win));
    const auto begun = FindSame(_hub->User().StoryTourInfos, StoryTourInfo{.EventId = NextFerry});
    ASSERT_TRUE(begun);
    // Points and items of the new tour are compared with each other and not with a number, so the
    // test doesn't depend on how much a quest gives.
    EXPECT_EQ(begun->TotalEventPoint, _hub->GetEventItemNum(MstEventTypeEnum::StoryTour, NextFerry));
}

TEST_F(StoryTourTest, SharingEarnsPointsSoManyTimesADay)
{
    Begin();
    EXPECT_EQ(Points(MstSnsPointFromEnum::ShareMovie), 5);
    EXPECT_EQ(Points(MstSnsPointFromEnum::ShareMovie), 0);
    // 25 hours are more than a day, so the date has changed whatever the hour at which the test
    // runs.
    PutServer(R"({"TimeOffset": )" + std::to_string(25 * TicksPerHour) + "}");
    EXPECT_EQ(Points(MstSnsPointFromEnum::ShareMovie), 5);
}

TEST_F(StoryTourTest, APostIsRecentForThreeDays)
{
    // IsTweetRecently takes no time to compare with, so the clock runs on between this line and
    // the checks. The hour of margin keeps the first check clear of the limit, while exactly three
    // days can only have grown older.
    const Time now = TimeUtil::ServerTime();
    EXPECT_TRUE(DataManager::IsTweetRecently(now - Span{3 * TicksPerDay - TicksPerHour}));
    EXPECT_FALSE(DataManager::IsTweetRecently(now - Span{3 * TicksPerDay}));
    EXPECT_TRUE(DataManager::IsTweetRecently(now + Span{TicksPerDay}));
    // The account and a post from just now aren't enough: until TwitterIsPublic is set, the answer
    // is no.
    ProfileDisplayData profile{.TwitterAccount = "tarry", .LastTweetTime = now};
    EXPECT_FALSE(DataManager::IsTweetRecently(&profile)) << "nobody may see it";
    profile.TwitterIsPublic = true;
    EXPECT_TRUE(DataManager::IsTweetRecently(&profile));
}

TEST_F(StoryTourTest, ThePicturesOfTheLastTourAreKnown)
{
    std::string loaded, told;
    // Stands in for the loader and answers at once, noting each id it is asked for. Thus loaded
    // shows how often something was really fetched, and told what the callers got.
    HubHooks::LoadStoryTourAssetFolderPath = {this, [&loaded](int64_t id, const auto& callback)
        {
            loaded += std::to_string(id) + " ";
            callback({.StoryTourEventId = id, .IconFolderPath = "Icon" + std::to_string(id)});
        }};
    // The second 1 is answered without the loader. The last 1 is loaded anew because 2 came
    // between: one tour's paths are remembered, not those of all.
    for (const int64_t id : {1, 1, 2, 1})
        _hub->GetStoryTourAssetFolderPath(
            id, {this, [&told](const auto& paths) { told += paths.IconFolderPath + " "; }});
    EXPECT_EQ(loaded, "1 2 1 ");
    EXPECT_EQ(told, "Icon1 Icon1 Icon2 Icon1 ");
}
