#include "season/SeasonChallengeRankBorders.hpp"

using namespace App;
using enum MstSeasonChallengeRankTypeEnum;

namespace
{

Ref<SeasonChallengeTemporaryRankBorder> Order(int64_t order, int64_t score)
{
    return MakeRef<SeasonChallengeTemporaryRankBorder>(
        SeasonChallengeTemporaryRankBorder{.Order = order, .BorderScore = score});
}

Ref<SeasonChallengeTemporaryRankBorder> Class(MstSeasonChallengeRankTypeEnum rank, int64_t score)
{
    return MakeRef<SeasonChallengeTemporaryRankBorder>(
        SeasonChallengeTemporaryRankBorder{.BorderScore = score, .Rank = rank});
}

const SeasonChallengeRankBorders Places({Order(100, 1'000'000), Order(10, 1'500'000), Order(50, 1'200'000)});
const SeasonChallengeRankBorders Both({Order(100, 1'000'000), Class(BRank, 300'000), Class(ARank, 500'000)});
const SeasonChallengeRankBorders Classes({Class(BRank, 300'000), Class(ARank, 500'000)});
const SeasonChallengeRankBorders Unknown({});

} // namespace

TEST(SeasonChallengeRankBorders, NamesTheNextOne)
{
    struct Case
    {
        const char* Name;
        const SeasonChallengeRankBorders& Borders;
        MstSeasonChallengeRankTypeEnum Rank;
        int64_t Score, Next; // 0 for none
    };
    for (const Case& test : std::vector<Case>{{"a better place", Places, CRank, 1'100'000, 1'200'000},
             {"exactly at a border", Places, CRank, 1'200'000, 1'500'000}, {"at the top", Places, CRank, 1'500'000, 0},
             {"a better class", Both, CRank, 200'000, 300'000}, {"who has no class", Both, {}, 0, 300'000},
             {"from the best class to the last place", Both, ARank, 600'000, 1'000'000},
             {"nobody has a place yet", Classes, CRank, 200'000, 0}, {"nothing is known", Unknown, CRank, 200'000, 0}})
        EXPECT_EQ(test.Borders.GetNextBorderScore(test.Rank, test.Score).BorderScore, test.Next) << test.Name;
}

TEST(SeasonChallengeRankBorders, TellsWhatWasReached)
{
    EXPECT_EQ(Places.GetTemporaryOrder(1'300'000), 50);
    EXPECT_EQ(Places.GetTemporaryOrder(999'999), 0);
    EXPECT_EQ(Both.GetTemporaryRank(CRank, 350'000), BRank);
    EXPECT_EQ(Both.GetTemporaryRank(CRank, 299'999), CRank);
}
