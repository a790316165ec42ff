/*
 * Builds the rankings of four kinds of events on demand from neighbours, families and player
 * accounts, and pays out what a place brings. No ranking is stored: RankingOf collects scores,
 * sorts them and numbers the places anew on each call. The kind structs hold what differs between
 * events, and ForEachKind runs a generic lambda over them to turn an event type known at run time
 * into a template argument. Once an event is over, CloseRankings writes the player's final place
 * into their own event record, and the reward is paid from that record, either on request or when
 * the time for asking has passed.
 */
#include "base/Codec.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/event/ContributionPoints.hpp"
#include "data/rules/event/EventRanking.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/escape.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/player_style.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/wall_defense.hpp"
#include "records/protocol/ranking.hpp"
#include "records/user/chara.hpp"
#include "records/user/escape.hpp"
#include "records/user/party.hpp"
#include "records/user/rescue.hpp"
#include "records/user/wall_defense.hpp"
#include "server/game/Contribution.hpp"
#include "server/game/Items.hpp"
#include "server/game/People.hpp"
#include "server/game/Rankings.hpp"
#include "server/game/WallDefense.hpp"

#include <algorithm>
#include <map>

namespace Server
{

namespace
{

using Ranking = List<Ref<RankingDisplayData>>;

constexpr int32_t WholeEvent = -1; // in place of a day of the week
constexpr int32_t DaysOfSeason = 7; // each with a score of its own; neighbours sing alike on all of them
// PageLength also divides places from classes: FindClass and GetRankBorders deal in classes only
// beyond place 100.
constexpr size_t PageLength = 100, AboveOwn = 4;
// A Rate of 500 thus means 5 percent of those ranked.
constexpr int64_t Everybody = 10'000; // of whom a class is a share
constexpr int64_t MostContribution = 300, LeastContribution = 30; // of the first one, of everybody

// ---- what the four kinds of events differ in

struct Standing
{
    // RankingOf drops players whose score is not above zero. In an escape this matters most, since
    // a time of 0 would otherwise sort first.
    int64_t Score = 0; // nobody stands without one
    Ref<RankingPartysData> Parties;
};

// Shared by the kinds whose borders are looked up by the event's own Id; ChallengeKind goes by ids
// held in the season record instead.
template <class Record, class Border, class RewardSet>
struct SerialKind
{
    using Event = Record;
    static auto Borders(const MasterdataAccessor& master, const Event& event)
    {
        return master.Get<Border>().GetSet(event.Id);
    }
    // Reads info.Ranking, so Close must have filled it before.
    static auto Rewards(const MasterdataAccessor& master, const Event& event, const auto& info)
    {
        return GetRewardSetOfPlace(
            master.Get<RewardSet>(), Sorted(Borders(master, event), &Border::Order), &Border::RewardSet, info.Ranking);
    }
};

struct RescueKind : SerialKind<MstRescueRecord, MstRescueLastRankingRewardRecord, MstRescueRewardSetRecord>
{
    static constexpr auto Type = MstEventTypeEnum::Rescue;
    static constexpr auto Infos = &UserData::RescueInfos;
    static constexpr auto NeighbourScore = &ServerNeighbour::RescuePoints;
    static Standing Of(const RescueInfo& info) { return {info.RescuePointSum, info.RankingPartysData}; }
};

struct EscapeKind : SerialKind<MstEscapeRecord, MstEscapeLastRankingRewardRecord, MstEscapeRewardSetRecord>
{
    static constexpr auto Type = MstEventTypeEnum::Escape;
    static constexpr auto Infos = &UserData::EscapeInfos;
    static constexpr auto NeighbourScore = &ServerNeighbour::EscapeTime;
    // The score is a time, so less is better; RankingOf turns its comparison round for this kind.
    static Standing Of(const EscapeInfo& info) { return {info.BestTimeIsMillisecond, info.RankingPartysData}; }
};

struct WallKind : SerialKind<MstWdRecord, MstWdLastRankingRewardRecord, MstWdRewardSetRecord>
{
    static constexpr auto Type = MstEventTypeEnum::WallDefense;
    static constexpr auto Infos = &UserData::WalldefenseInfos;
    static constexpr auto NeighbourScore = &ServerNeighbour::WallScore;
    static Standing Of(const WalldefenseInfo& info) { return {info.Score, info.RankingPartysData}; }
};

struct ChallengeKind
{
    using Event = MstSeasonChallengeRecord;
    static constexpr auto Type = MstEventTypeEnum::SeasonChallenge;
    static constexpr auto Infos = &UserData::SeasonChallengeInfos;
    static constexpr auto NeighbourScore = &ServerNeighbour::ChallengeScore;
    // No party for the season as a whole, since parties are kept with the single days; StandingOf
    // takes them from there.
    static Standing Of(const SeasonChallengeInfo& info) { return {info.Score, nullptr}; }
    // A reward for the class in info.RankType goes first, and the place in info.Ranking decides
    // only if no row names that class. Both fields come from Close.
    static auto Rewards(const MasterdataAccessor& master, const Event& event, const SeasonChallengeInfo& info)
    {
        const auto sets = master.Get<MstSeasonChallengeRewardSetRecord>();
        for (const auto& reward : master.Get<MstSeasonChallengeRankTypeRewardRecord>().Each(event.RankTypeRewardId))
            if (reward.RankType == info.RankType)
                return GetRewardSet(sets, reward.RewardSetId);
        return GetRewardSetOfPlace(sets, Sorted(Borders(master, event), &MstSeasonChallengeRankingRewardRecord::Order),
            &MstSeasonChallengeRankingRewardRecord::RewardSetId, info.Ranking);
    }
    static List<Ref<const MstSeasonChallengeRankingRewardRecord>> Borders(
        const MasterdataAccessor& master, const Event& event)
    {
        return master.Get<MstSeasonChallengeRankingRewardRecord>().GetSet(event.RankingRewardId);
    }
};

// Calls use once for each kind, with an empty object that only carries the type. The lambda has to
// compare Kind::Type itself if it wants a single kind, and a return inside it ends that kind's
// turn, not the loop.
template <class F>
void ForEachKind(F&& use)
{
    use(RescueKind());
    use(EscapeKind());
    use(WallKind());
    use(ChallengeKind());
}

// An empty Standing, with score 0, stands for no record, no record of that day, or a whole-event
// record without RankingPermitted. Kinds other than ChallengeKind ignore dayOfWeek.
template <class Kind>
Standing StandingOf(const UserData& user, int64_t eventId, int32_t dayOfWeek)
{
    if constexpr (std::is_same_v<Kind, ChallengeKind>)
        if (dayOfWeek != WholeEvent)
        {
            for (const auto& day : user.SeasonChallengeWeekInfos)
                if (day->EventId == eventId && int32_t(day->DayOfWeek) == dayOfWeek)
                    return {day->Score, day->RankingPartysData};
            return {};
        }
    for (const auto& info : user.*Kind::Infos)
        if (info->EventId == eventId)
            return info->RankingPermitted ? Kind::Of(*info) : Standing();
    return {};
}

// ---- rankings

Ref<RankingPartysData> PartyOf(const GameServer& game, const ServerNeighbour& neighbour)
{
    // Neighbours have no stored party data, so one is made up from their style ids, with each
    // style's initial rarity and positions counted from 0 in list order.
    const auto styles = game.Design().Master().Get<MstPlayerStyleRecord>();
    const auto parties = MakeRef<RankingPartysData>();
    const auto party = MakeRef<RankingPartyData>();
    for (const int64_t styleId : neighbour.Party)
        party->RankingPartyUnitDataList.push_back(MakeRef<RankingPartyUnitData>(RankingPartyUnitData{.StyleId = styleId,
            .RarityId = FieldOf(styles.Get(styleId), &MstPlayerStyleRecord::InitRarityId),
            .Position = MstPartyUnitPositionEnum(party->RankingPartyUnitDataList.size())}));
    for (const int32_t layer : {1, 2, 3}) // of an escape; other events have one crew, the first
    {
        // Each layer needs a copy of its own, because PartyTypeIndex is set on it afterwards.
        parties->RankingPartyDataList.push_back(MakeRef<RankingPartyData>(*party));
        parties->RankingPartyDataList.back()->PartyTypeIndex = layer;
    }
    return parties;
}

// Order and Point stay unset here: the first depends on the sorted whole and is filled by
// RankingOf, the second by ShownRankingOf.
Ref<RankingDisplayData> MakeRow(const GameServer& game, int64_t userId, const Standing& standing)
{
    const auto profile = GetProfileOf(game, userId);
    const auto user = MakeRef<RankingDisplayUserData>(RankingDisplayUserData{.TitleId = profile->TitleId,
        .StyleId = profile->PublicFavoriteStyle,
        .Name = profile->UserName,
        .TwiiterIsPublic = profile->TwitterIsPublic,
        .LastTweetDate = profile->LastTweetTime,
        .ContributionRank = profile->ContributionRank,
        .RankingPartysData = standing.Parties});
    return MakeRef<RankingDisplayData>(
        RankingDisplayData{.Score = standing.Score, .UserId = userId, .SerializedRankingDisplayUserData = Pack(user)});
}

// For whoever stands behind those with a place.
const MstSeasonChallengeRankTypePointSettingRecord* FindClass(
    const Command& command, const MstSeasonChallengeRecord& season, int64_t place, size_t count)
{
    // Gives the first class, in the order of the records, whose share reaches the place, so
    // narrower shares have to come first to be found. With 2,000 ranked and a Rate of 1,000, place
    // 200 still fits (200 * 10,000 <= 2,000 * 1,000) and 201 does not. Multiplying instead of
    // dividing avoids rounding. Null means a place up to 100, no place at all (0), or a place
    // behind the last class.
    if (place > int64_t(PageLength))
        for (const auto& rank :
            command.Master().Get<MstSeasonChallengeRankTypePointSettingRecord>().Each(season.RankTypePointSettingId))
            if (place * Everybody <= int64_t(count) * rank.Rate)
                return &rank;
    return nullptr;
}

// Returns the rows from best to worst with Order filled in. Each call walks all neighbours,
// families and accounts and packs a profile for each row, so callers that need several answers
// should keep the result.
template <class Kind>
Ranking RankingOf(const Command& command, int64_t eventId, int32_t dayOfWeek)
{
    const GameServer& game = command.Game;
    auto rows = Ranking::Empty();
    // A neighbour has one score for any day of a season, so the whole season counts it seven
    // times: 1,000 a day makes 7,000. The days in GetPoints use it once each.
    const int64_t times = std::is_same_v<Kind, ChallengeKind> && dayOfWeek == WholeEvent ? DaysOfSeason : 1;
    const auto add = [&](const Ref<ServerNeighbour>& one)
    { rows.push_back(MakeRow(game, one->UserId, {one.get()->*Kind::NeighbourScore * times, PartyOf(game, *one)})); };
    std::ranges::for_each(game.Neighbours(), add);
    std::ranges::for_each(game.Families(), add);
    // The asking player is read through command.User(), the others from their accounts.
    for (const auto& [userId, account] : game.Accounts().All())
        if (const Standing standing = StandingOf<Kind>(
                userId == command.Account->UserId ? command.User() : *account->UserData, eventId, dayOfWeek);
            standing.Score > 0)
            rows.push_back(MakeRow(game, userId, standing));
    const auto isBetter = [](const auto& a, const auto& b)
    {
        if constexpr (std::is_same_v<Kind, EscapeKind>)
            return a->Score < b->Score; // a time
        else
            return a->Score > b->Score;
    };
    // Being stable, the sort leaves equals in the order they were added: neighbours, families,
    // then players.
    std::ranges::stable_sort(rows, isBetter);
    // Equals share the place of the first of them and the next one skips ahead: scores 50, 40, 40,
    // 30 get places 1, 2, 2, 4. Order is therefore not the same as the index plus one.
    for (size_t i = 0; i < rows.size(); ++i)
        rows[i]->Order = i && !isBetter(rows[i - 1], rows[i]) ? rows[i - 1]->Order : int64_t(i) + 1; // equals share one
    return rows;
}

// What everybody's places on the days of a season are worth together.
std::map<int64_t, int64_t> GetPoints(const Command& command, const MstSeasonChallengeRecord& season) // by user
{
    // Has to be sorted by Order, because the loop below lets each later rung that still fits
    // replace the one before.
    const auto ladder =
        Sorted(command.Master().Get<MstSeasonChallengeRankingPointSettingRecord>().GetSet(season.RankingPointSettingId),
            &MstSeasonChallengeRankingPointSettingRecord::Order);
    std::map<int64_t, int64_t> sums;
    for (int32_t day = 0; day < DaysOfSeason; ++day)
    {
        // Days are numbered 0 to 6 here, and each needs a full ranking, so one call of GetPoints
        // builds seven.
        const Ranking singers = RankingOf<ChallengeKind>(command, season.Id, day);
        for (const auto& singer : singers)
        {
            int64_t points = 0;
            // Ends on the last rung at or before the place. With rungs at 1, 2 and 11, place 5
            // gets the points of rung 2; a place before the first rung gets 0.
            for (const auto& rung : ladder)
                points = rung->Order <= singer->Order ? rung->RankingPoint : points;
            // Beyond place 100 the points of a class replace those of the ladder, if a class fits.
            if (const auto* rank = FindClass(command, season, singer->Order, singers.size()))
                points = rank->RankingPoint;
            sums[singer->UserId] += points;
        }
    }
    return sums;
}

// The whole event's, as the player reads it.
template <class Kind>
Ranking ShownRankingOf(const Command& command, const typename Kind::Event& event)
{
    const Ranking rows = RankingOf<Kind>(command, event.Id, WholeEvent);
    // Only the season shows points. The rows are shared references, so they can be filled although
    // the list is const, and whoever has no sum gets 0 from the map.
    if constexpr (std::is_same_v<Kind, ChallengeKind>)
        for (auto points = GetPoints(command, event); const auto& row : rows)
            row->Point = points[row->UserId];
    return rows;
}

// 0 means that the user isn't ranked; real places begin at 1, and callers test for that.
int64_t PlaceIn(const Ranking& ranking, int64_t userId)
{
    const RankingDisplayData* row = FindFirst(ranking, [userId](const auto& held) { return held.UserId == userId; });
    return row ? row->Order : 0;
}

// Needs from to be at most the size of the ranking; the end is cut to fit. From 250 of 300 rows
// gives the last 50.
Ranking PageOf(const Ranking& ranking, size_t from)
{
    auto page = Ranking::Empty();
    page.assign(
        ranking.begin() + ptrdiff_t(from), ranking.begin() + ptrdiff_t(std::min(from + PageLength, ranking.size())));
    return page;
}

template <class Kind>
Ranking Pick(const Command& command, const typename Kind::Event& event, const Ranking& all, RankingTypeEnum type)
{
    const int64_t self = command.Account->UserId;
    const auto rowsWhere = [&all](auto&& isWanted)
    {
        auto rows = Ranking::Empty();
        std::ranges::copy_if(all, std::back_inserter(rows), isWanted);
        return rows;
    };
    switch (type)
    {
    case RankingTypeEnum::Top4ThanMyOrder:
    {
        // An index, not a place. If the player isn't ranked it equals the size, which the next
        // line takes as the sign for an empty page.
        const auto own =
            size_t(std::ranges::find_if(all, [self](const auto& row) { return row->UserId == self; }) - all.begin());
        // The min keeps the unsigned subtraction from going below zero: index 50 starts the page
        // at 46, index 2 at 0. The page still runs up to 100 rows, well past the player.
        return own < all.size() ? PageOf(all, own - std::min(own, AboveOwn)) : Ranking::Empty();
    }
    case RankingTypeEnum::Friends:
        return rowsWhere(
            [&](const auto& row) { return row->UserId == self || GetFriendData(&command.User(), row->UserId); });
    case RankingTypeEnum::Borders: // the last ones who get what is for their places
    {
        auto rows = Ranking::Empty();
        const auto borders = Kind::Borders(command.Master(), event);
        // Picks a row when a border lies after its place and not after the next row's. With a
        // border at 11 and places 10, 10, 12, the second 10 is picked, since 10 < 11 <= 12.
        // Comparing neighbours in the list copes with shared places that jump over the border
        // itself. The last row has none behind it and is never picked.
        for (size_t i = 1; i < all.size(); ++i)
            if (std::ranges::any_of(borders, [above = all[i - 1]->Order, below = all[i]->Order](const auto& border)
                    { return above < border->Order && border->Order <= below; }))
                rows.push_back(all[i - 1]);
        return rows;
    }
    default: return PageOf(all, 0);
    }
}

// Wherever whoever asks stands, they read it.
void AddOwn(Ranking& page, const Ranking& all, int64_t userId)
{
    const auto isOwn = [userId](const auto& row) { return row->UserId == userId; };
    const auto own = std::ranges::find_if(all, isOwn);
    // Goes in before the first row with a higher place, or at the end, so the page stays in order.
    // It may grow one row beyond PageLength.
    if (own != all.end() && std::ranges::none_of(page, isOwn))
        page.insert(std::ranges::find_if(page, [&](const auto& row) { return row->Order > (*own)->Order; }), *own);
}

void GetList(Command& command, const ProtocolRankingGetListRequest& request, ProtocolRankingGetListResponse& response)
{
    bool isFound = false;
    ForEachKind(
        [&]<class Kind>(Kind)
        {
            const auto event = command.Master().Get<typename Kind::Event>().Get(request.EventId);
            // Three of the four kinds drop out here by type; an unknown event or one that hasn't
            // begun leaves isFound false and is refused below.
            if (Kind::Type != request.EventType || !event || command.Now() < event->Start)
                return;
            isFound = true;
            // Points are summed over the days, so they are worked out only for the whole event and
            // stay unset for a single day.
            const Ranking all = request.DayOfWeekType == WholeEvent
                ? ShownRankingOf<Kind>(command, *event)
                : RankingOf<Kind>(command, event->Id, request.DayOfWeekType);
            Ranking page = Pick<Kind>(command, *event, all, request.RankingType);
            // A past ranking goes out packed in a field of its own, and without the player's row
            // added.
            if (command.Now() >= event->End)
                response.SerializedPastRankingDisplayDatas = Pack(page);
            else
            {
                if (!std::is_same_v<Kind, ChallengeKind>) // which has classes for those further down
                    AddOwn(page, all, command.Account->UserId);
                response.RankingDisplayDatas = page;
            }
            // Stops at the end of the event, however late the question comes.
            response.AggregateTime = std::min(command.Now(), event->End);
        });
    if (!isFound)
        command.Refuse("no such event has begun");
}

// ---- rewards

// What the final place brings, into the present box.
template <class Kind, class Info>
List<Ref<ItemModel>> PayPlace(Command& command, const typename Kind::Event& event, Info& info)
{
    // The time is set even if there is no place and nothing to pay, which marks the matter as
    // settled and keeps it from being paid twice. Only info is changed, so the caller has to store
    // it with command.Change.
    auto paid = List<Ref<ItemModel>>::Empty();
    info.ReceiveTimeOfLastRankingReward = command.Now();
    if (info.Ranking > 0)
        for (const auto& row : Kind::Rewards(command.Master(), event, info))
            if (const auto item = SendReward(command, row->RewardId, event.Title, event.Id))
                paid.push_back(item);
    return paid;
}

// The final place, which also helps the harbour.
template <class Kind, class Info>
void Close(Command& command, const typename Kind::Event& event, Info& info)
{
    // Works on the caller's copy, as PayPlace does, and must come before it, because the rewards
    // depend on the place and class set here.
    info.RankingAggregated = true;
    info.Ranking = PlaceIn(RankingOf<Kind>(command, event.Id, WholeEvent), command.Account->UserId);
    if constexpr (std::is_same_v<Kind, ChallengeKind>)
    {
        info.RankType = GetClassOf(command, command.Account->UserId, event);
        info.Point = GetSeasonPoints(command, event);
    }
    // The first gets 300 points, the fourth 300 / 4 = 75, and from the tenth on it stays at 30.
    // The test for a place above 0 also guards the division.
    if (info.Ranking > 0 && event.ContributionEventId > 0)
        AddContributionPoints(command,
            {.ContributionEventId = event.ContributionEventId,
                .PointType = ContributionPointData::ContributionPointTypeEnum::Ranking,
                .EventType = Kind::Type,
                .EventId = event.Id,
                .Point = std::max(MostContribution / info.Ranking, LeastContribution)});
}

void ReceiveReward(Command& command, const ProtocolRankingReceiveRewardRequest& request,
    ProtocolRankingReceiveRewardResponse& response)
{
    // Comes first so that an event that has just ended already has its final place; without it the
    // check of RankingAggregated below would refuse the player's first request.
    CloseRankings(command);
    bool isFound = false;
    ForEachKind(
        [&]<class Kind>(Kind)
        {
            const auto event = command.Master().Get<typename Kind::Event>().Get(request.EventId);
            const auto* held = FindFirst(
                command.User().*Kind::Infos, [&](const auto& info) { return info.EventId == request.EventId; });
            // An empty receive time means not yet paid. From RewardEnd on nothing can be claimed
            // here, since CloseRankings has paid it already.
            if (Kind::Type != request.EventTypeEnum || !event || !held || !held->RankingAggregated
                || held->ReceiveTimeOfLastRankingReward != Time() || command.Now() >= event->RewardEnd)
                return;
            // Changes go into a copy, which then replaces the held record through command.Change.
            const auto info = MakeRef<std::remove_cvref_t<decltype(*held)>>(*held);
            response.AddPresentBoxItemList = PayPlace<Kind>(command, *event, *info);
            command.Change(Kind::Infos, info);
            isFound = true;
            if constexpr (std::is_same_v<Kind, WallKind>)
            {
                Gifts late;
                PayLeftovers(command, *event, late);
                response.RewardItems = late;
            }
            response.SerializedPastRankingDisplayDatas = Pack(PageOf(ShownRankingOf<Kind>(command, *event), 0));
        });
    if (!isFound)
        command.Refuse("no reward is due");
}

// Where somebody stood in all that is over.
void GetHistory(
    Command& command, const ProtocolRankingGetHistoryRequest& request, ProtocolRankingGetHistoryResponse& response)
{
    // Both lists are set before anything can return, so the response holds empty lists rather than
    // unset ones.
    response.RankingHistoryDataList = List<Ref<RankingHistoryData>>::Empty();
    response.ContributionHistoryDataList = List<Ref<ContributionHistoryData>>::Empty();
    ForEachKind(
        [&]<class Kind>(Kind)
        {
            for (const auto& event : command.Master().Get<typename Kind::Event>())
                if (event.Id > 0 && event.End <= command.Now())
                    if (const int64_t place =
                            PlaceIn(RankingOf<Kind>(command, event.Id, WholeEvent), request.TargetUserId))
                    {
                        response.RankingHistoryDataList.push_back(MakeRef<RankingHistoryData>(
                            RankingHistoryData{.EventTypeEnum = Kind::Type, .EventId = event.Id, .LastOrder = place}));
                        if constexpr (std::is_same_v<Kind, ChallengeKind>)
                            response.RankingHistoryDataList.back()->LastRankType =
                                GetClassOf(command, request.TargetUserId, event);
                    }
        });
    // A neighbour may have places above but no account, and then the contribution list stays
    // empty.
    const auto account = command.Game.Accounts().FindByUserId(request.TargetUserId);
    if (!account)
        return;
    const UserData& user = *account->UserData;
    for (const auto& standing : user.ContributionDatas)
    {
        const auto event = command.Master().Get<MstContributionEventRecord>().Get(standing->ContributionEventId);
        // Only contribution events that are over count as history.
        if (!event || command.Now() < event->End)
            continue;
        const auto history = MakeRef<ContributionHistoryData>(ContributionHistoryData{.EventId = event->Id});
        for (const auto& points :
            CalcContribution::GetEnablePoints(command.Master(), event->Id, user.ContributionPointDatas, command.Now()))
            history->Point += points->Point;
        // The rank is derived from the points just summed, so it has to come after the loop.
        history->Rank = FieldOf(GetRankSettingRecordByPoint(event, command.Master(), history->Point),
            &MstContributionRankSettingRecord::Rank);
        response.ContributionHistoryDataList.push_back(history);
    }
}

} // namespace

int64_t GetPlace(const Command& command, MstEventTypeEnum eventType, int64_t eventId, int32_t dayOfWeek)
{
    return GetPlaceOf(command, command.Account->UserId, eventType, eventId, dayOfWeek);
}

// Gives 0 if the user isn't ranked or the type is none of the four kinds.
int64_t GetPlaceOf(
    const Command& command, int64_t userId, MstEventTypeEnum eventType, int64_t eventId, int32_t dayOfWeek)
{
    int64_t place = 0;
    ForEachKind(
        [&]<class Kind>(Kind)
        {
            if (Kind::Type == eventType)
                place = PlaceIn(RankingOf<Kind>(command, eventId, dayOfWeek), userId);
        });
    return place;
}

// Counts the class among those ranked on the given day or in the whole season. For places up to
// 100 and for the unranked, FindClass finds nothing and FieldOf is handed null.
MstSeasonChallengeRankTypeEnum GetClassOf(
    const Command& command, int64_t userId, const MstSeasonChallengeRecord& season, int32_t dayOfWeek)
{
    const Ranking ranking = RankingOf<ChallengeKind>(command, season.Id, dayOfWeek);
    return FieldOf(FindClass(command, season, PlaceIn(ranking, userId), ranking.size()),
        &MstSeasonChallengeRankTypePointSettingRecord::RankType);
}

int64_t GetSeasonPoints(const Command& command, const MstSeasonChallengeRecord& season)
{
    return GetPoints(command, season)[command.Account->UserId];
}

// Tells which scores the player has to measure up to: for each reward border and each class, the
// score of whoever holds that position among the others.
List<Ref<SeasonChallengeTemporaryRankBorder>> GetRankBorders(
    const Command& command, const MstSeasonChallengeRecord& season, MstDayOfWeekTypeEnum dayOfWeek)
{
    auto others = RankingOf<ChallengeKind>(command, season.Id, int32_t(dayOfWeek));
    // The player's own row would shift the positions, so it goes first. The Order values in the
    // remaining rows still count it, which is why positions are taken by index below.
    std::erase_if(others, [&](const auto& row) { return row->UserId == command.Account->UserId; });
    auto borders = List<Ref<SeasonChallengeTemporaryRankBorder>>::Empty();
    const auto add = [&](int64_t place, const SeasonChallengeTemporaryRankBorder& border)
    {
        // With too few others there is nobody at the border and so no score to show.
        if (place < 1 || place > int64_t(others.size()))
            return;
        borders.push_back(MakeRef<SeasonChallengeTemporaryRankBorder>(border));
        borders.back()->BorderScore = others[size_t(place) - 1]->Score;
    };
    for (const auto& reward : ChallengeKind::Borders(command.Master(), season))
        add(reward->Order, {.Order = reward->Order});
    // The reverse of FindClass: 2,000 others and a Rate of 1,000 give position 200. With 500
    // others it would be 50, which is within the places, and the class is left out.
    for (const auto& rank :
        command.Master().Get<MstSeasonChallengeRankTypePointSettingRecord>().Each(season.RankTypePointSettingId))
        if (const int64_t place = int64_t(others.size()) * rank.Rate / Everybody; place > int64_t(PageLength))
            add(place, {.Rank = rank.RankType}); // those before have a place instead
    return borders;
}

// Can be called at any time and repeatedly: records already closed and paid, or whose event still
// runs, are left as they are.
void CloseRankings(Command& command)
{
    ForEachKind(
        [&]<class Kind>(Kind)
        {
            // Walks a copy of the list, because command.Change is called for the same list inside
            // the loop.
            for (const auto& held :
                std::remove_cvref_t<decltype(command.User().*Kind::Infos)>(command.User().*Kind::Infos))
            {
                const auto event = command.Master().Get<typename Kind::Event>().Get(held->EventId);
                if (!event || command.Now() < event->End)
                    continue;
                const auto info = MakeRef<std::remove_cvref_t<decltype(*held)>>(*held);
                // Closing fills the copy only; held keeps its old values, and the tests below rely
                // on that to see whether something has changed.
                if (!held->RankingAggregated)
                    Close<Kind>(command, *event, *info);
                // Late means that the time for claiming is over and nothing was received, so the
                // reward is paid without being asked for. Close has run by then, now or in an
                // earlier call, so the place is known.
                const bool isLate = event->RewardEnd <= command.Now() && held->ReceiveTimeOfLastRankingReward == Time();
                if (isLate) // nobody has to come in time
                    PayPlace<Kind>(command, *event, *info);
                // One store covers both closing and paying, and is skipped when neither happened.
                if (isLate || !held->RankingAggregated)
                    command.Change(Kind::Infos, info);
                if constexpr (std::is_same_v<Kind, WallKind>)
                    if (Gifts late; isLate)
                        PayLeftovers(command, *event, late);
            }
        });
}

void AddRankingCommands(GameServer& game) { game.ForPlayers(GetList, ReceiveReward, GetHistory); }

} // namespace Server
