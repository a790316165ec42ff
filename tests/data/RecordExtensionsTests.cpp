#include "data/user/CharaStatusDataExtensions.hpp"
#include "data/user/PartyDataExtensions.hpp"
#include "records/master/battle.hpp"
#include "tests/Main.hpp"

using namespace Shared;

TEST(CharaStatusData, LosesHitPointsByItsPenalty)
{
    CharaStatusData status;
    for (const auto& [ratio, left] : {std::pair{0, 1000}, {2500, 750}, {9999, 1}, {10'000, 1}, {20'000, 1}})
    {
        status.MaxHpPenaltyRatio = ratio;
        EXPECT_EQ(GetAdjustMaxHp(&status, 1000), left) << ratio;
    }
}

TEST(CharaStatusData, KeepsAClearedMapApartFromAnAbsentOne)
{
    CharaStatusData status;
    status.ExtraPoints = {};
    ClearExtraPoint(status);
    EXPECT_TRUE(status.ExtraPoints.IsAbsent());
    const auto type = MstBattleExtraPointTypeEnum(1);
    SetExtraPoint(status, type, 5);
    EXPECT_EQ(GetExtraPoint(&status, type), 5);
    ClearExtraPoint(status);
    EXPECT_EQ(GetExtraPoint(&status, type), 0);
    EXPECT_FALSE(status.ExtraPoints.IsAbsent());
}

TEST(PartySupportItemData, StaysWithinItsLimits)
{
    PartySupportItemData item{.Id = 1, .Current = 3, .Max = 5};
    Add(item, INT32_MAX);
    EXPECT_EQ(item.Current, 5);
    EXPECT_TRUE(IsMax(&item) && IsEnable(&item));
    Sub(item, 7);
    EXPECT_EQ(item.Current, 0);
    EXPECT_FALSE(IsMax(&item) || IsEnable(&item));
}

TEST(RankingPartysData, FindsTheFirstPartyThatFits)
{
    RankingPartysData partys;
    EXPECT_EQ(GetRescueRankingPartyDataList(&partys), nullptr);
    partys.RankingPartyDataList = {nullptr, MakeRef<RankingPartyData>(), MakeRef<RankingPartyData>()};
    partys.RankingPartyDataList[2]->PartyTypeIndex = 2;
    EXPECT_EQ(GetWallDefenseRankingPartyDataList(&partys), partys.RankingPartyDataList[1]);
    EXPECT_EQ(GetEscapeRankingPartyDataList(&partys, 2), partys.RankingPartyDataList[2]);
    EXPECT_EQ(GetEscapeRankingPartyDataList(&partys, 1), nullptr);
}
