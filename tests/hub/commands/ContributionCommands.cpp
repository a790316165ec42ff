/*
 * Enters a player into a contribution event, collects the rewards for ranks, and checks what the
 * hub tells about the event. The rows cover the two commands. The tests take several steps with
 * one player, and use ComeBack to load the data again after PutServer has changed something on the
 * server. The last one goes through two events and two days, as the rank of one event decides the
 * stamps of the next.
 */
#include "data/rules/common/Find.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "records/user/item_model.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

constexpr int64_t ManyHands = 92000001;

constexpr const char* Helper = R"({"Player": {
    "ContributionDatas": [{"ContributionEventId": 92000001, "Rank": 120}],
    "ContributionPointDatas": [{"ContributionEventId": 92000001, "PointType": 1, "Point": 120}]}})";

// The login enters a player's first event by itself.
constexpr const char* OfLastMonth =
    R"({"HeroName": "Tarry", "Player": {"ContributionDatas": [{"ContributionEventId": 1, "Rank": 100}]}})";

// The helper has rank 120 and no reward yet. One call takes ReceivedRewardRank to 100 and item 40
// from 500 to 800, so the same wish again finds nothing left.
const std::vector<CommandCase> Cases = {
    {"api/contribution/EventInit", "another month, another rank", OfLastMonth,
        [](DataManager& hub) { return hub.SendContributionInit(ManyHands); },
        "Profile ContributionRank 0 > 120, ContributionDatas 92000001 Rank 0 > 120",
        [](DataManager& hub) { return hub.SendContributionInit(0); }},
    {"api/contribution/ReceiveRankReward", "two ranks at once", Helper,
        [](DataManager& hub) { return hub.SendReceiveContributionRankReward(ManyHands); },
        "BasicItems 40 ItemCount 500 > 800, ContributionDatas 92000001 ReceivedRewardRank 0 > 100",
        [](DataManager& hub) { return hub.SendReceiveContributionRankReward(ManyHands); }},
};

} // namespace

COMMAND_CASES(Contribution, Cases)

class ContributionTest : public CommandTest
{
};

TEST_F(ContributionTest, WhatThePlayerSeesOfTheRunningEvent)
{
    Begin(OfLastMonth);
    const Time now = QueryContext().Now();
    EXPECT_EQ(_hub->GetNeedInitContribution(now), ManyHands);
    EXPECT_FALSE(_hub->CreateContributionBonus(ManyHands));
    // The hub learns of this with ComeBack. From then on the event counts as entered, and the id
    // of the one still to enter is 0.
    PutServer(Helper);
    ComeBack();
    EXPECT_EQ(_hub->GetNeedInitContribution(now), 0);
    EXPECT_EQ(_hub->GetEnableContributionPointSum(ManyHands), 120);
    EXPECT_EQ(_hub->GetEnableContributionMissionPoint(ManyHands, now), 120);
    EXPECT_EQ(_hub->GetEnableContributionRescuePoint(ManyHands, now), 0);
    EXPECT_EQ(_hub->CreateContributionBonus(ManyHands)->Rank, MstContributionRankEnum::DRank);
    EXPECT_EQ(DataManager::GetCurrentContributionRankSetting()->Rank, MstContributionRankEnum::DRank);
    EXPECT_EQ(DataManager::GetPreviousContributionEventId(ManyHands), ManyHands - 1);
    // The way from an event to the contribution event it refers to, and back, has to end at the
    // same event.
    for (const auto& [type, event] : {std::pair(MstEventTypeEnum::Rescue, ManyHands),
             {MstEventTypeEnum::Escape, ManyHands}, {MstEventTypeEnum::WallDefense, ManyHands},
             {MstEventTypeEnum::SeasonChallenge, ManyHands + 1}}) // a season pays later
        EXPECT_EQ(
            DataManager::GetLinkContributionId(type, DataManager::GetEventIdReferencedContributionEvent(type, event)),
            event);
    EXPECT_EQ(DataManager::GetContributionEventPeriod(1), std::pair(Time(), Time()));

    EXPECT_EQ(DataManager::GetContributionNavigateStyle(), 1101100) << "Gorm, unless the player wants somebody else";
    AppPrefs::SetContributionEventNavigateStyle(1101300);
    EXPECT_EQ(DataManager::GetContributionNavigateStyle(), 1101300);
    // A style that isn't accepted gives the default again, as if nothing were set.
    AppPrefs::SetContributionEventNavigateStyle(1101600); // guides through other events
    EXPECT_EQ(DataManager::GetContributionNavigateStyle(), 1101100);
}

TEST_F(ContributionTest, WhatOneEventHasReachedIsHeldInTheNext)
{
    // The text of ServerAt starts with a brace, so what is inserted at 1 becomes the first entry
    // and brings its own comma.
    Begin(ServerAt(MakeTime(2026, 12, 24, 12, 0, 0, 540), R"("ContributionDatas": [{"ContributionEventId": 92000000}],
        "ContributionPointDatas": [{"ContributionEventId": 92000000, "PointType": 1, "Point": 830}])")
            .insert(1, R"("HeroName": "Tarry", )"));
    const auto events = Fetch(_hub->SendGetRankingHistory(_hub->GetUserId()))->ContributionHistoryDataList;
    ASSERT_EQ(events.size(), 1u);
    // The event was put there without a rank, so this one comes from its 830 points.
    EXPECT_EQ(events[0]->Rank, MstContributionRankEnum::ARank);
    const auto given = Fetch(_hub->SendContributionInit(ManyHands));
    EXPECT_EQ(_hub->User().Profile->ContributionRank, MstContributionRankEnum::ARank);

    // That rank's sheet of stamps begins at once, and goes on with each day.
    ASSERT_EQ(given.size(), 1u);
    EXPECT_EQ(given[0]->Tag, EnumTagType::ContributionLoginBonus);
    // Asked after the init, since the setting goes by the rank that the player has now.
    const int64_t sheet = DataManager::GetCurrentContributionRankSetting()->CurrentPeriodLoginBonusId;
    const auto dayOf = [&]
    {
        const auto stamp = FindFirst(_hub->LoginBonusData(), [&](const auto& it) { return it.Id == sheet; });
        return stamp ? stamp->Idx : 0;
    };
    ComeBack();
    EXPECT_EQ(dayOf(), 0);
    // The player's part is empty, so just the day moves on, from the 24th to the 25th.
    PutServer(ServerAt(MakeTime(2026, 12, 25, 12, 0, 0, 540), ""));
    ComeBack();
    EXPECT_EQ(dayOf(), 2);
}
