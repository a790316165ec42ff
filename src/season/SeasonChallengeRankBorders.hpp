#pragma once
#include "core/App.hpp"
#include "records/master/season_challenge.hpp"
#include "records/user/ranking.hpp"

#include <vector>

namespace App
{

// What it takes to come further up, as the server knows it at the moment: the best players have places, all others
// classes.
class SeasonChallengeRankBorders
{
public:
    using Rank = MstSeasonChallengeRankTypeEnum;

    explicit SeasonChallengeRankBorders(const List<Ref<SeasonChallengeTemporaryRankBorder>>& borders);

    int64_t GetTemporaryOrder(int64_t score) const; // 0 for whoever has no place
    Rank GetTemporaryRank(Rank rank, int64_t score) const; // the old one where none is reached
    // An empty one for whoever stands at the top, or while nobody has a place.
    SeasonChallengeTemporaryRankBorder GetNextBorderScore(Rank rank, int64_t score) const;

private:
    std::vector<SeasonChallengeTemporaryRankBorder> _orders, _ranks; // the best one first
};

} // namespace App
