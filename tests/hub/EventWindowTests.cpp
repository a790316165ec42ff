/*
 * Checks which events the hub offers, with the local game server deciding both the day and how far
 * the player is. Each step changes the server and logs in again before the hub is asked. The last
 * step swaps the hub's own user data to see when a new login is needed.
 */
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "records/master/rescue.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

using EventWindowTest = HubTest;
using enum MstEventTypeEnum;

} // namespace

TEST_F(EventWindowTest, EventsGoByTheServersClockAndBySomeStory)
{
    Register();
    const auto enter = [this](const std::string& player)
    {
        PutServer(ServerAt(MakeTime(2026, 12, 16, 12, 0, 0, 540), player));
        ComeBack();
    };
    // The rescue run is already in the data, so only the missing story can keep the list and the
    // party empty.
    enter(R"("RescuePlayingData": {"EventId": 201, "ChallengeLayerId": 20101, "ChallengeFloorId": 2,
        "RescueChallengeInfo": {"PartyCharaDatas": [{"CharaId": 11010, "StyleId": 1101000}]}})");
    EXPECT_TRUE(_hub->GetEventTimeInfoList(true).Infos.empty()) << "the story hasn't come that far";
    EXPECT_FALSE(_hub->RescueParty());

    // The rescue data from the first step is still on the server, so clearing this quest alone
    // brings out the party.
    enter(R"("Quests": [{"QuestId": 1000051, "ClearCnt": 1}])");
    const auto events = _hub->GetEventTimeInfoList(true);
    const EventTimeInfo* rescue = events.GetPlayable(Rescue);
    ASSERT_TRUE(rescue);
    EXPECT_EQ(rescue->EventId, 201);
    EXPECT_EQ(rescue->StaminaData, GetStaminaData(MstStaminaTypeEnum::Rescue));
    EXPECT_TRUE(rescue->StaminaData);
    EXPECT_FALSE(events.GetPlayable(Escape)) << "its turn comes later";
    EXPECT_FALSE(events.GetPlayable(StoryTour)->StaminaData);
    ASSERT_TRUE(_hub->RescueParty());
    EXPECT_EQ(_hub->RescueParty()->Units[0]->CharaId, 11010);
    EXPECT_EQ(_hub->GetPlayableSerialEventQuestInfo().RescueRecord->Id, 201);

    EXPECT_EQ(_hub->GetEventPeriod(Rescue, 201), std::pair(rescue->StartTime, rescue->EndTime));
    EXPECT_EQ(_hub->GetEventTitle(Rescue, 201), rescue->TitleName);
    EXPECT_EQ(_hub->GetEventTitle(Rescue, 1), "");
    EXPECT_NE(_hub->CreateMissionText(Rescue, 201, 201081, 1).find("10"), std::string::npos);
    EXPECT_EQ(_hub->CreateMissionText(Rescue, 201, 1, 1), "");
    EXPECT_FALSE(_hub->IsEventNeedRelogin(Rescue, 202)) << "it doesn't run";
    EXPECT_FALSE(_hub->IsEventNeedRelogin(Rescue, 201));
    // The event runs, but its rescue info is gone from the user data, and only another login could
    // bring it.
    const auto user = MakeRef<UserData>(_hub->User());
    user->RescueInfos.clear();
    _hub->SetDirectUserData(user, {});
    EXPECT_TRUE(_hub->IsEventNeedRelogin(Rescue, 201));
}
