/*
 * Plays the wall defense event through the hub, from finding a foe to the reward of a whole wave.
 * A test usually calls Look for the targets, Enter to pay for a fight, and Fight or
 * SendWalldefenseResult to end it; a result needs an entry before it. PutServer then moves the
 * clock, and the next Look brings what friends, neighbours and the harbour have done meanwhile.
 * Look also keeps the news and gifts of its reply in the fixture, and news that has been told
 * isn't told again, so the number and order of looks matter. Tests with two players switch between
 * them with ComeBack.
 */
#include "base/Codec.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/event/WalldefenseResCode.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/user/CharaStatusDataExtensions.hpp"
#include "data/user/ItemSubParams.hpp"
#include "hub/HubHooks.hpp"
#include "records/master/home.hpp"
#include "records/master/player_style.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/profile.hpp"
#include "tests/hub/commands/CommandTest.hpp"

#include <set>

using namespace App;

namespace
{

// The states below write this event as 401 in their JSON, so the two have to be changed together.
constexpr int64_t Storm = 401;

// One fighter in party 1001 and one friend, 102, are on the server at the given time. What is
// passed as more goes in as it is, right after the last entry, so it has to begin with a comma.
std::string OnTheWall(Time time, const std::string& more = "")
{
    return ServerAt(time,
        R"("PartyCharas": [{"PartyNo": 1001, "PositionIdx": 0, "CharaId": 11011, "StyleId": 1101100, "WeaponUniqueIdx": 2}],
           "Friends": [{"FriendId": 102}])"
            + more);
}
// Minutes past noon on 13 January. They may run over the hour: 4321 is three days and a minute,
// thus 12:01 on the 16th.
std::string OnTheWall(int32_t minute) { return OnTheWall(MakeTime(2027, 1, 13, 12, minute, 0, 540)); }

// What the sea sends is drawn.
const CommandCases Drawn{"api/walldefense/GetInfo", "api/walldefense/ReloadEnemy", "api/walldefense/Entry",
    "api/walldefense/Result", "api/walldefense/GetRewardLog"};

class WallTest : public CommandTest
{
protected:
    // The hook names Storm's record whatever the clock says. Begin comes after the base has been
    // set up.
    void SetUp() override
    {
        CommandTest::SetUp();
        Begin(OnTheWall(0));
        HubHooks::GetWallDefenseRecord = {
            this, [] { return MasterdataAccessor::Instance().Get<MstWdRecord>().Get(Storm); }};
    }
    // The hook belongs to no fixture but is bound to this one, so it has to be emptied before the
    // fixture goes, or the next test would still find it.
    void TearDown() override
    {
        HubHooks::GetWallDefenseRecord = {};
        CommandTest::TearDown();
    }
    // Replaces _news and _given each time. A test that needs both the news and a second look has
    // to read the news first.
    WallDefenses::Targets Look()
    {
        const auto news = Fetch(_hub->SendWalldefenseGetInfo(Storm, false));
        EXPECT_EQ(news.ResCode, 1);
        _news = news.HelpNotifications;
        _given = news.AddItemList;
        return news.TargetDatas;
    }
    // Returns the ResCode: 1 if the fight may begin, otherwise the reason, such as TargetDefeated.
    // The foe is named by its finder and the finder's index for it, so an old display entry can
    // still be used after the foe has gone.
    int32_t Enter(const WalldefenseHelpDisplayData& foe, int64_t shots = 0, int64_t salt = 1)
    {
        ProtocolWalldefenseEntryRequest request;
        request.SearcherUserId = foe.SearcherUserId;
        request.SearchersEnemyIndex = foe.SearchersEnemyIndex;
        request.PartyNo = 1001;
        request.UseStamina = salt;
        request.UseBulletCount = shots;
        return Fetch(_hub->SendWalldefenseEntry(request))->ResCode;
    }

    // Ends the fight by running out of time. Unlike a lost fight its damage counts, and enough of
    // it still defeats the foe.
    Ref<ProtocolWalldefenseResultResponse> Fight(int64_t damage)
    {
        return Fetch(_hub->SendWalldefenseResult(BattleConstants::BattleResultEnum::TimeUp, damage, 3, {}, {}, {}));
    }
    // Makes a new player whose one friend is the given player, in place of 102. Take WhoPlays
    // before this call to keep hold of the earlier player.
    void BeginAsFriendOf(const Player& player, const std::string& more = "")
    {
        Begin(ServerAt(MakeTime(2027, 1, 13, 12, 0, 0, 540),
            R"("PartyCharas": [{"PartyNo": 1001, "PositionIdx": 0, "CharaId": 11011, "StyleId": 1101100}],
                "Friends": [{"FriendId": )"
                + std::to_string(player.UserId) + "}]" + more));
    }

    // It looks for itself and so uses up the news: a second call at the same time gives 0.
    int64_t CountEnds() // of waves, of which the player hears now
    {
        Look();
        return std::ranges::count(
            _news, WalldefenseHelpNotificationType::WaveEnd, [](const auto& news) { return news->NotificationType; });
    }

    WallDefenses::Notifications _news; // of the last look, and what came with it
    List<Ref<ItemModel>> _given;

    // The missions used here carry the number of their action as their id. One that hasn't been
    // started counts as 0.
    static int64_t CountOf(MstMissionActionTypeEnum action) // among the chores
    {
        for (const auto& mission : Hub()->User().Missions)
            if (mission->MissionId == int64_t(action))
                return mission->Count;
        return 0;
    }
    // A level weighs a million, so that a rise shows as more even if DispExp drops with it: level
    // 2 with 900 gives 2,000,900, level 3 with 0 gives 3,000,000. This holds while DispExp stays
    // below a million.
    static int64_t CountExp()
    {
        int64_t exp = 0;
        for (const auto& chara : Hub()->User().Charas)
            exp += chara->Lv * 1'000'000 + chara->DispExp;
        return exp;
    }
};

} // namespace

