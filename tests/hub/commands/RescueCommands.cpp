/*
 * Plays the rescue event through the hub: going down a layer, reporting a floor, calling for help
 * and coming for others. Begin sets the clock and the player, an entry opens a run and draws who
 * waits on the floor, and Report marks those people as rescued and sends the result. That result
 * moves RescuePlayingData on, resets it or leaves the player waiting. Commands with a fixed
 * outcome are rows in Cases; those that depend on a draw are tried in RescueTest, mostly by
 * reading the hub's user data after the calls.
 */
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/rescue.hpp"
#include "records/user/chara.hpp"
#include "records/user/dungeon_run.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

// The JSON texts below repeat 201 and 20101 as plain numbers and have to follow any change here.
constexpr int64_t Shaft = 201, Layer = 20101;

// Cases keeps pointers into this string and into Ringing, so both have to be defined above it and
// stay unchanged.
const std::string AtTheShaft = ServerAt(MakeTime(2026, 12, 16, 12, 0, 0, 540), "");
// A player on floor 2 who has called for help at the given hour and minute, while the server's
// clock stands at noon. The raw text breaks off inside the date so that the time can be put in:
// "11:55" becomes "2026-12-16 11:55:00 +09:00".
std::string RingingSince(const std::string& time)
{
    return ServerAt(MakeTime(2026, 12, 16, 12, 0, 0, 540),
        R"("RescuePlayingData": {"EventId": 201, "ChallengeLayerId": 20101, "ChallengeFloorId": 2, "RescueRequested": true,
            "RescueRequestStartDateTime": "2026-12-16 )"
            + time + R"(:00 +09:00", "RescueChallengeInfo": {"FirstFloorEntryHp": 10}})");
}
// Five minutes of waiting can still be given up, as the Reset row shows. After an hour a neighbour
// has come, and a reset is refused with 6100.
const std::string Ringing = RingingSince("11:55"), Found = RingingSince("11:00");

// Party 1 on the first floor as a first entry. It has the shape of a CommandCase::Call, so tests
// can hand it to Finish by name.
Routine Enter(DataManager& hub) { return hub.SendRescueEntry(1, Layer, 1, true); }

// Needs a successful entry before it, because the challenge info it reads comes from there.
// Everybody on the floor is marked as rescued even for a lost fight; the server then counts
// nobody.
Routine Report(DataManager& hub, DungeonExploringResultType result, RescueMopUpTypeEnum mopUp)
{
    for (const auto& user : hub.GetRescueChallengeInfo()->RescueRequestUsers)
        hub.AddRescuedUserId(user->UserId);
    return hub.SendRescueResult(Shaft, Layer, 1, result, hub.GetClientPartyData(1), mopUp, {});
}

// The long text of the Reset row names each changed field with its old and new value.
// RescueChallengeInfo is written out whole, so a new field in it changes this text, too.
const std::vector<CommandCase> Cases = {
    {"api/Rescue/GetAppeal", "calls from below", AtTheShaft.c_str(),
        [](DataManager& hub) { return hub.SendRescueRequestAppeal(Shaft, Layer, 1); }, ""},
    {"api/Rescue/GetRescuerRescueeList", "who helped whom", AtTheShaft.c_str(),
        [](DataManager& hub) { return hub.SendRescueHistory(); }, ""},
    {"api/Rescue/Reset", "the way down begins anew", Ringing.c_str(),
        [](DataManager& hub) { return hub.SendRescueReset(); },
        R"(RescuePlayingData ChallengeLayerId 20101 > 0, RescuePlayingData ChallengeFloorId 2 > 0, RescuePlayingData RescueRequested true > false, RescuePlayingData RescueChallengeInfo {"PartyCharaDatas":null,"PartyExtraData":null,"RescueCharaStatusDatas":null,"RescueItems":null,"RescueRequestUsers":null,"RentalPartyUnitData":null,"FlooredRemainHpPercent":0,"FirstFloorEntryHp":10} > null)",
        [](DataManager& hub) { return hub.SendRescueReset(); }},
};

