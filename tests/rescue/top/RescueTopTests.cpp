/*
 * Checks what the entrance to a rescue shows: the floor to go on with, the mission to put forward,
 * the time until the next call and the order of the history. Progress and missions are read from
 * the hub's user, so these tests first store one with Play and then ask; the timer and the sorting
 * are static functions that need no user. The expected numbers rest on the three layers of the
 * shaft in the design data.
 */
#include "records/user/profile.hpp"
#include "rescue/top/RescueFeaturedMission.hpp"
#include "rescue/top/RescueHistoryList.hpp"
#include "rescue/top/RescueProgress.hpp"
#include "rescue/top/RescueRequesting.hpp"
#include "tests/DesignData.hpp"
#include "tests/hub/HubTest.hpp"
#include "tests/rules/Rows.hpp"

#include "records/user/mission.hpp"

using namespace App;
using enum RescueFloorClearState;

namespace
{

constexpr int64_t Shaft = 201, Ankle = 20101, Knee = 20102, Hat = 20103; // three floors each

class RescueTopTest : public HubTest
{
protected:
    void SetUp() override
    {
        HubTest::SetUp();
        LoadDesignData(MasterdataAccessor::Instance());
    }
    using Floors = List<Ref<RescueClearData>>;

    // Puts an empty profile into the copy that it was given, so that callers needn't think of one,
    // and replaces the hub's user with it.
    void Play(UserData user)
    {
        user.Profile = MakeRef<ProfileData>();
        _hub->SetDirectUserData(MakeRef<UserData>(user), {});
    }
    // A shorter way in for tests that need nothing but cleared floors and the place of the current
    // run.
    void Play(const Floors& floors, const RescuePlayingData& playing = {})
    {
        UserData user;
        user.RescueClears = floors;
        user.RescuePlayingData = MakeRef<RescuePlayingData>(playing);
        Play(user);
    }
    // Numbers the floors from 1 in the order of the states, as the size is read before the new
    // floor is added.
    static Floors Make(int64_t layerId, const std::vector<RescueFloorClearState>& states)
    {
        Floors floors;
        for (const auto state : states)
            floors.push_back(MakeRef<RescueClearData>(
                RescueClearData{.LayerId = layerId, .FloorId = int64_t(floors.size()) + 1, .FloorClearState = state}));
        return floors;
    }
};

} // namespace

TEST_F(RescueTopTest, WhereToGoOn)
{
    // A floor under way is written with two digits and an untouched layer as a plain 0. In the
    // second case floor 1 is cleared and the player stands on 2, hence 02/03. If all three floors
    // are reset, the layer counts as done with 03/03, the next one opens at floor 1, and the first
    // may be started over. Behind the last floor the calling floor is 0, as there is none left to
    // call from.
    const struct
    {
        const char* Name;
        int64_t PlayedLayer, PlayedFloor; // 0 without a way down
        Floors Known;
        int64_t OpenLayer, Calling;
        std::vector<int64_t> Next; // in each layer
        const char* Texts;
    } cases[] = {{"never been there", 0, 0, {}, Ankle, 1, {1, 0, 0}, "01/03 0/03 0/03"},
        {"on the second floor", Ankle, 2, Make(Ankle, {CLEARED}), Ankle, 2, {2, 0, 0}, "02/03 0/03 0/03"},
        {"the first layer is empty", 0, 0, Make(Ankle, {RESETTED, RESETTED, RESETTED}), Knee, 1, {1, 1, 0},
            "03/03 01/03 0/03"},
        {"once more", Ankle, 2, Make(Ankle, {RESETTED_CLEARED, RESETTED, RESETTED}), Ankle, 2, {2, 0, 0},
            "02/03 0/03 0/03"},
        {"behind the last floor", Ankle, 3, Make(Ankle, {CLEARED, CLEARED, CLEARED}), Ankle, 0, {1, 1, 1},
            "03/03 0/03 0/03"}};
    for (const auto& one : cases)
    {
        Play(one.Known, {.EventId = Shaft, .ChallengeLayerId = one.PlayedLayer, .ChallengeFloorId = one.PlayedFloor});
        const RescueProgress progress(Shaft);
        EXPECT_EQ(progress.OpenLayerId(), one.OpenLayer) << one.Name;
        EXPECT_EQ(progress.GetCallingFloor(), one.Calling) << one.Name;
        std::vector<int64_t> next;
        std::string texts;
        // Asks for the layers in the order of the shaft, which Next and Texts rely on.
        for (const int64_t layer : {Ankle, Knee, Hat})
        {
            next.push_back(progress.GetFloorToChallenge(layer));
            texts += (texts.empty() ? "" : " ") + progress.GetFloorText(layer);
        }
        EXPECT_EQ(next, one.Next) << one.Name;
        EXPECT_EQ(texts, one.Texts) << one.Name;
    }
}

