/*
 * Drives the hub's ranking calls against a test server and checks pages, cached places and
 * payouts. One fixture puts a running and a finished rescue event into the master tables, so that
 * dates and reward bands are known. The other sets the server clock to an event's end and follows
 * the reward into the present box. Begin lays down the player's state before anything is asked,
 * and a reward needs SendHomeGetInfo first, since that makes the hub see a finished ranking.
 */
#include "core/time/TimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/Find.hpp"
#include "records/master/item.hpp"
#include "records/master/rescue.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/item_model.hpp"
#include "records/user/rescue.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

const std::vector<CommandCase> Cases = {
    {"api/Ranking/GetHistory", "a neighbour's places", "{}",
        [](DataManager& hub) { return hub.SendGetRankingHistory(101); }, ""},
};

} // namespace

COMMAND_CASES(Ranking, Cases)

// The harbour's events take turns, so these bring two of their own: one that runs and one that is over.
static const CommandCases Ranked{"api/Ranking/GetList", "api/Ranking/ReceiveReward"};
class RankingTest : public CommandTest
{
protected:
    using Rows = List<Ref<RankingDisplayData>>;
    // The player's JSON repeats these ids as plain 1 and 2, so both places have to change
    // together.
    static constexpr int64_t Running = 1, Past = 2;

    void SetUp() override
    {
        CommandTest::SetUp();
        const Time now = TimeUtil::ServerTime();
        // Dates are whole days from now. Running lasts from yesterday to tomorrow; Past ended two
        // days ago, but its rewards stay open until tomorrow, so it can still pay.
        const auto event = [now](int64_t id, int startDay, int endDay, int rewardEndDay)
        {
            const auto day = [now](int days) { return now + Span{days * TicksPerDay}; };
            return MstRescueRecord{
                .Id = id, .Start = day(startDay), .End = day(endDay), .RewardEnd = day(rewardEndDay)};
        };
        // A row's Order opens a band that reaches to the next row: set 1 goes to places 1 to 3,
        // and the row for 4 carries no set. Running has no rows at all, which the borders test
        // relies on.
        PutTables(std::vector{event(Running, -1, 1, 2), event(Past, -9, -2, 1)},
            std::vector<MstRescueLastRankingRewardRecord>{
                {.Id = Past, .Order = 1, .RewardSet = 1}, {.Id = Past, .Order = 4}},
            std::vector<MstRescueRewardSetRecord>{{.Id = 1, .SubId = 1, .RewardId = 96000001}});
        Begin(R"({"Player": {"RescueInfos": [
            {"EventId": 1, "RankingPermitted": true, "RescuePointSum": 100},
            {"EventId": 2, "RankingPermitted": true, "RescuePointSum": 1000}]}})");
        // Reading the log empties it, so a test compares its own requests alone.
        TakeRequests();
    }
    // With clearCache the hub asks the server even for a page it holds.
    Rows Get(int64_t eventId, RankingTypeEnum type = RankingTypeEnum::Top100, bool clearCache = false)
    {
        return Fetch(_hub->SendGetRanking(MstEventTypeEnum::Rescue, eventId, type, -1, clearCache)).DisplayDatas;
    }
};