// Which people wait on a floor, and who comes for the player, is drawn.
const CommandCases Drawn{"api/Rescue/Entry", "api/Rescue/Result", "api/Rescue/ConfirmState"};

class RescueTest : public CommandTest
{
protected:
    void SetUp() override
    {
        CommandTest::SetUp();
        Begin(AtTheShaft);
    }
    // Hides the base's Finish, which has to be named in full here. It runs the command to its end
    // and gives back the server's code, 1 for success, so a test can also expect a refusal.
    int32_t Finish(const CommandCase::Call& command)
    {
        HubTest::Finish(command(*_hub));
        return LastResCode();
    }
};

} // namespace

COMMAND_CASES(Rescue, Cases)

TEST_F(RescueTest, AFloorIsWonAndThePartyGoesOn)
{
    EXPECT_TRUE(_hub->IsNeedHpInitialized());
    // Asked before the entry, so that the people heard can be compared with those who then wait on
    // the floor.
    const auto heard = Fetch(_hub->SendRescueRequestAppeal(Shaft, Layer, 1));
    const int64_t air = GetCurrentStamina(MstStaminaTypeEnum::Rescue);
    EXPECT_EQ(Finish(Enter), 1);
    ASSERT_TRUE(_hub->IsValidDungeonExploring());
    EXPECT_FALSE(_hub->IsNeedHpInitialized());
    EXPECT_TRUE(_hub->IsRescuePartyFixed());
    const auto users = _hub->GetRescueChallengeInfo()->RescueRequestUsers;
    ASSERT_EQ(users.size(), 4u);
    ASSERT_FALSE(heard.empty());
    EXPECT_EQ(users[0]->UserName, heard.at(0)->UserName) << "whoever was heard is there";
    // The second call for the same person is turned down. Report adds this one again without harm,
    // so RescueeNum below is 4 and not 5.
    EXPECT_TRUE(_hub->AddRescuedUserId(users[0]->UserId));
    EXPECT_FALSE(_hub->AddRescuedUserId(users[0]->UserId));
    // Whether somebody drops an item is drawn, so either there is one item or this person had
    // none.
    EXPECT_TRUE(_hub->GetCurrentRescueItemList().size() == 1 || !users[0]->DropRescueItem);

    EXPECT_EQ(Finish([](DataManager& hub)
                  { return Report(hub, DungeonExploringResultType::Win, RescueMopUpTypeEnum::INVALID); }),
        1);
    EXPECT_EQ(_hub->User().RescuePlayingData->ChallengeFloorId, 2);
    EXPECT_EQ(_hub->User().RescueInfos.at(0)->RescueeNum, 4);
    // Four people at 10 points each, with no friends or other bonus.
    EXPECT_EQ(_hub->User().RescueInfos.at(0)->RescuePointSum, 40);
    EXPECT_GT(_hub->User().RescueInfos.at(0)->BestRanking, 0);
    // A reported result empties the list, so the next floor starts counting from nobody.
    EXPECT_TRUE(_hub->RescuedUserIds().empty());
    EXPECT_EQ(RescueEvents::CheckLayerPlayStatus(Layer, _hub->User().RescueClears),
        RescueEvents::RescueLayerPlayStatus::Playing);

    // The second layer stays locked while the first still has floors to go.
    const auto layers = _hub->CreateLayerPlayDatas(Shaft, Layer);
    ASSERT_EQ(layers.size(), 3u);
    EXPECT_TRUE(layers[0].IsActive);
    EXPECT_TRUE(layers[1].IsLocked);

    // Party 2 is asked for, but the crew was fixed with the first entry, so the run goes on with
    // party 1.
    EXPECT_EQ(Finish([](DataManager& hub) { return hub.SendRescueEntry(2, Layer, 2, false); }), 1);
    EXPECT_EQ(_hub->DungeonExploring->UsePartyNo, 1) << "whoever went down first";
    EXPECT_EQ(GetCurrentStamina(MstStaminaTypeEnum::Rescue), air - 2) << "each floor has its price";
}

