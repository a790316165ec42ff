/*
 * Checks how much of a foe is left after damage, how a countdown is written and how long a profile
 * may be reused. The foe is built by hand on top of the design data; the other two go by the
 * server's clock, which the last test moves forward itself.
 */
#include "base/Codec.hpp"
#include "tests/DesignData.hpp"
#include "tests/hub/HubTest.hpp"
#include "wall/fight/Countdown.hpp"
#include "wall/WallDefenseSystem.hpp"

using namespace App;

namespace
{

class WallFightTest : public HubTest
{
protected:
    void SetUp() override
    {
        HubTest::SetUp();
        LoadDesignData(MasterdataAccessor::Instance());
    }
};

} // namespace

TEST_F(WallFightTest, WhoeverStandsHasHitPointsLeft)
{
    WallDefenseTargetData foe{.HelpDisplayData = MakeRef<WalldefenseHelpDisplayData>()};
    foe.HelpDisplayData->EnesetId = 4013;
    foe.HelpDisplayData->EnemyLv = 8;
    const int64_t maxHp = foe.GetMaxHp();
    // Above 1000 a five-hundredth is at least 2, so it cannot pass for 0.
    ASSERT_GT(maxHp, 1000);
    struct Case
    {
        int64_t Damage;
        bool IsDestroyed;
        int64_t Left;
    };
    // A foe worth 2000 keeps 4 after damage of 2000 or 4000, until Destroyed is set.
    for (const Case& one : {Case{0, false, maxHp}, {maxHp - 3, false, 3}, {maxHp, false, maxHp / 500},
             {maxHp * 2, false, maxHp / 500}, {maxHp * 2, true, 0}})
    {
        foe.HelpDisplayData->DamageSum = one.Damage;
        foe.HelpDisplayData->Destroyed = one.IsDestroyed;
        EXPECT_EQ(foe.GetRemainingHp(), one.Left) << one.Damage;
    }
    foe.HelpDisplayData->EnesetId = 0;
    EXPECT_EQ(foe.GetRemainingHp(), 0) << "nobody is there";
}

TEST_F(WallFightTest, ACountdownHasNoDays)
{
    const Time now = TimeUtil::ServerTime();
    // Hours run on past 24, and a moment already gone reads as zero.
    for (const auto& [seconds, text] :
        {std::pair(125 * 3600, "125:00:00"), {3599, "00:59:59"}, {0, "00:00:00"}, {-5, "00:00:00"}})
        EXPECT_EQ(GetCountdown(now + Span{seconds * TicksPerSecond}), text);
}

TEST_F(WallFightTest, AProfileIsKeptForAnHour)
{
    const auto model = (new SceneObject("Storm"))->Add<WallDefenseSystem>();
    model->AddProfileDisplayData(MakeRef<ProfileDisplayData>(ProfileDisplayData{.UserId = 21, .UserName = "Hob"}));
    model->AddProfileDisplayData(nullptr);
    EXPECT_EQ(model->GetProfileDisplayData(22), nullptr);
    ASSERT_TRUE(model->GetProfileDisplayData(21));
    EXPECT_EQ(model->GetProfileDisplayData(21)->UserName, "Hob");
    // Exactly one hour is already too old.
    TimeUtil::SetServerTime(TimeUtil::ServerTime() + Span{TicksPerHour});
    EXPECT_EQ(model->GetProfileDisplayData(21), nullptr);

    const auto profile = MakeRef<ProfileDisplayData>(ProfileDisplayData{.UserId = 5});
    // Bytes that cannot be unpacked are passed over, and the search goes on to the next entry.
    const List<Bytes> packed = {Bytes("broken"), Bytes(Pack(profile))};
    EXPECT_TRUE(WallDefenseSystem::GetProfileDisplayData(packed, 5));
    EXPECT_FALSE(WallDefenseSystem::GetProfileDisplayData(packed, 6));
}