TEST_F(RankingTest, EveryPageIsGoodForTenMinutesAndAFinalOneForGood)
{
    const std::string asked = "api/Ranking/GetList ";
    const Rows page = Get(Running);
    ASSERT_EQ(page.size(), 100u);
    EXPECT_EQ(page[0]->Score, 1500);
    const auto own = FindFirst(page, [this](const auto& row) { return row.UserId == _hub->GetUserId(); });
    ASSERT_TRUE(own);
    EXPECT_GT(own->Order, 50) << "the neighbours' families take part, too";
    EXPECT_EQ(Get(Running), page);
    EXPECT_EQ(TakeRequests(), asked);
    // Four better rows come first, so the player is at index 4. This ranking type is a page of its
    // own and costs a request, as does Past below.
    EXPECT_EQ(Get(Running, RankingTypeEnum::Top4ThanMyOrder).at(4)->UserId, _hub->GetUserId());
    EXPECT_EQ(Get(Past).size(), 100u);
    EXPECT_EQ(TakeRequests(), asked + asked);

    // Both events lose their update time, yet Past is still answered from the cache, while Running
    // is asked for again.
    for (const int64_t eventId : {Running, Past})
        _hub->ClearCachedRankingUpdateTime(MstEventTypeEnum::Rescue, eventId);
    Get(Past);
    EXPECT_EQ(TakeRequests(), "");
    Get(Running);
    EXPECT_EQ(TakeRequests(), asked);
    Get(Past, RankingTypeEnum::Top100, true);
    EXPECT_EQ(TakeRequests(), asked);
}

// 1500 points equal the neighbours' best score. Permitted, the player shares place 1 with it;
// barred, the page has no row for the player.
TEST_F(RankingTest, EqualsShareAPlaceAndWhoeverIsBarredHasNone)
{
    for (const bool isPermitted : {true, false})
    {
        Begin(R"({"Player": {"RescueInfos": [{"EventId": 1, "RescuePointSum": 1500, "RankingPermitted": )"
            + std::string(isPermitted ? "true" : "false") + "}]}}");
        const Rows page = Get(Running, RankingTypeEnum::Top100, true);
        const auto own = FindFirst(page, [this](const auto& row) { return row.UserId == _hub->GetUserId(); });
        ASSERT_EQ(bool(own), isPermitted);
        // Without a row the fallback 1 lets this pass; the barred round is decided by the
        // assertion above.
        EXPECT_EQ(own ? own->Order : 1, 1) << "beside the best of the neighbours";
    }
}

TEST_F(RankingTest, AFailedPageIsAskedForAgain)
{
    // Times 1 spoils a single answer: the next call for this path fails and the one after it gets
    // a full page.
    PutServer(R"({"Path": "api/Ranking/GetList", "ResCode": -10, "Times": 1})");
    const auto isKnown = [this]
    { return _hub->GetCachedRankingData(MstEventTypeEnum::Rescue, Running, RankingTypeEnum::Top100, -1) != nullptr; };
    EXPECT_TRUE(Get(Running).empty());
    EXPECT_FALSE(isKnown());
    EXPECT_EQ(Get(Running).size(), 100u);
    EXPECT_TRUE(isKnown());
    // Makes the kept page stale, so the next Get goes to the server. When that fails, no rows come
    // back instead of the old hundred.
    _hub->ClearCachedRankingUpdateTime(MstEventTypeEnum::Rescue, Running);
    PutServer(R"({"Path": "api/Ranking/GetList", "ResCode": -10, "Times": 1})");
    EXPECT_TRUE(Get(Running).empty());
    EXPECT_FALSE(isKnown()) << "an old page doesn't count";
}

// Past pays places 1 to 3 as one band, so its single border is the third row, index 2. Running has
// no reward rows, which leaves the player's own row.
TEST_F(RankingTest, BordersAreTheLastWhoGetWhatIsForTheirPlaces)
{
    const Rows all = Get(Past), borders = Get(Past, RankingTypeEnum::Borders);
    ASSERT_EQ(borders.size(), 1u);
    EXPECT_EQ(borders[0]->UserId, all[2]->UserId);
    const Rows own = Get(Running, RankingTypeEnum::Borders);
    ASSERT_EQ(own.size(), 1u) << "who asks is on every page while the event runs";
    EXPECT_EQ(own[0]->UserId, _hub->GetUserId());
}