TEST_F(WallTest, AFoeIsFoundFoughtAndGone)
{
    const auto targets = Look();
    // The order is relied on all through these tests: the player's own foe comes first, and index
    // 3 is one that somebody else asks help for.
    ASSERT_EQ(targets.size(), 4u);
    EXPECT_EQ(targets[0]->TargetKind, WallDefenseTargetData::Kind::Own);
    EXPECT_EQ(targets[3]->TargetKind, WallDefenseTargetData::Kind::Help);
    EXPECT_EQ(targets[3]->DataId, 3);
    const auto foe = targets[0]->HelpDisplayData;
    EXPECT_EQ(Enter(*foe), 1);

    const int64_t exp = CountExp();
    // A billion is meant to be more than the foe can bear; other tests use it the same way.
    const auto result =
        Fetch(_hub->SendWalldefenseResult(BattleConstants::BattleResultEnum::Win, 1'000'000'000, 12, {}, {}, {}));
    EXPECT_GT(CountExp(), exp);
    EXPECT_EQ(result->ResCode, 1);
    EXPECT_FALSE(result->AddItemList.empty());
    EXPECT_GT(_hub->GetWalldefenseInfo(Storm)->Score, 0);
    EXPECT_GT(_hub->GetWalldefenseInfo(Storm)->MercuryCannonballCount, 0);
    EXPECT_TRUE(WallDefenses::GetUpdateWdRewardLog());
    EXPECT_EQ(CountOf(MstMissionActionTypeEnum::WinBattle), 1);
    // The entry was used up by the first result, so a second one without a new entry is refused.
    EXPECT_NE(Fetch(_hub->SendWalldefenseResult(BattleConstants::BattleResultEnum::Win, 1, 1, {}, {}, {}))->ResCode, 1)
        << "it pays once";

    EXPECT_EQ(Fetch(_hub->SendWalldefenseReloadEnemy(foe))->ResCode, int32_t(WalldefenseResCode::TargetDefeated));
    EXPECT_EQ(Enter(*foe), int32_t(WalldefenseResCode::TargetDefeated));
    // One entry shows too that the refused result has left nothing in the log.
    EXPECT_EQ(Fetch(_hub->SendWalldefenseGetRewardLog())->RewardLogList.size(), 1u);
}

TEST_F(WallTest, AFightThatIsCutOffHasCostNothing)
{
    // The two shells come from a state of their own, which ComeBack takes up before the party is
    // put on the wall.
    PutServer(ServerAt(MakeTime(2027, 1, 13, 12, 0, 0, 540),
        R"("WalldefenseInfos": [{"EventId": 401, "MercuryCannonballCount": 2}])"));
    ComeBack();
    PutServer(OnTheWall(0));
    const auto price = [this]
    {
        return std::pair(GetCurrentStamina(MstStaminaTypeEnum::WallDefense),
            _hub->GetWalldefenseInfo(Storm)->MercuryCannonballCount);
    };
    const auto [salt, shots] = price();
    // With 2 shells this asks for 3. The refused entry has to be free, or the sum two lines on
    // wouldn't come out.
    EXPECT_NE(Enter(*Look()[0]->HelpDisplayData, shots + 1), 1) << "more shells than there are";
    EXPECT_EQ(Enter(*Look()[0]->HelpDisplayData, 2), 1);
    // One salt by Enter's default, and both shells: 2 - 2 = 0.
    EXPECT_EQ(price(), std::pair(salt - 1, shots - 2));
    // No result was sent, so coming back gives up the fight and returns its price.
    ComeBack();
    EXPECT_EQ(price(), std::pair(salt, shots));
}

TEST_F(WallTest, WhatWasBegunTheNeighboursBringToAnEnd)
{
    const auto foe = Look().at(3)->HelpDisplayData;
    ASSERT_EQ(_news.size(), 1u);
    EXPECT_EQ(_news[0]->NotificationType, WalldefenseHelpNotificationType::Request);
    EXPECT_EQ(_news[0]->DisplayUserId, foe->SearcherUserId);
    Ref<ProfileDisplayData> caller;
    // The caller's profile travels packed inside the notification and has to be unpacked before
    // its name can be compared.
    ASSERT_TRUE(Unpack(_news[0]->SerializedDisplayProfileDataList.at(0), caller));
    EXPECT_EQ(caller->UserName, foe->PrevUserName);

    EXPECT_EQ(Enter(*foe), 1);
    const int64_t exp = CountExp();
    // The damage would be enough to win, but the outcome is Lose, and so it is worth nothing: no
    // experience, score or items, and the foe isn't hurt.
    auto result =
        Fetch(_hub->SendWalldefenseResult(BattleConstants::BattleResultEnum::Lose, 1'000'000'000, 12, {}, {}, {}));
    EXPECT_EQ(CountExp(), exp) << "nobody learns from a lost fight";
    EXPECT_EQ(_hub->GetWalldefenseInfo(Storm)->Score, 0) << "nothing of it counts";
    EXPECT_TRUE(result->AddItemList.empty());
    EXPECT_TRUE(result->HelpNotificationList.empty());
    EXPECT_EQ(Enter(*foe), 1) << "and the foe is still there";
    // A single point of damage with TimeUp is enough to have taken part, which is what the reward
    // half an hour later rests on.
    result = Fetch(_hub->SendWalldefenseResult(BattleConstants::BattleResultEnum::TimeUp, 1, 12, {}, {}, {}));
    EXPECT_GT(CountExp(), exp);
    EXPECT_TRUE(result->HelpNotificationList.empty());
    Look();
    EXPECT_TRUE(_news.empty()) << "they wait a while";

    // The neighbours had done nothing at 12:00; by 12:30 they have finished the foe.
    PutServer(OnTheWall(30));
    Look();
    ASSERT_EQ(_news.size(), 2u);
    const auto& victory = *_news[0];
    EXPECT_EQ(victory.NotificationType, WalldefenseHelpNotificationType::Success);
    EXPECT_EQ(victory.FinisherUserId, foe->SearcherUserId);
    // One entry for the player and one for whoever did the most. The player's best is 1, from the
    // fight that ran out of time; the billion from the lost one isn't there.
    ASSERT_EQ(victory.DamageInfo.size(), 2u);
    EXPECT_EQ(victory.DamageInfo[0]->MaxDamage, 1);
    EXPECT_TRUE(victory.DamageInfo[1]->IsMvp);
    ASSERT_FALSE(_given.empty());
    // Each gift carries the index of the news it belongs to, so that the two can be shown
    // together.
    EXPECT_EQ(GetCommon(_given[0], EnumSubParamType::WdNotiIndex), victory.NotiIndex);
    EXPECT_EQ(GetCommon(_given[0], EnumSubParamType::WdBattleGrade), int64_t(MstWdBattleGradeEnum::Helper));
    EXPECT_EQ(_news[1]->NotificationType, WalldefenseHelpNotificationType::Request) << "and somebody else calls";
}

TEST_F(WallTest, WhoeverGoesAgainIsStillOnePerson)
{
    const auto caller = Look().at(3)->HelpDisplayData;
    EXPECT_EQ(caller->MvpUserId, caller->PrevUserId) << "who has tried before they called";
    EXPECT_EQ(caller->MvpStyleId, caller->PrevUserStyleId);

    // What the fighter has left at the end of a fight. It goes out with both results and is looked
    // for in the party afterwards.
    CharaStatusData gorm{.StyleId = 1101100, .OverDrivePoint = 420};
    SetExtraPoint(gorm, MstBattleExtraPointTypeEnum::BurstSlash, 2);
    const int64_t most = caller->MvpDamage;
    // The first fight draws level with the caller, and the second adds 1. Neither alone beats the
    // caller, so the player leads only if the damage is summed over fights.
    for (const int64_t damage : {most, int64_t(1)})
    {
        EXPECT_EQ(Enter(*caller), 1);
        Finish(_hub->SendWalldefenseResult(
            BattleConstants::BattleResultEnum::TimeUp, damage, 12, {}, {MakeRef<CharaStatusData>(gorm)}, {}));
    }
    const auto foe = Fetch(_hub->SendWalldefenseReloadEnemy(caller))->UpdateHelpDisplayData;
    EXPECT_EQ(foe->AttackerSum, 2) << "the caller and the player";
    EXPECT_EQ(foe->MvpUserId, Hub()->GetUserId());
    EXPECT_EQ(foe->MvpDamage, most + 1) << "all that the player has done to it";
    // The style shown is the favourite of the profile, which needn't be the one that fought.
    EXPECT_EQ(foe->MvpStyleId, Hub()->User().Profile->PublicFavoriteStyle);

    const auto status = _hub->GetWallDefenseClientPartyData(1001)->GetUnit(MstPartyUnitPositionEnum::Main1)->Status;
    EXPECT_EQ(status->OverDrivePoint, 420) << "the wind that is left stays for the next fight";
    EXPECT_EQ(GetExtraPoint(status, MstBattleExtraPointTypeEnum::BurstSlash), 2);
}

TEST_F(WallTest, WhoeverWasOnlyWetIsPaidNowAndThen)
{
    using enum MstWdBattleGradeEnum;
    // One point of damage to each of the targets, so there is a share in all of them but no great
    // deed in any.
    for (const auto& target : Look())
    {
        EXPECT_EQ(Enter(*target->HelpDisplayData), 1);
        Finish(_hub->SendWalldefenseResult(BattleConstants::BattleResultEnum::TimeUp, 1, 1, {}, {}, {}));
    }
    PutServer(OnTheWall(30));
    Look();
    // A set, because several foes may pay for the same grade; what matters is which grades occur
    // and that no other does.
    std::set<MstWdBattleGradeEnum> paid;
    for (const auto& item : _given)
        paid.insert(MstWdBattleGradeEnum(GetCommon(item, EnumSubParamType::WdBattleGrade)));
    EXPECT_EQ(paid, (std::set{Searcher, Helper, Challenger})) << "the neighbours did all the rest";
}

TEST_F(WallTest, WhoeverHasFoughtHearsOfAWavesEndOnce)
{
    // The minute more puts the clock just past the wave's end at noon on the 16th.
    constexpr int ToItsEnd = 3 * 24 * 60 + 1; // minutes
    EXPECT_EQ(CountEnds(), 0);
    EXPECT_GT(_hub->GetWalldefenseInfo(Storm)->ApostleDestroyCountAtCurrentWave, 0) << "the harbour doesn't sleep";
    PutServer(OnTheWall(ToItsEnd));
    EXPECT_EQ(CountEnds(), 0) << "nobody was there";

    // The clock stays a minute past the end, and there are still foes to fight. Joining in this
    // late is enough to hear of the end, but the fight has to count: the lost one changes nothing,
    // the one after it brings the news.
    for (const auto& [outcome, ends] : {std::pair(BattleConstants::BattleResultEnum::Lose, 0),
             {BattleConstants::BattleResultEnum::TimeUp, 1}}) // one that was lost doesn't count
    {
        EXPECT_EQ(Enter(*Look().at(0)->HelpDisplayData), 1);
        Finish(_hub->SendWalldefenseResult(outcome, 1, 1, {}, {}, {}));
        EXPECT_EQ(CountEnds(), ends);
    }
    EXPECT_EQ(CountEnds(), 0);
    const auto log = Fetch(_hub->SendWalldefenseGetRewardLog())->RewardLogList;
    EXPECT_EQ(log.at(0)->RewardMessage, "Gun Salt ×10, Salt Shell ×1");
}

// The harbour alone would need an hour more than this wave leaves it.
TEST_F(WallTest, EachVictoryOfThePlayerEndsAWaveEarlier)
{
    const Time evening = MakeTime(2027, 1, 17, 21, 0, 0, 540);
    const auto after = [evening](int64_t minutes) { return evening + Span{minutes * TicksPerMinute}; };
    // The wave closes at 23:00, 120 minutes on, and the harbour alone would be done after 180.
    // Each victory saves 30: one leaves 150, too late and a bad end; two leave 120, just in time;
    // four leave 60, which also earns the coppers.
    for (const auto& [victories, news, end, reward] :
        {std::tuple(1, WalldefenseHelpNotificationType::WaveBadEnd, 120, ""),
            {2, WalldefenseHelpNotificationType::WaveEnd, 120, "Gun Salt ×10, Salt Shell ×1"},
            {4, WalldefenseHelpNotificationType::WaveEnd, 60, "Coppers ×300, Gun Salt ×10, Salt Shell ×1"}})
    {
        Begin(OnTheWall(evening));
        for (int i = 0; i < victories; ++i)
        {
            EXPECT_EQ(Enter(*Look().at(0)->HelpDisplayData), 1);
            Finish(_hub->SendWalldefenseResult(BattleConstants::BattleResultEnum::Win, 1'000'000'000, 1, {}, {}, {}));
        }
        // A look a minute before and another a minute after close in on the end from both sides.
        PutServer(OnTheWall(after(end - 1)));
        Look();
        EXPECT_FALSE(std::ranges::any_of(_news, [news](const auto& one) { return one->NotificationType == news; }));
        PutServer(OnTheWall(after(end + 1)));
        Look();
        ASSERT_FALSE(_news.empty());
        EXPECT_EQ(_news[0]->NotificationType, news) << victories;
        // The news bears the time at which the wave ended, not that of the look which found it.
        EXPECT_EQ(_news[0]->NotificateionDateTime, after(end));
        EXPECT_EQ(Fetch(_hub->SendWalldefenseGetRewardLog())->RewardLogList.back()->RewardMessage, reward);
    }
}

TEST_F(WallTest, TheHomeSeesAWaveUntilThePlayerHasEndedIt)
{
    const Time morning = MakeTime(2027, 1, 16, 9, 0, 0, 540); // three hours before the wave's own end
    // Moves the server's clock and fetches the home again before it asks for the background, so
    // calls should go forward in time.
    const auto seesStorm = [&](int64_t minutes)
    {
        PutServer(OnTheWall(morning + Span{minutes * TicksPerMinute}));
        Finish(_hub->SendHomeGetInfo(0));
        const auto view =
            GetHomeBackgroundRecord(MasterdataAccessor::Instance().Get<MstPlayerStyleRecord>().Get(1101100));
        return FieldOf(view, &MstHomeBackgroundRecord::PrefabPath) == "Storm";
    };
    Begin(OnTheWall(morning, R"(, "Quests": [{"QuestId": 1000051, "ClearCnt": 1}])"));
    EXPECT_TRUE(seesStorm(0));
    for (int i = 0; i < 4; ++i)
    {
        EXPECT_EQ(Enter(*Look().at(0)->HelpDisplayData), 1);
        Finish(_hub->SendWalldefenseResult(BattleConstants::BattleResultEnum::Win, 1'000'000'000, 1, {}, {}, {}));
    }
    // Of the 180 minutes until noon, four victories take 4 * 30 = 120. That leaves 60, so the
    // storm is seen at 59 and gone at 61.
    EXPECT_TRUE(seesStorm(59));
    EXPECT_FALSE(seesStorm(61)) << "four foes were sent home, half an hour each";
}

TEST_F(WallTest, AWaveThatIsOverBeforeItHasBegunPaysOnce)
{
    // There are 1 + 4 + 4 + 4 = 13 entries at one salt each, and the clock doesn't move to bring
    // any back, hence the 20 extra.
    Begin(OnTheWall(
        MakeTime(2027, 1, 17, 18, 5, 0, 540), R"(, "Staminas": [{"MstStaminaId": 4, "OverflowStamina": 20}])"));
    // At half an hour each, 13 victories bring the end 6.5 hours forward, from midnight to 17:30,
    // which is before the 18:05 on the clock. Such a wave still has to end once and no more. Each
    // round looks again, since the foes of the last one are beaten.
    for (const size_t victories : {1, 4, 4, 4})
    {
        const auto targets = Look();
        for (size_t i = 0; i < victories; ++i)
        {
            EXPECT_EQ(Enter(*targets.at(i)->HelpDisplayData), 1);
            Finish(_hub->SendWalldefenseResult(BattleConstants::BattleResultEnum::Win, 1'000'000'000, 1, {}, {}, {}));
        }
    }
    EXPECT_EQ(CountEnds(), 1);
    EXPECT_EQ(CountEnds(), 0);
}

TEST_F(WallTest, AFriendEndsWhatWasTooStrong)
{
    // The friend whom OnTheWall puts on the server.
    constexpr int64_t wenna = 102;
    const auto foe = Look().at(0)->HelpDisplayData;
    EXPECT_EQ(Enter(*foe), 1);
    const auto lost = Fetch(_hub->SendWalldefenseResult(BattleConstants::BattleResultEnum::Lose, 1, 1, {}, {}, {}));
    // A foe that wasn't beaten is passed to the friend by the result itself; no request of its own
    // is needed.
    EXPECT_EQ(lost->HelpRequestFriendUserIds, List<int64_t>{wenna});
    // The same foe, looked at again, now names the friend as the last who fought it.
    const auto called = Look().at(0)->HelpDisplayData;
    EXPECT_EQ(called->PrevUserId, wenna);
    EXPECT_EQ(called->PrevUserName, "Wenna") << "who stands on the wall now";
    EXPECT_GT(called->PrevUserStyleId, 0) << "in a coat";
    PutServer(OnTheWall(30));
    Look();
    ASSERT_FALSE(_news.empty());
    EXPECT_EQ(_news[0]->NotificationType, WalldefenseHelpNotificationType::Success);
    EXPECT_EQ(_news[0]->FinisherUserId, wenna);
}

TEST_F(WallTest, AFriendWhoPlaysComesToTheWall)
{
    // The helper is the player that SetUp began. The finder has to be read after BeginAsFriendOf,
    // which makes another player the current one.
    const Player helper = WhoPlays();
    BeginAsFriendOf(helper);
    const Player finder = WhoPlays();
    EXPECT_EQ(Enter(*Look().at(0)->HelpDisplayData), 1);
    EXPECT_EQ(Fight(7)->HelpRequestFriendUserIds, List<int64_t>{helper.UserId});
    PutServer(OnTheWall(45));
    Look();
    // Half an hour is enough for friend 102 in the test above, but this friend is a player, and
    // the foe waits for them even after 45 minutes.
    EXPECT_TRUE(std::ranges::none_of(
        _news, [](const auto& news) { return news->NotificationType == WalldefenseHelpNotificationType::Success; }))
        << "neighbours leave it to the friend";

    // From here on the hub plays for the helper, on the same server and with the finder's foe
    // still open.
    ComeBack(helper);
    const auto targets = Look();
    const auto call = std::ranges::find(
        targets, finder.UserId, [](const auto& target) { return target->HelpDisplayData->SearcherUserId; });
    ASSERT_NE(call, targets.end());
    EXPECT_EQ((*call)->TargetKind, WallDefenseTargetData::Kind::Help);
    EXPECT_EQ((*call)->HelpDisplayData->DamageSum, 7);
    EXPECT_TRUE(std::ranges::any_of(_news, [&](const auto& news) { return news->DisplayUserId == finder.UserId; }));
    EXPECT_EQ(Enter(*(*call)->HelpDisplayData), 1);
    const auto won = Fight(1'000'000'000);
    ASSERT_EQ(won->HelpNotificationList.size(), 1u);
    // The helper's blow comes first as the best, the finder's 7 second. In the finder's own news
    // further down, the 7 is the first entry.
    ASSERT_EQ(won->HelpNotificationList[0]->DamageInfo.size(), 2u);
    EXPECT_TRUE(won->HelpNotificationList[0]->DamageInfo[0]->IsMvp);
    EXPECT_EQ(won->HelpNotificationList[0]->DamageInfo[1]->MaxDamage, 7);
    // The victory moves the finder's storm on and not the helper's: WeakDestroyLv rises to 1
    // there, once the finder looks.
    EXPECT_LT(_hub->GetWalldefenseInfo(Storm)->WeakDestroyLv, 1) << "it was the finder's storm";

    ComeBack(finder);
    Look();
    ASSERT_FALSE(_news.empty());
    EXPECT_EQ(_news[0]->NotificationType, WalldefenseHelpNotificationType::Success);
    EXPECT_EQ(_news[0]->FinisherUserId, helper.UserId);
    EXPECT_EQ(_news[0]->DamageInfo[0]->MaxDamage, 7);
    EXPECT_FALSE(_given.empty());
    EXPECT_EQ(_hub->GetWalldefenseInfo(Storm)->WeakDestroyLv, 1);
    Look();
    EXPECT_TRUE(_given.empty()) << "it pays once";
}

TEST_F(WallTest, FriendsAreCalledAgainUntilTheyStayAway)
{
    const Player helper = WhoPlays();
    BeginAsFriendOf(helper);
    // Moves the clock, leaves a foe unbeaten and tells whether the helper was called for it. The
    // target differs between the first two calls because both are made at the same hour.
    const auto calls = [&](int32_t day, int32_t hour, size_t target)
    {
        PutServer(OnTheWall(MakeTime(2027, 1, day, hour, 0, 0, 540)));
        EXPECT_EQ(Enter(*Look().at(target)->HelpDisplayData), 1);
        return Fight(7)->HelpRequestFriendUserIds == List<int64_t>{helper.UserId};
    };
    EXPECT_TRUE(calls(13, 12, 0));
    EXPECT_TRUE(calls(13, 12, 1));
    EXPECT_TRUE(calls(13, 18, 0)) << "the first two have gone, though the friend hasn't looked";
    // Three days after the helper last played, nobody is called any more.
    EXPECT_FALSE(calls(16, 12, 0));
}

TEST_F(WallTest, AFriendsFoeKeepsNobodysOwnAway)
{
    // With WeakDestroyLv at 2 the next foe on the way is the special boss, for both players.
    const std::string later = R"(, "WalldefenseInfos": [{"EventId": 401, "WeakDestroyLv": 2}])";
    // Gives the first such boss that the named player didn't find, or an empty Ref if there is
    // none. No finder has id 0, so 0 leaves nobody out.
    const auto findBoss = [this](int64_t notBy)
    {
        for (const auto& target : Look())
            if (target->GetEnemyTypeEnum() == MstWdEnemyTypeEnum::WeakSpecialBoss
                && target->GetSearcherUserId() != notBy)
                return target->HelpDisplayData;
        return Ref<WalldefenseHelpDisplayData>();
    };
    Begin(OnTheWall(MakeTime(2027, 1, 13, 12, 0, 0, 540), later));
    const Player helper = WhoPlays();
    BeginAsFriendOf(helper, later);
    const auto boss = findBoss(0);
    ASSERT_TRUE(boss);
    EXPECT_EQ(Enter(*boss), 1);
    EXPECT_EQ(Fight(7)->HelpRequestFriendUserIds, List<int64_t>{helper.UserId});
    // Has to be read before ComeBack, after which GetUserId gives the helper.
    const int64_t finder = _hub->GetUserId();
    ComeBack(helper);
    // The finder's boss may be among the helper's targets as a call for help, so it is left out
    // here: the helper must have one of their own besides.
    EXPECT_TRUE(findBoss(finder)) << "the way on in the helper's storm";
}

TEST_F(WallTest, AWaveThatWasMissedPaysInTheNextOne)
{
    EXPECT_EQ(Enter(*Look().at(0)->HelpDisplayData), 1);
    Finish(_hub->SendWalldefenseResult(BattleConstants::BattleResultEnum::Win, 1'000'000'000, 1, {}, {}, {}));
    // This is past the end of the first wave and inside the second, so the news of the end comes
    // too late to be shown, while the reward is still paid.
    PutServer(OnTheWall(MakeTime(2027, 1, 17, 19, 0, 0, 540)));
    // The second look is there to show that nothing is paid or counted twice: the log stays at two
    // entries and the mission at 1.
    for (int look = 0; look < 2; ++look)
    {
        EXPECT_EQ(CountEnds(), 0) << "the next one has begun: only the log tells";
        const auto log = Fetch(_hub->SendWalldefenseGetRewardLog())->RewardLogList;
        ASSERT_EQ(log.size(), 2u) << "the fight, and the wave once";
        EXPECT_EQ(log[1]->Message, "Wave 1 has gone home.");
        EXPECT_FALSE(log[1]->RewardMessage.empty());
        EXPECT_EQ(CountOf(MstMissionActionTypeEnum::WallDefenseNWaveWin), 1);
    }
}

TEST_F(WallTest, WhatAStormHasLeftIsPaidAfterItAndNotByTheNextOne)
{
    constexpr int64_t next = Storm + 1;
    // Once the player returns the day after the storm and collects, once not until a month later.
    // Either way the next storm has to begin with nothing carried over.
    for (const bool comesBackInTime : {true, false})
    {
        Begin(OnTheWall(MakeTime(2027, 1, 22, 23, 30, 0, 540), R"(, "WalldefenseInfos": [
            {"EventId": 401, "RankingPermitted": true, "WeakDestroyLv": 8}])"));
        EXPECT_EQ(Enter(*Look().at(0)->HelpDisplayData), 1);
        // The foe is hurt but not beaten, so its reward is still open when the storm ends half an
        // hour later.
        Finish(_hub->SendWalldefenseResult(BattleConstants::BattleResultEnum::TimeUp, 1, 1, {}, {}, {}));
        if (comesBackInTime)
        {
            PutServer(OnTheWall(MakeTime(2027, 1, 23, 12, 0, 0, 540)));
            Finish(_hub->SendHomeGetInfo(0));
            // What the open fight was worth comes along with the ranking reward, known by its tag.
            const auto late = Fetch(_hub->SendGetRankingReward(MstEventTypeEnum::WallDefense, Storm))->RewardItems;
            EXPECT_TRUE(
                std::ranges::any_of(late, [](const auto& item) { return item->Tag == EnumTagType::WdBattleReward; }));
        }
        PutServer(OnTheWall(MakeTime(2027, 2, 23, 12, 0, 0, 540)));
        ComeBack();
        Finish(_hub->SendHomeGetInfo(0));
        const auto news = Fetch(_hub->SendWalldefenseGetInfo(next, false));
        EXPECT_EQ(news.HelpNotifications.size(), 1u) << "somebody calls; nothing has been won yet";
        EXPECT_EQ(_hub->GetWalldefenseInfo(next)->WeakDestroyLv, 0);
        // Missions of the old storm may keep their counts; those of the next must stand at 0.
        for (const auto& chore : _hub->User().WalldefenseMissions)
            EXPECT_TRUE(chore->EventId != next || !chore->Count) << chore->MissionId;
        EXPECT_TRUE(Fetch(_hub->SendWalldefenseGetRewardLog())->RewardLogList.empty());
    }
}

TEST_F(WallTest, NobodyGetsPastABossOfTheReport)
{
    Begin(OnTheWall(MakeTime(2027, 1, 11, 12, 0, 0, 540), R"(, "WalldefenseInfos": [
        {"EventId": 401, "RankingPermitted": true, "WeakDestroyLv": 29}])"));
    int bosses = 0;
    // The step of the loop moves the clock too: the first look is at 12:00, the next at 13:59,
    // then 14:59 and so on, so that new foes can come between looks.
    for (int look = 0; look < 10; ++look, PutServer(OnTheWall(MakeTime(2027, 1, 11, 12 + look, 59, 0, 540))))
        for (const auto& target : Look())
            if (const auto type = target->GetEnemyTypeEnum(); type < MstWdEnemyTypeEnum::Strong)
            {
                const bool isBoss = type == MstWdEnemyTypeEnum::WeakProgressGoalBoss;
                // With 29 levels done, the boss stands at 30 and the other weak foes stay at 29:
                // none may be of a higher level while the boss is unbeaten.
                EXPECT_EQ(target->GetLevel(), isBoss ? 30 : 29) << look;
                bosses += isBoss;
            }
    // Which foes come is drawn, so without this the test could pass and never have met a boss.
    EXPECT_GT(bosses, 0);
}

TEST_F(WallTest, OnlyAFightThatHasCostEverythingCountsAsOne)
{
    constexpr int64_t giveItEverything = 401018, joinTheChain = 401019;
    const auto foe = Look().at(0)->HelpDisplayData;
    for (const auto& [outcome, count] :
        {std::pair(BattleConstants::BattleResultEnum::Lose, 0), {BattleConstants::BattleResultEnum::TimeUp, 1}})
    {
        // Three salt and no shells. The same foe serves both rounds, since neither fight beats it.
        EXPECT_EQ(Enter(*foe, 0, 3), 1);
        Finish(_hub->SendWalldefenseResult(outcome, 1, 1, {}, {}, {}));
        for (const int64_t chore : {giveItEverything, joinTheChain})
        {
            // A mission that hasn't been started isn't in the list and counts as 0, which is what
            // is expected after the lost fight.
            const auto held = FindFirst(Hub()->User().WalldefenseMissions,
                [chore](const MissionData& mission) { return mission.MissionId == chore; });
            EXPECT_EQ(held ? held->Count : 0, count) << chore;
        }
    }
}

TEST_F(WallTest, ACoatThatTheFerryFavoursBringsMoreLanterns)
{
    std::vector<int64_t> lanterns;
    // Both rounds begin anew at the same time and with the same styles owned; just the one in the
    // party differs, so the difference in lanterns comes from it.
    for (const char* style : {"1101100", "1101400"})
    {
        Begin(ServerAt(MakeTime(2027, 1, 13, 12, 0, 0, 540),
            std::string(R"("PlayerStyles": [{"StyleId": 1101400, "CurJoinStatus": 2, "InitRarityWhenAcquisition": 3}],
                "PartyCharas": [{"PartyNo": 1001, "PositionIdx": 0, "StyleId": )")
                + style + "}]"));
        EXPECT_EQ(Enter(*Look().at(0)->HelpDisplayData), 1);
        Finish(_hub->SendWalldefenseResult(BattleConstants::BattleResultEnum::Win, 1'000'000'000, 1, {}, {}, {}));
        lanterns.push_back(_hub->GetEventItemNum(MstEventTypeEnum::StoryTour, 2001));
    }
    EXPECT_GT(lanterns[0], 0);
    // Thirty percent more, in whole numbers: 10 lanterns become 13, and 15 become 19 because the
    // rest is dropped.
    EXPECT_EQ(lanterns[1], lanterns[0] * 130 / 100);
}

TEST_F(WallTest, TheUsualCrewStandsThereUntilThePlayerSendsAnother)
{
    // Gives 0 if there is no party or nobody in its first place, so an empty party can be compared
    // like any other.
    const auto getLeader = [this]
    {
        const auto party = _hub->GetWallDefenseClientPartyData(1001);
        const auto leader = party ? party->GetUnit(MstPartyUnitPositionEnum::Main1) : nullptr;
        return leader ? leader->Style->StyleId : 0;
    };
    Look();
    EXPECT_EQ(getLeader(), 1101100) << "who was sent";
    // No party is on the server this time. It is empty until the first look, which fills it with
    // the usual crew, led by 1101000.
    Begin(ServerAt(MakeTime(2027, 1, 13, 12, 0, 0, 540), R"("Friends": [])"));
    EXPECT_EQ(getLeader(), 0) << "nobody who isn't there has anything in use";
    Look();
    EXPECT_EQ(getLeader(), 1101000);
}

TEST_F(WallTest, AllThreePartiesLendAHand)
{
    const auto target = Look().at(0);
    const auto battle = _hub->CreateWallDefenseBattleBasicData(target, true, 2, false);
    ASSERT_TRUE(battle);
    EXPECT_EQ(battle->TimeLimit, 300);
    EXPECT_EQ(battle->TurnLimit, 20);
    ASSERT_EQ(battle->SystemAbilityDatas.size(), 2u);
    EXPECT_EQ(battle->SystemAbilityDatas[0].ActorGroup, ActorGroup::Player) << "all that they have comes first";
    // After the entry for the whole side comes the one bound to a style, here that of the fighter
    // in party 1001.
    EXPECT_EQ(battle->SystemAbilityDatas[1].StyleId, 1101100);
    EXPECT_GT(battle->AdditionalValue.MaxHp, 0);
    ASSERT_EQ(battle->BattleWallDefenseData->SpiritBonus.size(), 2u);
    EXPECT_EQ(battle->BattleWallDefenseData->SpiritBonus[0].first, 40004) << "by their priority";

    AppPrefs::SetCurrentWdPartyNo(1002);
    // The target has nothing in it, and OnTheWall sends nobody to party 1002; the answer is an
    // empty result and not a half-filled battle.
    EXPECT_FALSE(_hub->CreateWallDefenseBattleBasicData(MakeRef<WallDefenseTargetData>(), false, 0, false));
}
