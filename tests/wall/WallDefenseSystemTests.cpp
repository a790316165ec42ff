/*
 * Pins down the rules by which the storm picks and orders what the player sees: which foe takes
 * the field, who leads a damage list, how waves and teams are called, when the way there opens.
 * The fixture gives player 7 the friends 21 and 22, and the damage list leans on that. Foes are
 * pushed straight into the model's list, while several rules are static and need no model.
 */
#include "core/time/TimeUtil.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "menus/home/HomeWays.hpp"
#include "records/master/home.hpp"
#include "tests/DesignData.hpp"
#include "tests/hub/HubTest.hpp"
#include "wall/WallDefenseSystem.hpp"

using namespace App;

namespace
{

constexpr int64_t Self = 7;
using enum MstWdEnemyTypeEnum;

class StormTest : public HubTest
{
protected:
    void SetUp() override
    {
        HubTest::SetUp();
        LoadDesignData(MasterdataAccessor::Instance());
        const auto user = MakeRef<UserData>();
        user->Profile = MakeRef<ProfileData>();
        user->Profile->UserId = Self;
        for (const int64_t id : {21, 22})
            user->Friends.push_back(MakeRef<FriendData>(FriendData{.FriendId = id}));
        _hub->SetDirectUserData(user, {});
        _model = (new SceneObject("Storm"))->Add<WallDefenseSystem>();
    }
    // DataId is the count before the push, so the first foe is 0 and an expected DataId is also
    // its place in the list.
    void Add(MstWdEnemyTypeEnum type, int64_t passedOnBy)
    {
        WalldefenseHelpDisplayData foe;
        foe.EnemyTypeEnum = type;
        foe.PrevUserId = passedOnBy;
        _model->WallDefenseTargetDatas.push_back(MakeRef<WallDefenseTargetData>(
            WallDefenseTargetData{.DataId = int64_t(_model->WallDefenseTargetDatas.size()),
                .HelpDisplayData = MakeRef<WalldefenseHelpDisplayData>(foe)}));
    }

    Handle<WallDefenseSystem> _model;
};

} // namespace

TEST_F(StormTest, WavesAreNumberedAsTheLanguageDoes)
{
    struct Case
    {
        int64_t Number;
        std::string English, Japanese;
    };
    const std::vector<Case> cases = {
        {0, "", ""}, {9, "9", "九"}, {10, "10", "十"}, {15, "15", "十五"}, {20, "20", "二十"}, {21, "21", "二十一"}};
    for (const Case& wave : cases)
        EXPECT_EQ(WallDefenseSystem::GetWaveNumString(wave.Number), wave.English);
    // The tables are loaded again in the other language, and the same wave numbers must follow it.
    // 0 gives no text in either.
    LoadDesignData(MasterdataAccessor::Instance(), "ja");
    for (const Case& wave : cases)
        EXPECT_EQ(WallDefenseSystem::GetWaveNumString(wave.Number), wave.Japanese);
}

TEST_F(StormTest, TheGreatestFoeStandsOnTheField)
{
    EXPECT_FALSE(_model->GetFieldTargetData());
    Add(Weak, Self);
    Add(Strong, Self);
    EXPECT_EQ(_model->GetFieldTargetData()->DataId, 0) << "the first of the lesser ones";
    Add(Weak, 21);
    EXPECT_EQ(_model->GetFieldTargetData()->DataId, 2) << "somebody calls for help with it";
    Add(Majin, 21);
    // Rank beats a call for help: the Apostle, DataId 4, wins over the Majin that 21 passed on.
    Add(Apostle, Self);
    EXPECT_EQ(_model->GetFieldTargetData()->DataId, 4);
    // 21 passed on two foes and is named once; the player's own id is left out.
    EXPECT_EQ(_model->GetFriendRequestList(), (List<int64_t>{21}));
}