TEST_F(RankingTest, AFinalRankingPaysOnce)
{
    const Time now = TimeUtil::ServerTime();
    EXPECT_TRUE(_hub->CheckRankingResultExists(now).empty()) << "nobody has counted yet";
    Finish(_hub->SendHomeGetInfo(0));
    const std::vector<std::pair<MstEventTypeEnum, int64_t>> waiting{{MstEventTypeEnum::Rescue, Past}};
    EXPECT_EQ(_hub->CheckRankingResultExists(now), waiting);
    // The 1000 are the points from SetUp. They reach one of the first three places, hence the one
    // present below.
    EXPECT_EQ(_hub->GetRankingNum(MstEventTypeEnum::Rescue, Past),
        std::tuple(2, 1000, 0, MstSeasonChallengeRankTypeEnum::None));

    // The same request twice: set 1 holds one reward, so the first answer brings one present and
    // the second is a proper answer without any. The first payment already takes the event off the
    // waiting list.
    for (const size_t paid : {1u, 0u})
    {
        const auto answer = Fetch(_hub->SendGetRankingReward(MstEventTypeEnum::Rescue, Past));
        EXPECT_EQ(answer->AddPresentBoxItemList.size(), paid) << "in the present box";
        EXPECT_TRUE(_hub->CheckRankingResultExists(now).empty());
    }
}

// A later update replaces the earlier one, 7 for 8, and clearing the update time drops the own
// place as well.
TEST_F(RankingTest, TheOwnPlaceIsForgottenWithANewResult)
{
    _hub->UpdateCachedRankingEventInfo(MstEventTypeEnum::Rescue, Running, 8, 100);
    _hub->UpdateCachedRankingEventInfo(MstEventTypeEnum::Rescue, Running, 7, 160);
    EXPECT_EQ(_hub->GetCachedRankingEventInfo(MstEventTypeEnum::Rescue, Running)->Order, 7);
    _hub->ClearCachedRankingUpdateTime(MstEventTypeEnum::Rescue, Running);
    EXPECT_FALSE(_hub->GetCachedRankingEventInfo(MstEventTypeEnum::Rescue, Running));
}

// What a place has brought is of use to whoever takes it out of the present box.
class PlaceRewardTest : public CommandTest
{
protected:
    // The order matters: the clock has to stand at the event's end with the result in place, then
    // SendHomeGetInfo makes the ranking known, and then the reward can be asked for. The items
    // returned still lie in the present box.
    List<Ref<ItemModel>> EndEvent(MstEventTypeEnum type, int64_t eventId, Time end, const std::string& result)
    {
        Begin(ServerAt(end, result));
        Finish(_hub->SendHomeGetInfo(0));
        return Fetch(_hub->SendGetRankingReward(type, eventId))->AddPresentBoxItemList;
    }
    // Asks for the whole box at once. ReceivedPresentList has what was taken, LatestPresentList
    // what stayed behind.
    Ref<ProtocolReceivePresentResponse> TakeAll()
    {
        List<int64_t> all;
        const auto box = Fetch(_hub->SendGetPresentList());
        for (const auto& present : box->PresentList)
            all.push_back(present->PresentUniqueIdx);
        return Fetch(_hub->SendReceivePresent(all));
    }

    const Time _stormsEnd = MakeTime(2027, 1, 23, 12, 0, 0, 540);
};