TEST_F(RescueTest, FriendsGlimsAndAFreshCrewAreWorthMore)
{
    // Eight friends whose FriendIdx and FriendId are the same number. With these, all four people
    // waiting on the floor turn out to be friends.
    std::string friends;
    for (const std::string id : {"101", "102", "103", "104", "105", "106", "107", "108"})
        friends += (friends.empty() ? "" : ", ") + (R"({"FriendIdx": )" + id) + R"(, "FriendId": )" + id + "}";
    // The Glim is tied to the crew by SpiritUniqueIdx 900, which has to match the UniqueIdx in
    // Spirits. The crew is already on its way, so the entry below isn't a first one.
    Begin(ServerAt(MakeTime(2026, 12, 16, 12, 0, 0, 540),
        R"("Friends": [)" + friends + R"(], "Spirits": [{"UniqueIdx": 900, "SpiritId": 40003, "LimitBreakCnt": 1}],
        "RescueInfos": [{"EventId": 201, "RankingPermitted": true, "BestRanking": 1}],
        "RescuePlayingData": {"EventId": 201, "ChallengeLayerId": 20101, "ChallengeFloorId": 1,
            "RescueChallengeInfo": {"FirstFloorEntryHp": 10, "RescueItems": [], "PartyExtraData": {"PartyNo": 1, "SpiritUniqueIdx": 900}}})"));
    EXPECT_EQ(Finish([](DataManager& hub) { return hub.SendRescueEntry(1, Layer, 1, false); }), 1);
    for (const auto& user : _hub->GetRescueChallengeInfo()->RescueRequestUsers)
        _hub->AddRescuedUserId(user->UserId);
    // 8 HP are left of the 10 at the first entry, which gives rank A. This has to be set before
    // the result is sent.
    _hub->SetDungeonExploringCharaStatusDatas({MakeRef<CharaStatusData>(CharaStatusData{.Hp = 8})});
    const auto result = Fetch(_hub->SendRescueResult(Shaft, Layer, 1, DungeonExploringResultType::Win,
                                  _hub->GetClientPartyData(1), RescueMopUpTypeEnum::INVALID, {}))
                            .first;
    const auto points = result->PointDetail;
    EXPECT_EQ(points->Friend, 4);
    EXPECT_EQ(points->SpiritBonus, 1.2);
    EXPECT_EQ(points->HPBonus, MstRescueHpBonusRankTypeEnum::A);
    // 4 x 10 for the people, 4 x 5 for friends and 7 for the crew make 67; times 1.2 that is 80.4,
    // and the fraction is dropped.
    EXPECT_EQ(points->RescuePointOnce, 80) << "four times 10, and 5 for a friend; 7 for the crew; a fifth for the Glim";
    ASSERT_TRUE(result->ActivityData) << "friends do something, too";
    EXPECT_FALSE(EventWindows::CreateMissionText(
        MstEventTypeEnum::Rescue, Shaft, result->ActivityData->MissionId, result->ActivityData->MissionSubId)
            .empty());
    EXPECT_FALSE(result->IsUpdateBestRanking) << "it was the first already";
}

// Refused entries mustn't leave a trace: after both wrong starts the first floor still opens, and
// after the jump to floor 3 the second one does.
TEST_F(RescueTest, TheWayDownBeginsAtTheTopAndGoesFloorByFloor)
{
    constexpr int64_t Deeper = Layer + 1;
    const auto enter = [this](int64_t layer, int64_t floor, bool isFirst)
    { return Finish([=](DataManager& hub) { return hub.SendRescueEntry(1, layer, floor, isFirst); }); };
    EXPECT_NE(enter(Deeper, 1, true), 1) << "nobody has been through the first layer";
    EXPECT_NE(enter(Layer, 2, true), 1);
    EXPECT_EQ(enter(Layer, 1, true), 1);
    EXPECT_EQ(Finish([](DataManager& hub)
                  { return Report(hub, DungeonExploringResultType::Win, RescueMopUpTypeEnum::INVALID); }),
        1);
    EXPECT_NE(enter(Layer, 3, false), 1) << "two floors at once";
    EXPECT_EQ(enter(Layer, 2, false), 1);
    // RESET after a defeat gives up the whole way down, unlike SEND, which leaves the player
    // waiting for help.
    EXPECT_EQ(Finish([](DataManager& hub)
                  { return Report(hub, DungeonExploringResultType::Lose, RescueMopUpTypeEnum::RESET); }),
        1);
    EXPECT_EQ(_hub->User().RescuePlayingData->ChallengeLayerId, 0) << "given up";
}

TEST_F(RescueTest, NothingIsReportedWithoutARun)
{
    // Throws away what SetUp has sent, so the empty log below proves that the hub stops the report
    // itself and doesn't ask the server.
    TakeRequests();
    EXPECT_EQ(Fetch(_hub->SendRescueResult(Shaft, Layer, 1, DungeonExploringResultType::Win, {}, {}, {})).second, 0);
    EXPECT_EQ(TakeRequests(), "");
}

// Report has marked the people on the floor, but a lost fight rescues nobody, so RescueeNum stays
// 0. While the call for help is open, a new entry is refused and no run is left behind.
TEST_F(RescueTest, WhoFallsWaitsForSomebody)
{
    EXPECT_EQ(Finish(Enter), 1);
    EXPECT_EQ(Finish([](DataManager& hub)
                  { return Report(hub, DungeonExploringResultType::Lose, RescueMopUpTypeEnum::SEND); }),
        1);
    EXPECT_TRUE(_hub->User().RescuePlayingData->RescueRequested);
    EXPECT_EQ(_hub->User().RescueInfos.at(0)->RescueeNum, 0);
    EXPECT_NE(Finish(Enter), 1);
    EXPECT_FALSE(_hub->IsValidDungeonExploring());
}

// Three players share one server. The first falls and calls, the second finds and rescues the
// first, and the third shows that the call is closed by then. Each is a new Begin, and ComeBack
// returns to the first, whose Player was kept for that.
TEST_F(RescueTest, PlayersComeForEachOther)
{
    const auto report = [this](DungeonExploringResultType result, RescueMopUpTypeEnum mopUp)
    { EXPECT_EQ(Finish([&](DataManager& hub) { return Report(hub, result, mopUp); }), 1); };
    const auto isThere = [this](const Player& player) { return bool(_hub->GetRescueeDisplayData(player.UserId)); };
    const Player fallen = WhoPlays();
    EXPECT_EQ(Finish(Enter), 1);
    report(DungeonExploringResultType::Lose, RescueMopUpTypeEnum::SEND);

    StartHub(); // which has heard nobody yet
    Begin(AtTheShaft);
    const Player helper = WhoPlays();
    EXPECT_EQ(Fetch(_hub->SendRescueRequestAppeal(Shaft, Layer, 1)).at(0)->StyleId, 1101000) << "who led the crew";
    EXPECT_EQ(Finish(Enter), 1);
    EXPECT_TRUE(isThere(fallen));
    // The fallen player takes one of the four places and doesn't come on top of them.
    EXPECT_EQ(_hub->GetRescueChallengeInfo()->RescueRequestUsers.size(), 4u);
    report(DungeonExploringResultType::Win, RescueMopUpTypeEnum::INVALID);

    Begin(AtTheShaft);
    EXPECT_EQ(Finish(Enter), 1);
    EXPECT_FALSE(isThere(fallen)) << "somebody has come already";

    ComeBack(fallen);
    // Too late to give up, although the call is fresh: somebody has already come.
    // SendRescueConfirm then hands over the helper and the lent crew member.
    EXPECT_EQ(Finish([](DataManager& hub) { return hub.SendRescueReset(); }), 6100);
    const auto rescuer = Fetch(_hub->SendRescueConfirm());
    ASSERT_TRUE(rescuer);
    EXPECT_EQ(rescuer->UserId, helper.UserId) << "at once";
    const auto lent = _hub->GetRescueChallengeInfo()->RentalPartyUnitData;
    ASSERT_TRUE(lent);
    EXPECT_EQ(lent->UserId, helper.UserId);
    EXPECT_EQ(lent->Style->StyleId, 1101000);
    EXPECT_GT(lent->Weapon->WeaponId, 0);
    EXPECT_EQ(lent->Weapon->UniqueIdx, -1) << "the fallen one has another of that number";
}

// The layer has three floors and counts as Clear when each of them has been won at some time, even
// if reset since. A lone RESETTED is NotPlay, but three of them are Clear; two CLEARED are still
// Playing.
TEST_F(RescueTest, LayersByTheirFloors)
{
    using enum RescueFloorClearState;
    using Status = RescueEvents::RescueLayerPlayStatus;
    const std::pair<std::vector<RescueFloorClearState>, Status> cases[] = {{{}, Status::NotPlay},
        {{CLEARED, INVALID}, Status::Playing}, {{CLEARED, RESETTED}, Status::Playing},
        {{RESETTED, RESETTED, RESETTED}, Status::Clear}, {{RESETTED}, Status::NotPlay},
        {{CLEARED, RESETTED_CLEARED, CLEARED}, Status::Clear}, {{CLEARED, CLEARED}, Status::Playing}};
    for (const auto& [states, status] : cases)
    {
        // The size is read before the new entry is added, so the states get floors 1, 2, 3 in the
        // order they are written.
        auto floors = List<Ref<RescueClearData>>::Empty();
        for (const auto state : states)
            floors.push_back(MakeRef<RescueClearData>(
                RescueClearData{.LayerId = Layer, .FloorId = int64_t(floors.size()) + 1, .FloorClearState = state}));
        EXPECT_EQ(RescueEvents::CheckLayerPlayStatus(Layer, floors), status);
    }
}

// Two floors are done and the player stands before the third. Winning it sets the layer back to 0
// and still leaves it Clear, so the next entry has to be a first one on floor 1.
TEST_F(RescueTest, TheLastFloorOpensTheLayerAnew)
{
    Begin(ServerAt(MakeTime(2026, 12, 16, 12, 0, 0, 540),
        R"("RescueClears": [{"LayerId": 20101, "FloorId": 1, "FloorClearState": 1}, {"LayerId": 20101, "FloorId": 2, "FloorClearState": 1}],
        "RescuePlayingData": {"EventId": 201, "ChallengeLayerId": 20101, "ChallengeFloorId": 3, "RescueChallengeInfo": {"FirstFloorEntryHp": 10,
            "RescueItems": []}})"));
    EXPECT_EQ(Finish([](DataManager& hub) { return hub.SendRescueEntry(1, Layer, 3, false); }), 1);
    EXPECT_EQ(Finish([](DataManager& hub)
                  { return Report(hub, DungeonExploringResultType::Win, RescueMopUpTypeEnum::INVALID); }),
        1);
    EXPECT_EQ(_hub->User().RescuePlayingData->ChallengeLayerId, 0);
    EXPECT_EQ(RescueEvents::CheckLayerPlayStatus(Layer, _hub->User().RescueClears),
        RescueEvents::RescueLayerPlayStatus::Clear);
    EXPECT_EQ(Finish(Enter), 1) << "once more from the first floor on";
}

TEST_F(RescueTest, ACrewThatHasBeenThereOftenStillLearnsAndFindsRope)
{
    // Gorm went down alone. At home the party is another one by now.
    Begin(ServerAt(MakeTime(2026, 12, 16, 12, 0, 0, 540),
        R"("RescueClears": [{"LayerId": 20101, "FloorId": 1, "FloorClearState": 2}],
        "RescuePlayingData": {"EventId": 201, "ChallengeLayerId": 20101, "ChallengeFloorId": 1, "RescueChallengeInfo": {"FirstFloorEntryHp": 10,
            "RescueItems": [], "PartyCharaDatas": [{"PartyNo": 1, "PositionIdx": 0, "CharaId": 11011, "StyleId": 1101100}]}})"));
    EXPECT_EQ(Finish([](DataManager& hub) { return hub.SendRescueEntry(1, Layer, 1, false); }), 1);
    // The fight is put into the run by hand, since no dungeon is played here. DungeonExploring
    // exists after the entry, so this can't move above it.
    const auto fight = MakeRef<DungeonExploringBattleData>(DungeonExploringBattleData{
        .CurrentType = DungeonExploringBattleData::BattleType::EventBattle, .EventBattleId = 2010101});
    _hub->DungeonExploring->BattleInfo =
        MakeRef<DungeonExploringBattleInfo>(DungeonExploringBattleInfo{.Battles = {fight}});
    EXPECT_EQ(Finish([](DataManager& hub)
                  { return Report(hub, DungeonExploringResultType::Win, RescueMopUpTypeEnum::INVALID); }),
        1);
    // Experience goes to the crew stored with the challenge, not to the party at home, although
    // Report sends the latter.
    const auto expOf = [this](int64_t charaId) { return GetCharaData(&_hub->User(), charaId)->DispExp; };
    EXPECT_GT(expOf(11011), 0);
    EXPECT_EQ(expOf(11010), 0) << "she stayed at home";
    // The ranking shows the crew that went down as well: one unit, with Gorm's style.
    const auto& shown = _hub->User().RescueInfos.at(0)->RankingPartysData->RankingPartyDataList.at(0);
    ASSERT_EQ(shown->RankingPartyUnitDataList.size(), 1u);
    EXPECT_EQ(shown->RankingPartyUnitDataList[0]->StyleId, 1101100);
    EXPECT_EQ(_hub->GetEventItemNum(MstEventTypeEnum::Rescue, Shaft), 2);
}

// PutServer moves the clock and ComeBack loads the same player again, where Begin would put
// another state in place. A clock ten years back leaves the call open. A month later it is closed,
// the layer is 0, and the HP are to be set anew.
TEST_F(RescueTest, WhoeverStillWaitsWhenTheShaftClosesBeginsTheNextOneAtTheTop)
{
    const auto player =
        R"("RescuePlayingData": {"EventId": 201, "ChallengeLayerId": 20101, "ChallengeFloorId": 2, "RescueRequested": true,
        "RescueRequestStartDateTime": "2026-12-25 23:55:00 +09:00", "RescueChallengeInfo": {"FirstFloorEntryHp": 10}})";
    Begin(ServerAt(MakeTime(2026, 12, 25, 23, 58, 0, 540), player));
    EXPECT_TRUE(_hub->User().RescuePlayingData->RescueRequested);
    PutServer(ServerAt(MakeTime(2016, 12, 25, 12, 0, 0, 540), "")); // a wrong clock
    ComeBack();
    EXPECT_TRUE(_hub->User().RescuePlayingData->RescueRequested);
    PutServer(ServerAt(MakeTime(2027, 1, 25, 12, 0, 0, 540), ""));
    ComeBack();
    EXPECT_FALSE(_hub->User().RescuePlayingData->RescueRequested);
    EXPECT_EQ(_hub->User().RescuePlayingData->ChallengeLayerId, 0);
    EXPECT_TRUE(_hub->IsNeedHpInitialized());
    // Layer + 100 is 20201, a layer of the next event.
    EXPECT_EQ(Finish([](DataManager& hub) { return hub.SendRescueEntry(1, Layer + 100, 1, true); }), 1);
}

TEST_F(RescueTest, ANeighbourComesAndLendsSomebody)
{
    // The call is an hour old, and no other player has answered it, so a neighbour steps in.
    // Confirming closes the call, lends a crew member of that neighbour and enters the same person
    // in the history.
    Begin(Found);
    EXPECT_EQ(Finish([](DataManager& hub) { return hub.SendRescueReset(); }), 6100) << "too late to give up";
    const auto rescuer = Fetch(_hub->SendRescueConfirm());
    ASSERT_TRUE(rescuer);
    const auto& playing = _hub->User().RescuePlayingData;
    EXPECT_FALSE(playing->RescueRequested);
    ASSERT_TRUE(playing->RescueChallengeInfo->RentalPartyUnitData);
    EXPECT_EQ(playing->RescueChallengeInfo->RentalPartyUnitData->UserId, rescuer->UserId);
    const auto history = Fetch(_hub->SendRescueHistory());
    EXPECT_EQ(history.RescuerNum, 1);
    ASSERT_EQ(history.RescuerList.size(), 1u);
    EXPECT_EQ(history.RescuerList[0]->FriendId, rescuer->UserId);
}
