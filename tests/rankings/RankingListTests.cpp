/*
 * Checks what the ranking screens make of records before they show them: the player's own row, the
 * party beside a row, the reward bands, the history and rows whose user data is broken. The
 * fixture loads the design data into the shared tables, and Play replaces the hub's user with one
 * built from a piece of JSON. Most tests then ask a static function for its rows and compare them
 * as tuples or as one line of text; the last sets up a real list item.
 */
#include "base/Codec.hpp"
#include "rankings/OwnRanking.hpp"
#include "rankings/RankingHistoryList.hpp"
#include "rankings/RankingListItem.hpp"
#include "rankings/RankingRewardList.hpp"
#include "records/master/common.hpp"
#include "records/master/event.hpp"
#include "records/master/rescue.hpp"
#include "records/user/escape.hpp"
#include "records/user/item_model.hpp"
#include "records/user/party.hpp"
#include "records/user/profile.hpp"
#include "records/user/rescue.hpp"
#include "records/user/wall_defense.hpp"
#include "tests/DesignData.hpp"
#include "tests/hub/HubCanvasTest.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using enum MstEventTypeEnum;

namespace
{

class RankingListTest : public HubCanvasTest
{
protected:
    void SetUp() override
    {
        HubCanvasTest::SetUp();
        // Fills the shared tables after the base has set up; tests that need particular rows set
        // theirs on top of these.
        LoadDesignData(MasterdataAccessor::Instance());
    }
    // Takes the inside of a JSON object without its braces, since it is put behind the profile.
    // User 7, \"Tarry\", is the player whom the tests look for. The assertion leaves just this
    // method when the text can't be read, and the hub then keeps its former user.
    void Play(const std::string& records)
    {
        Ref<UserData> user;
        ASSERT_TRUE(FromJson(R"({"Profile": {"UserId": 7, "UserName": "Tarry"}, )" + records + "}", user));
        _hub->SetDirectUserData(user, {});
    }
};

// Builds three parties, one for each layer, with the same positions in all of them. A style's
// number tells where it came from: layer times ten plus the position's value, so Sub1 of layer 3,
// whose value is 5, is style 35.
Ref<RankingPartysData> MakeParties(std::initializer_list<MstPartyUnitPositionEnum> positions)
{
    const auto parties = MakeRef<RankingPartysData>();
    for (const int32_t layer : {1, 2, 3})
    {
        const auto party = MakeRef<RankingPartyData>(RankingPartyData{.PartyTypeIndex = layer});
        for (const auto position : positions)
            party->RankingPartyUnitDataList.push_back(MakeRef<RankingPartyUnitData>(
                RankingPartyUnitData{.StyleId = layer * 10 + int64_t(position), .Position = position}));
        parties->RankingPartyDataList.push_back(party);
    }
    return parties;
}

} // namespace

TEST_F(RankingListTest, WhoIsNotListedStandsWhereTheirOwnRecordsSay)
{
    struct Case
    {
        std::string Records;
        MstEventTypeEnum EventType;
        int32_t Day;
        std::tuple<int64_t, int64_t, int64_t, int> Expected; // place, score, points, class
    };
    // Empty expectations are four zeros. They cover a rescue whose ranking isn't permitted, an
    // escape already marked as aggregated, and a wall defense recorded for event 2 while event 1
    // is asked for. For the season challenge, day -1 takes the season's record and day 4 the one
    // of that weekday, which leaves the points at 0 although the season has 3.
    const Case cases[] = {
        {R"("RescueInfos": [{"EventId": 1, "RankingPermitted": true, "Ranking": 5, "RescuePointSum": 60}])", Rescue, 0,
            {5, 60, 0, 0}},
        {R"("RescueInfos": [{"EventId": 1, "Ranking": 5, "RescuePointSum": 60}])", Rescue, 0, {}},
        {R"("EscapeInfos": [{"EventId": 1, "Ranking": 5, "BestTimeIsMillisecond": 60}])", Escape, 0, {5, 60, 0, 0}},
        {R"("EscapeInfos": [{"EventId": 1, "Ranking": 5, "RankingAggregated": true}])", Escape, 0, {}},
        {R"("WalldefenseInfos": [{"EventId": 2, "RankingPermitted": true, "Ranking": 5}])", WallDefense, 0, {}},
        {R"("SeasonChallengeInfos": [{"EventId": 1, "Point": 3, "Score": 9, "Ranking": 2, "RankType": 20}])",
            SeasonChallenge, -1, {2, 9, 3, 20}},
        {R"("SeasonChallengeInfos": [{"EventId": 1, "Point": 3, "Score": 9, "Ranking": 2, "RankType": 20}],
            "SeasonChallengeWeekInfos": [{"EventId": 1, "DayOfWeek": 4, "Score": 8, "Ranking": 1, "RankType": 10}])",
            SeasonChallenge, 4, {1, 8, 0, 10}},
    };
    for (const Case& test : cases)
    {
        Play(test.Records);
        // The null means that the player has no row in the list. Row is read without a check, so
        // Of has to make one even where the records say nothing.
        const OwnRanking own = OwnRanking::Of(test.EventType, 1, test.Day, nullptr);
        EXPECT_EQ(std::tuple(own.Row->Order, own.Row->Score, own.Row->Point, int(own.RankType)), test.Expected)
            << test.Records;
    }
}

