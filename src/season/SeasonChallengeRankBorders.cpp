/*
 * Splits a flat list of score borders into places and classes and reads a player's score against
 * them. The constructor sorts both lists with the best first, and the queries only read them. They
 * rely on that order, since they stop at the first border that fits.
 */
#include "season/SeasonChallengeRankBorders.hpp"

#include <algorithm>
#include <ranges>

namespace App
{

using Border = SeasonChallengeTemporaryRankBorder;

SeasonChallengeRankBorders::SeasonChallengeRankBorders(const List<Ref<Border>>& borders)
{
    // A border with an Order above 0 counts as a place, even if it has a rank as well. Null
    // entries and those with neither are dropped.
    for (const auto& border : borders)
        if (border && border->Order > 0)
            _orders.push_back(*border);
        else if (border && border->Rank != Rank::None)
            _ranks.push_back(*border);
    std::ranges::stable_sort(_orders, {}, &Border::Order);
    std::ranges::stable_sort(_ranks, {}, &Border::Rank);
}

int64_t SeasonChallengeRankBorders::GetTemporaryOrder(int64_t score) const
{
    // The first hit is the best place: with place 1 at 900 and place 2 at 700, a score of 750
    // gives 2, and 600 gives 0.
    const auto reached = std::ranges::find_if(_orders, [&](const auto& border) { return border.BorderScore <= score; });
    return reached == _orders.end() ? 0 : reached->Order;
}

SeasonChallengeRankBorders::Rank SeasonChallengeRankBorders::GetTemporaryRank(Rank rank, int64_t score) const
{
    const auto reached = std::ranges::find_if(_ranks, [&](const auto& border) { return border.BorderScore <= score; });
    return reached == _ranks.end() ? rank : reached->Rank;
}

Border SeasonChallengeRankBorders::GetNextBorderScore(Rank rank, int64_t score) const
{
    if (_orders.empty())
        return {};
    // From the last place's border on, the next goal is a place, searched from the worst upwards:
    // with borders 900 and 700, a score of 750 leads to 900, while 900 finds nothing higher.
    if (score >= _orders.back().BorderScore)
    {
        for (const auto& border : std::views::reverse(_orders))
            if (border.BorderScore > score)
                return border;
        return {};
    }
    // Smaller rank values are better ones. Having no rank counts as DRank, and with no better rank
    // listed the last place is the goal.
    const Rank current = rank == Rank::None ? Rank::DRank : rank;
    for (const auto& border : std::views::reverse(_ranks))
        if (border.Rank < current)
            return border;
    return _orders.back();
}

} // namespace App
