#pragma once
#include "core/App.hpp"
#include "records/master/common.hpp"
#include "records/master/season_challenge.hpp"
#include "records/user/ranking.hpp"

namespace App
{

// The player's own row of a ranking, also while they have no place in it.
struct OwnRanking
{
    Ref<RankingDisplayData> Row;
    MstSeasonChallengeRankTypeEnum RankType{}; // of a season, as long as the server doesn't list them

    // `listed` is the row that the server has sent, if any; `dayOfWeek` is -1 for a whole event.
    static OwnRanking Of(
        MstEventTypeEnum eventType, int64_t eventId, int32_t dayOfWeek, const Ref<RankingDisplayData>& listed);
};

} // namespace App
