#include "rankings/RankingHooks.hpp"

#include "home/HomeHooks.hpp"
#include "rankings/RankingResultSequence.hpp"

void App::JoinRankings() { HomeHooks::StartRankingResult = {Always, &RankingResultSequence::StartRankingResult}; }