TEST_F(StormTest, WhoHasHitHardestComesFirstAndFriendsBeforeStrangers)
{
    WalldefenseHelpNotification news;
    EXPECT_TRUE(WallDefenseSystem::GetDamageInfoList(&news).IsAbsent());
    struct Hit
    {
        int64_t UserId, Damage;
        bool IsMvp = false;
    };
    for (const Hit hit : {Hit{31, 900}, {22, 100}, {Self, 50}, {32, 400, true}, {21, 300}, {33, 10}})
        news.DamageInfo.push_back(MakeRef<WalldefenseDamageInfo>(
            WalldefenseDamageInfo{.UserId = hit.UserId, .MaxDamage = hit.Damage, .IsMvp = hit.IsMvp}));
    std::vector<int64_t> order;
    for (const auto& hit : WallDefenseSystem::GetDamageInfoList(&news))
        order.push_back(hit->UserId);
    // 32 leads as the MVP although a stranger with 400, then comes the player with 50. Friends
    // follow by damage, 300 before 100, and strangers close the list, even 31 with 900.
    EXPECT_EQ(order, (std::vector<int64_t>{32, Self, 21, 22, 31, 33}));
}

TEST_F(StormTest, ShellsHurtByTheirNumberAndByWhoStandsBehind)
{
    const ClientPartyData nobody;
    EXPECT_EQ(WallDefenseSystem::GetInitialDamage(0, 0, nobody, {}, 0, 100), 0);
    EXPECT_EQ(WallDefenseSystem::GetInitialDamage(3, 0, nobody, {}, 0, 100), 15);
    // Both counts weigh 5 percent apiece here: 3 times 5 percent of 250 is 37.5, and the fraction
    // is cut off.
    EXPECT_EQ(WallDefenseSystem::GetInitialDamage(1, 2, nobody, {}, 0, 250), 37);
    EXPECT_EQ(WallDefenseSystem::GetSubMightRate(nobody, {}, 5000), FixedValueInt64(100));
}

TEST_F(StormTest, WhatIsUnknownOfAFoeReadsAsAWeakOneThatStays)
{
    const WallDefenseTargetData unknown;
    EXPECT_EQ(unknown.GetLevel(), 1);
    EXPECT_EQ(unknown.GetEnemyIndex(), 1);
    EXPECT_TRUE(unknown.IsValidTime());
    EXPECT_FALSE(unknown.IsRelief());
    EXPECT_EQ(unknown.GetEnemyName(), "");
    EXPECT_EQ(unknown.GetHpRate(), 0);
}

TEST_F(StormTest, TeamsAreCalledByWhereTheyStand)
{
    EXPECT_EQ(WallDefenseSystem::GetPartyName(1001), "Left team");
    EXPECT_EQ(WallDefenseSystem::GetPartyName(1003), "Right team");
    EXPECT_EQ(WallDefenseSystem::GetPartyName(1004), "");
}

TEST_F(StormTest, TheWayThereOpensByTheServersClock)
{
    // Replaces the user from SetUp and has three quests cleared, so the date is all that differs
    // between open and shut below.
    const auto user = MakeRef<UserData>();
    for (const int64_t questId : {1000051, 1001021, 2000011})
        user->Quests.push_back(MakeRef<QuestData>(QuestData{.QuestId = questId, .ClearCnt = 1}));
    _hub->SetDirectUserData(user, {});
    const auto isOpen = []
    { return GetHomeWay(MstHomeButtonTypeEnum::Event).Scene == SceneDefine::StaticScene::WallDefense; };
    TimeUtil::SetServerTime(MakeTime(2027, 1, 13)); // whatever the device says
    EXPECT_TRUE(isOpen());
    TimeUtil::SetServerTime(MakeTime(2028, 1, 13));
    EXPECT_FALSE(isOpen());
    // The offset is static and would outlast the test if it were not put back.
    TimeUtil::ServerTimeDiff = {};
}