TEST_F(RankingListTest, WhoIsListedStandsThere)
{
    Play(R"("RescueInfos": [{"EventId": 1, "RankingPermitted": true, "Ranking": 5, "RescuePointSum": 60}])");
    // The listed row says place 3 with 70, the records above say 5 with 60, so the result shows
    // which of them was used. The \"?\" is no packed user, yet the row that comes back must hold
    // one that can be unpacked, with the name from the player's profile.
    const auto listed = MakeRef<RankingDisplayData>(
        RankingDisplayData{.Order = 3, .Score = 70, .UserId = 7, .SerializedRankingDisplayUserData = "?"});
    const OwnRanking own = OwnRanking::Of(Rescue, 1, 0, listed);
    EXPECT_EQ(std::pair(own.Row->Order, own.Row->Score), std::pair(int64_t(3), int64_t(70)));
    Ref<RankingDisplayUserData> user;
    ASSERT_TRUE(Unpack(own.Row->SerializedRankingDisplayUserData, user));
    EXPECT_EQ(user->Name, "Tarry");
    EXPECT_TRUE(user->RankingPartysData) << "an empty set";
}

TEST_F(RankingListTest, EachEventShowsItsOwnCrew)
{
    using enum MstPartyUnitPositionEnum;
    using enum RankingListItem::DispUserInfoMode;
    struct Case
    {
        MstEventTypeEnum EventType;
        RankingListItem::DispUserInfoMode Mode;
        std::array<int64_t, 6> Styles;
    };
    // The six slots are the four main places and two more. Main2 and Main4's other neighbour,
    // Main3, aren't filled, hence the zeros. The last two slots take Sub1 and Sub2, but in a
    // season challenge the fifth takes Extra. The first digit shows the layer: 3 for the deep
    // party, 2 for the middle one and 1 elsewhere. An escape in plain Party mode has no crew.
    const Case cases[] = {
        {Rescue, Party, {10, 0, 0, 13, 15, 16}},
        {WallDefense, Party, {10, 0, 0, 13, 15, 16}},
        {SeasonChallenge, Party, {10, 0, 0, 13, 14, 0}},
        {Escape, EscapeDeepParty, {30, 0, 0, 33, 35, 36}},
        {Escape, EscapeMiddleParty, {20, 0, 0, 23, 25, 26}},
        {Escape, Party, {}},
    };
    const auto parties = MakeParties({Main1, Main4, Extra, Sub1, Sub2});
    for (const Case& test : cases)
    {
        const auto party = RankingListItem::GetParty(parties, test.EventType, test.Mode);
        // Walks over what GetParty returns, so Styles needs at least as many slots as the party
        // has.
        for (size_t i = 0; i < party.size(); ++i)
            EXPECT_EQ(party[i] ? party[i]->StyleId : 0, test.Styles[i]) << int(test.EventType) << " " << i;
    }
}

