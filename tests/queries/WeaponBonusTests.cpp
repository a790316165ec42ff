/*
 * Checks the bonus a weapon gets from its limit breaks in the right place, and the success rate of
 * an upgrade with the bonus of a contribution rank. Both read rates from master tables, and the
 * second also needs the player's rank and a running event.
 */
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/event.hpp"
#include "records/master/weapon.hpp"
#include "records/user/ranking.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

TEST(Weapon, IsStrongerAtHomeFromAStepOn)
{
    MasterdataAccessor master;
    Put<MstWeaponLimitBreakBonusRecord>(master,
        {{.Id = 4, .RarityId = 3, .Step = 3, .Rate = 150}, {.Id = 1, .RarityId = 3, .Step = 0, .Rate = 100},
            {.Id = 3, .RarityId = 3, .Step = 2, .Rate = 120}, {.Id = 5, .RarityId = 2, .Step = 1, .Rate = 100}});
    const MstWeaponRecord rare{.RarityId = 3}, common{.RarityId = 2};
    // A rate of 100 is no bonus, so step 0 does not count and step 2 with its 120 is the first.
    // Rarity 2 has nothing above 100 and gives -1.
    EXPECT_EQ(GetFirstStepPlaceBonus(&rare, master), 2);
    EXPECT_EQ(GetFirstStepPlaceBonus(&common, master), -1);
    // Step and rarity pick the row, and its percent become ten-thousandths: 120 gives 12000. A
    // step without a row gives the neutral 10000, not the rate of the highest step.
    EXPECT_EQ(GetWorldLayerBonusRate(master, 2, 3), 12000);
    EXPECT_EQ(GetWorldLayerBonusRate(master, 9, 3), 10000);
}

TEST(Weapon, UpgradesSucceedMoreOftenWithRank)
{
    MasterdataAccessor master;
    FakePlayer player;
    const Time now = MakeTime(2030, 5, 1);
    const auto rate = [&](int64_t base, int32_t coefficient)
    {
        // The same ids are put again on each call, so the latest coefficient must be the one read.
        Put<MstContributionEventRecord>(
            master, {{.Id = 1, .Start = now, .End = MakeTime(2030, 6, 1), .ContributionRankSetting = 2}});
        Put<MstContributionRankSettingRecord>(
            master, {{.Id = 2, .Rank = MstContributionRankEnum(1), .WeaponUpgradeSuccessRateCoef = coefficient}});
        player.Data.ContributionDatas =
            Records<ContributionData>({{.ContributionEventId = 1, .Rank = MstContributionRankEnum(1)}});
        return GetSuccessRateWithRankBonusToString({.SuccessRate = base}, player.Context(master, now));
    };
    // A coefficient of 0 means no bonus, not a rate of 0.
    EXPECT_EQ(rate(60, 0), "60");
    EXPECT_EQ(rate(60, 15000), "90");
    // 60 doubled would be 120, so the result is capped at 100.
    EXPECT_EQ(rate(60, 20000), "100");
    // 25 times 1.05: decimals are shown where there are some, and whole numbers go without.
    EXPECT_EQ(rate(25, 10500), "26.25");
}
