/*
 * Gives the home two callbacks, one that starts the ranking results and one that opens the history
 * under a given parent.
 */
#include "rankings/RankingHooks.hpp"

#include "home/HomeHooks.hpp"
#include "rankings/RankingHistoryList.hpp"
#include "rankings/RankingResultSequence.hpp"

void App::JoinRankings()
{
    HomeHooks::StartRankingResult = {Always, &RankingResultSequence::StartRankingResult};
    HomeHooks::ShowRankingHistory = {Always, [](SceneObject* parent) { return RankingHistoryList::Show(parent); }};
}