TEST_F(RankingListTest, ABandEndsWhereTheNextOneBegins)
{
    auto& master = MasterdataAccessor::Instance();
    // The rows are out of order on purpose of the test: a band's lower end is the next row's order
    // less one, which needs them sorted as 1, 2, 4, 11, 101. The row at 11 has no reward set and
    // gives no band, but it still ends the one before, hence 4-10. Nothing follows 101, so its
    // lower end is 0, which stands for an open end.
    master.Set(MasterRows::FromJson(RecordOf<MstRescueLastRankingRewardRecord>::Info,
        R"([{"id": 1, "order": 101, "reward_set": 20102}, {"id": 1, "order": 1, "reward_set": 20107},
            {"id": 1, "order": 4, "reward_set": 20102}, {"id": 1, "order": 2, "reward_set": 20103},
            {"id": 1, "order": 11, "reward_set": 0}])"));
    std::string all;
    for (const auto& reward : RankingRewardList::GetRewards({Rescue, 1}))
        all += std::to_string(reward.RankHigh) + "-" + std::to_string(reward.RankLow) + ":"
            + std::to_string(reward.RewardItems.size()) + " ";
    EXPECT_EQ(all, "1-1:3 2-3:1 4-10:1 101-0:1 ");
    EXPECT_TRUE(RankingRewardList::GetRewards({SeasonChallenge, 1}).empty());
}

TEST_F(RankingListTest, OthersSeeWhatIsWorthTelling)
{
    auto& master = MasterdataAccessor::Instance();
    master.Set(MasterRows::FromJson(RecordOf<MstRescueRecord>::Info,
        R"([{"id": 1, "end": "2020-01-01 00:00:00 +00:00"}, {"id": 2, "end": "2020-03-01 00:00:00 +00:00"}, {"id": 3, "end": "2020-05-01 00:00:00 +00:00"},
            {"id": 4, "end": "2020-06-01 00:00:00 +00:00"}])"));
    master.Set(MasterRows::FromJson(RecordOf<MstContributionEventRecord>::Info,
        R"([{"id": 5, "end": "2020-04-01 00:00:00 +00:00"}, {"id": 6, "end": "2020-04-02 00:00:00 +00:00"}])"));
    List<Ref<RankingHistoryData>> rankings;
    // The orders lie on both sides of the limit for others: 0 and 3000 are shown to them, 3001 and
    // -1 are not. The player sees all four.
    for (const auto& [eventId, order] : {std::pair(1, 0), {2, 3000}, {3, 3001}, {4, -1}})
        rankings.push_back(MakeRef<RankingHistoryData>(
            RankingHistoryData{.EventTypeEnum = Rescue, .EventId = eventId, .LastOrder = order}));
    // Event 5 has a rank and is shown to everybody; event 6 has none and is left out even for the
    // player. Rankings and contributions are merged by the end of their events, so 5, from April,
    // stands between 3 and 2.
    const List<Ref<ContributionHistoryData>> contributions{
        MakeRef<ContributionHistoryData>(ContributionHistoryData{.EventId = 5, .Rank = MstContributionRankEnum::DRank}),
        MakeRef<ContributionHistoryData>(ContributionHistoryData{.EventId = 6})};
    for (const auto& [isOwn, expected] : {std::pair(true, "4 3 5 2 1 "), {false, "5 2 1 "}})
    {
        std::string ids;
        for (const auto& row : RankingHistoryList::MakeRows(rankings, contributions, isOwn))
            ids += std::to_string(row.EventId) + " ";
        EXPECT_EQ(ids, expected) << "the latest first";
    }
}

TEST_F(RankingListTest, ARowThatNobodyCanReadIsHidden)
{
    Play(R"("RescueInfos": [])");
    const auto item = Make<RankingListItem>("rankings/RankingListItem");
    const std::string wren = Pack(MakeRef<RankingDisplayUserData>(RankingDisplayUserData{.Name = "Wren"}));
    // The same item is set up again and again, as a row that was hidden for unreadable data has to
    // come back with the next readable one.
    for (const auto& [bytes, isShown] : {std::pair(wren, true), {std::string("?"), false}, {wren, true}, {"", false}})
    {
        item->Setup({.EventType = Rescue,
            .EventId = 1,
            .DisplayData = MakeRef<RankingDisplayData>(
                RankingDisplayData{.Order = 1, .UserId = 8, .SerializedRankingDisplayUserData = bytes})});
        EXPECT_EQ(item->GetSceneObject()->IsActiveInTree(), isShown) << bytes.size();
    }
}