TEST_F(RescueTopTest, TheLastFloorPaysOnce)
{
    Play(Floors());
    EXPECT_FALSE(RescueProgress(Shaft).IsFirstClearDone(Ankle));
    // The argument is the layer's place in the shaft, counted from 0, not its id. The first layer
    // isn't locked even for a new player; the second one is until the first has been done.
    EXPECT_EQ(RescueProgress(Shaft).GetLockText(0), "");
    EXPECT_NE(RescueProgress(Shaft).GetLockText(1), "");
    // Floors that were reset still prove that the layer was once cleared, so the first clear stays
    // done and doesn't come again.
    Play(Make(Ankle, {RESETTED, RESETTED, RESETTED}));
    EXPECT_TRUE(RescueProgress(Shaft).IsFirstClearDone(Ankle));
    EXPECT_FALSE(RescueProgress(Shaft).IsFirstClearDone(Knee));
    EXPECT_EQ(RescueProgress(Shaft).GetLockText(1), "");
}

TEST_F(RescueTopTest, TheMostImportantChoreUnderWay)
{
    using Step = std::pair<int64_t, int64_t>;
    auto& master = MasterdataAccessor::Instance();
    // The higher priority wins, so mission 2 goes before mission 1. Mission 3 isn't meant for the
    // top and must not be chosen even if nothing else is left.
    Put<MstRescueMissionRecord>(master,
        {{.Id = 1, .TopDisplay = 1, .TopDisplayPriority = 5}, {.Id = 2, .TopDisplay = 1, .TopDisplayPriority = 9},
            {.Id = 3}});
    Put<MstRescueMissionSetRecord>(master,
        {{.Id = Shaft, .MissionId = 1, .SubId = 1}, {.Id = Shaft, .MissionId = 2, .SubId = 1},
            {.Id = Shaft, .MissionId = 2, .SubId = 2}, {.Id = Shaft, .MissionId = 3, .SubId = 1}});
    const auto choose = [this](const std::vector<MissionData>& missions)
    {
        UserData user;
        for (const auto& mission : missions)
            user.RescueMissions.push_back(MakeRef<MissionData>(mission));
        Play(user);
        const auto chosen = RescueFeaturedMission::Choose(Shaft);
        // Nothing chosen becomes a pair of zeros, which no mission here has.
        return chosen ? Step(chosen->MissionId, chosen->NowMissionSubId) : Step();
    };
    const MissionData lesser{.EventId = Shaft, .MissionId = 1, .NowMissionSubId = 1};
    const MissionData later{.EventId = Shaft, .MissionId = 2, .NowMissionSubId = 2};
    const MissionData earlier{.EventId = Shaft, .MissionId = 2, .NowMissionSubId = 1};
    const MissionData hidden{.EventId = Shaft, .MissionId = 3, .NowMissionSubId = 1};
    auto done = earlier, ofAnotherShaft = earlier;
    // A mission that just waits for its reward is no longer under way. With it out of the running,
    // the choice falls to mission 1 in spite of its lower priority.
    done.State = MissionState::BEFORE_REWARD;
    ofAnotherShaft.EventId = Shaft + 1;
    // Both steps of mission 2 are under way, and the smaller step is taken although it comes last
    // in the list.
    EXPECT_EQ(choose({lesser, later, earlier}), Step(2, 1));
    EXPECT_EQ(choose({done, lesser, hidden}), Step(1, 1));
    EXPECT_EQ(choose({done, hidden, ofAnotherShaft}), Step(0, 0));
}

TEST(RescueRequestingTest, ThePauseIsToldInSeconds)
{
    // The text shows the whole seconds plus one: 29 becomes 30, 28.9 becomes 29, and 75 becomes
    // 76, which is 01:16. So it doesn't say 00:00 while time is left, and from 0 downward it is
    // empty.
    const std::pair<float, const char*> cases[] = {
        {29, "(00:30)"}, {28.9f, "(00:29)"}, {0.4f, "(00:01)"}, {0, ""}, {-5, ""}, {75, "(01:16)"}};
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(RescueRequesting::GetTimerText(seconds), text) << seconds;
}

TEST(RescueHistoryTest, WhoIsUnknownStandsLast)
{
    using List = RescueHistoryList;
    // Level 0 stands for a player without a profile, so neither level nor login is known.
    const auto make = [](int64_t id, int64_t level, int64_t seen)
    {
        const auto profile = MakeRef<ProfileDisplayData>();
        profile->CharaLvSum = level;
        profile->LastLoginTime = Time{seen};
        return MakeRef<FriendData>(FriendData{.FriendId = id, .ProfileDisplayData = level ? profile : nullptr});
    };
    // Player 2 has no profile and comes last in both directions, so the order isn't simply turned
    // round. Players 1 and 4 share level 10, and 1 stays in front of 4 either way.
    const std::tuple<List::SortType, List::SortOrder, std::vector<int64_t>> cases[] = {
        {List::SortType::TotalLevel, List::SortOrder::Descending, {3, 1, 4, 2}},
        {List::SortType::TotalLevel, List::SortOrder::Ascending, {1, 4, 3, 2}},
        {List::SortType::LoginTime, List::SortOrder::Descending, {1, 3, 4, 2}}};
    for (const auto& [type, order, expected] : cases)
    {
        // Sort also removes the null entry, without which the loop below couldn't read each id.
        // The list type needs its full name, as List means the history here.
        Shared::List<Ref<FriendData>> players{make(1, 10, 9), make(2, 0, 0), nullptr, make(3, 30, 5), make(4, 10, 1)};
        List::Sort(players, type, order);
        std::vector<int64_t> ids;
        for (const auto& player : players)
            ids.push_back(player->FriendId);
        EXPECT_EQ(ids, expected);
    }
}