TEST_F(PlaceRewardTest, AnEventsOwnThingsBelongToIt)
{
    const auto storm = [](int score)
    {
        return R"("WalldefenseInfos": [{"EventId": 401, "RankingPermitted": true, "Score": )" + std::to_string(score)
            + "}]";
    };
    // The loop unpacks the members by position, so their order counts. The three storms differ in
    // score alone.
    const struct
    {
        MstEventTypeEnum Type;
        int64_t EventId;
        Time End;
        std::string Result;
    } cases[] = {
        {MstEventTypeEnum::Rescue, 201, MakeTime(2026, 12, 26, 12, 0, 0, 540),
            R"("RescueInfos": [{"EventId": 201, "RankingPermitted": true, "RescuePointSum": 1}])"},
        {MstEventTypeEnum::Escape, 301, MakeTime(2027, 1, 9, 12, 0, 0, 540),
            R"("EscapeInfos": [{"EventId": 301, "RankingPermitted": true, "BestTimeIsMillisecond": 9000000}])"},
        {MstEventTypeEnum::WallDefense, 401, _stormsEnd, storm(1)}, // far behind
        {MstEventTypeEnum::WallDefense, 401, _stormsEnd, storm(50'000)}, // before most
        {MstEventTypeEnum::WallDefense, 401, _stormsEnd, storm(350'000)}, // before nearly all
    };
    for (const auto& [type, eventId, end, result] : cases)
    {
        int64_t money = 0;
        for (const auto& item : EndEvent(type, eventId, end, result))
            money += item->ItemType == MstItemTypeEnum::EventItem ? item->ItemCount : 0;
        EXPECT_GE(money, 10) << result;
        const int64_t before = _hub->GetEventItemNum(type, eventId); // a storm's last wave pays at once
        EXPECT_TRUE(TakeAll()->LatestPresentList.empty()) << result;
        EXPECT_EQ(_hub->GetEventItemNum(type, eventId), before + money) << result;
    }
}

// The contribution is there as soon as EndEvent returns, without the box being emptied.
TEST_F(PlaceRewardTest, APlaceHelpsTheHarbour)
{
    for (const auto& [points, thanks] : {std::pair(1'000'000, 300), {1, 30}})
    {
        EndEvent(MstEventTypeEnum::Rescue, 201, MakeTime(2026, 12, 26, 12, 0, 0, 540),
            R"("RescueInfos": [{"EventId": 201, "RankingPermitted": true, "RescuePointSum": )" + std::to_string(points)
                + "}]");
        const auto given = FindFirst(_hub->User().ContributionPointDatas,
            [](const auto& one) { return one.EventType == MstEventTypeEnum::Rescue; });
        ASSERT_TRUE(given);
        EXPECT_EQ(given->Point, thanks);
    }
}

// Two million points earn 10 medals, and a single point still earns 3.
TEST_F(PlaceRewardTest, ASeasonPaysPlacesAndWhoeverHasNoneByTheirRank)
{
    for (const auto& [score, wanted] : {std::pair(2'000'000, 10), {1, 3}})
    {
        int64_t medals = 0;
        for (const auto& item : EndEvent(MstEventTypeEnum::SeasonChallenge, 3001, MakeTime(2027, 3, 1, 12, 0, 0, 540),
                 R"("SeasonChallengeInfos": [{"EventId": 3001, "RankingPermitted": true, "Score": )"
                     + std::to_string(score) + "}]"))
            medals += item->ItemId == int64_t(MstBasicItemIdEnum::HonorMedal) ? item->ItemCount : 0;
        EXPECT_EQ(medals, wanted) << score;
    }
}

TEST_F(PlaceRewardTest, WhatNobodyCanTakeNowLeavesTheRestAlone)
{
    constexpr int64_t WithShells = 40101;
    // With no row after it, the band from place 1 on holds however far down a score of 1 lands.
    PutTables(std::vector<MstWdLastRankingRewardRecord>{{.Id = 401, .Order = 1, .RewardSet = WithShells}});
    EndEvent(MstEventTypeEnum::WallDefense, 401, _stormsEnd,
        R"("WalldefenseInfos": [{"EventId": 401, "RankingPermitted": true, "Score": 1}])");
    // One request asks for both presents. The dungeon item can't be taken once the event is over,
    // so it stays in the box while the other is received.
    const auto taken = TakeAll();
    EXPECT_EQ(taken->ReceivedPresentList.size(), 1u);
    ASSERT_EQ(taken->LatestPresentList.size(), 1u);
    EXPECT_EQ(taken->LatestPresentList[0]->Item->ItemType, MstItemTypeEnum::DungeonItem) << "until the next storm";
}
