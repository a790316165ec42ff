/*
 * Builds the player's own ranking row in the same form as the rows the server lists. A listed row
 * gives the place, the score and the parties; without one they are looked up in the user data by
 * event type. Either way the result passes through one small struct, and name, title and style are
 * then filled in from the player's current profile. A player without a place still gets a row,
 * with zeros and empty parties.
 */
#include "rankings/OwnRanking.hpp"

#include "base/Codec.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/common/Find.hpp"
#include "hub/HubBase.hpp"
#include "records/user/escape.hpp"
#include "records/user/party.hpp"
#include "records/user/profile.hpp"
#include "records/user/rescue.hpp"
#include "records/user/wall_defense.hpp"

namespace App
{

namespace
{

// The common shape of the different event infos. It is filled by position, so the order of the
// fields matters to each braced return below.
struct Standing
{
    int64_t Order = 0, Score = 0, Point = 0;
    Ref<RankingPartysData> Parties;
    MstSeasonChallengeRankTypeEnum RankType{};
};

// Gives a pointer into the user data, or null when the event has no info or its ranking is already
// counted. Callers copy what they need at once and don't keep it.
template <class T>
const T* FindOpen(const List<Ref<T>>& infos, int64_t eventId) // until the final ranking is counted
{
    return FindFirst(infos, [eventId](const T& info) { return info.EventId == eventId && !info.RankingAggregated; });
}

Standing GetSeasonStanding(const UserData& user, int64_t eventId, int32_t dayOfWeek)
{
    const SeasonChallengeInfo* season = FindOpen(user.SeasonChallengeInfos, eventId);
    if (!season)
        return {};
    // Any negative day asks for the whole event, while 0 counts as a day. The whole event has
    // points but no parties; a day has parties, and its points stay 0.
    if (dayOfWeek < 0)
        return {season->Ranking, season->Score, season->Point, nullptr, season->RankType};
    // Reached only while the season itself is open, so the days of a counted season aren't shown
    // either.
    const SeasonChallengeWeekInfo* day = FindFirst(user.SeasonChallengeWeekInfos,
        [=](const auto& info) { return info.EventId == eventId && int32_t(info.DayOfWeek) == dayOfWeek; });
    return day ? Standing{day->Ranking, day->Score, 0, day->RankingPartysData, day->RankType} : Standing();
}

Standing GetKnownStanding(MstEventTypeEnum eventType, int64_t eventId, int32_t dayOfWeek)
{
    const UserData& user = Hub()->User();
    switch (eventType)
    {
    case MstEventTypeEnum::Rescue:
        // Without the permission the player gets the empty standing, as if they had no info. Wall
        // defence asks the same; escape doesn't.
        if (const RescueInfo* info = FindOpen(user.RescueInfos, eventId); info && info->RankingPermitted)
            return {info->Ranking, info->RescuePointSum, 0, info->RankingPartysData};
        break;
    case MstEventTypeEnum::Escape:
        if (const EscapeInfo* info = FindOpen(user.EscapeInfos, eventId))
            return {info->Ranking, info->BestTimeIsMillisecond, 0, info->RankingPartysData};
        break;
    case MstEventTypeEnum::WallDefense:
        if (const WalldefenseInfo* info = FindOpen(user.WalldefenseInfos, eventId); info && info->RankingPermitted)
            return {info->Ranking, info->Score, 0, info->RankingPartysData};
        break;
    case MstEventTypeEnum::SeasonChallenge: return GetSeasonStanding(user, eventId, dayOfWeek);
    default: break;
    }
    return {};
}

Ref<RankingPartysData> GetParties(const RankingDisplayData& row)
{
    Ref<RankingDisplayUserData> user;
    // Null when the data can't be unpacked or holds nothing; `Of` then puts empty parties in its
    // place.
    return Unpack(row.SerializedRankingDisplayUserData, user) && user ? user->RankingPartysData : nullptr;
}

} // namespace

OwnRanking OwnRanking::Of(
    MstEventTypeEnum eventType, int64_t eventId, int32_t dayOfWeek, const Ref<RankingDisplayData>& listed)
{
    // The listed row wins over the user data. Its `RankType` stays at the default, since only the
    // season infos give one.
    const Standing standing = listed ? Standing{listed->Order, listed->Score, listed->Point, GetParties(*listed)}
                                     : GetKnownStanding(eventType, eventId, dayOfWeek);
    const auto user = MakeRef<RankingDisplayUserData>(RankingDisplayUserData{.LastTweetDate = TimeUtil::ServerTime(),
        .RankingPartysData = standing.Parties ? standing.Parties : MakeRef<RankingPartysData>()});
    // Without a profile the row is still made, with these fields at their defaults.
    if (const auto& profile = Hub()->User().Profile)
    {
        user->TitleId = profile->TitleId;
        user->StyleId = profile->PublicFavoriteStyle;
        user->Name = profile->UserName;
        user->ContributionRank = profile->ContributionRank;
    }
    // The user part is packed because a row carries it serialized, so whoever shows the list can
    // unpack this row like a listed one.
    return {MakeRef<RankingDisplayData>(RankingDisplayData{.Order = standing.Order,
                .Score = standing.Score,
                .Point = standing.Point,
                .UserId = Hub()->GetUserId(),
                .SerializedRankingDisplayUserData = Pack(user)}),
        standing.RankType};
}

} // namespace App
