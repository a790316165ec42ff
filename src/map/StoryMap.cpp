/*
 * Works out a town's places and roads from the master records and the player's progress.
 * MapData::CreateMap first builds the floor places with their states, then MakeRoutes joins them
 * into roads, and each road builds the stops along it. Places are shared by Ref, so what a road
 * changes on its start or end also shows in the place list and in the other roads. The order
 * matters: a road's state comes from the states of its ends, and a fork can be judged only once
 * all roads from its start exist.
 */
#include "map/StoryMap.hpp"

#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/quest/CalcQuest.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "records/user/chara.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace App::StoryMap
{

namespace
{

using enum PlaceState;
using Way = MapRouteData::MapRouteState;
using Playability = CalcQuest::QuestPlayableCheckResultEnum;

struct Check
{
    // Stays like this when there is no quest or no user; both place rules below then end at
    // Invisible.
    Playability Result = Playability::MasterError;
    List<Ref<const MstQuestConditionRecord>> Failed;

    Check(const MstQuestRecord* quest, const QueryContext& context)
    {
        if (quest && context.User())
            std::tie(Result, Failed) =
                CalcQuest::QuestPlayableCheck(context, quest->Id, *context.User(), context.Now());
    }
    bool IsConditionError() const
    {
        return Result == Playability::OpenConditionError || Result == Playability::PlayableConditionError;
    }
    bool HasFailed(std::initializer_list<MstQuestConditionTypeEnum> types) const
    {
        return std::ranges::any_of(Failed, [&](const auto& condition)
            { return std::ranges::find(types, condition->QuestConditionType) != types.end(); });
    }
};

bool IsCleared(const MstQuestRecord* quest, const QueryContext& context)
{
    const auto played = quest ? GetQuestData(context.User(), quest->Id) : nullptr;
    return played && played->ClearCnt > 0;
}

// A used-up play count still leaves the place Playable. If the quest itself can be played but the
// character is suspended, the place is only Tapable. A failed condition shows the place only if it
// is one of the three kinds listed, and hides it otherwise.
PlaceState StateOfKeyCharaPlace(int64_t charaId, const MstQuestRecord* quest, const QueryContext& context)
{
    using enum MstQuestConditionTypeEnum;
    const Check check(quest, context);
    switch (check.Result)
    {
    case Playability::PlayableConditionError:
        return check.HasFailed({CharaLevel, Period, GetKeyword}) ? Tapable : Invisible;
    case Playability::PlayCntLimit: return Playable;
    case Playability::Playable:
    {
        const auto chara = GetCharaData(context.User(), charaId);
        const bool isAway = chara && chara->CurCharaStatus == CharaData::CharaStatus::Suspend;
        return isAway ? Tapable : Playable;
    }
    default: return Invisible;
    }
}

PlaceState StateByCondition(const MstMapPlaceRecord* place, const MstQuestRecord* quest, const QueryContext& context)
{
    const Check check(quest, context);
    if (check.Result == Playability::Playable)
        return Playable;
    if (check.Result == Playability::PlaceDataError)
        return Close;
    // A failed condition alone doesn't show the place: the quest must also have a playable period
    // condition, or it stays hidden.
    if (!check.IsConditionError() || !GetPlayablePeriodCondition(quest, context))
        return Invisible;
    if (place->HardcoreFlag == 1)
        return DeadEnd;
    return place->DefaultTapableFlag == 1 ? Invisible : Tapable; // the first ones are there for their time only
}

} // namespace

// ---- a place

MapPlaceData::MapPlaceData(
    int64_t placeId, int64_t mapId, MstQuestDifficultyEnum difficulty, const QueryContext& context)
    : PlaceRecord(context.Master.Get<MstMapPlaceRecord>().Get(placeId))
{
    if (!PlaceRecord)
        return;
    QuestRecord = GetPlaceQuest(PlaceRecord, context, difficulty);
    MapPlaceState = GetPlaceState(placeId, mapId, difficulty, context);
    if (IsFloorPlace(PlaceRecord))
        Position = GetPlacePosition(*PlaceRecord);
}

int64_t MapPlaceData::GetId() const { return FieldOf(PlaceRecord, &MstMapPlaceRecord::Id); }

// The first rule that fits wins, so the order counts. Key character places are judged before the
// condition set is looked at, and a quest with a condition set never reaches the player's place
// data below. Only floor places can be shown while they have such a set.
PlaceState MapPlaceData::GetPlaceState(
    int64_t placeId, int64_t mapId, MstQuestDifficultyEnum difficulty, const QueryContext& context)
{
    const auto place = context.Master.Get<MstMapPlaceRecord>().Get(placeId);
    const auto quest = GetPlaceQuest(place, context, difficulty);
    if (!quest)
        return Invisible;
    if (const auto [isKeyChara, charaId] = IsKeyCharaDungeonPlace(place, context); isKeyChara)
        return StateOfKeyCharaPlace(charaId, quest, context);
    if (IsSinDungeonPlace(place, context))
        return Invisible;

    const bool isFloor = IsFloorPlace(place);
    if (quest->QuestPlayableConditionSetId >= 1)
        return isFloor ? StateByCondition(place, quest, context) : Invisible;
    // Having place data makes a place Playable, except that a stop between floors disappears once
    // its quest is cleared.
    if (GetMapPlaceData(context.User(), mapId, placeId, difficulty))
        return !isFloor && IsCleared(quest, context) ? Invisible : Playable;
    return isFloor && place->DefaultTapableFlag == 1 ? Tapable : Close;
}

// ---- a road

MapRouteData::MapRouteData(int64_t mapId, MstQuestDifficultyEnum difficulty, Ref<MapPlaceData> start,
    Ref<MapPlaceData> end, const List<Ref<const MstMapPlaceRecord>>& middlePlaces, const QueryContext& context)
    : StartPlace(std::move(start)),
      EndPlace(std::move(end))
{
    const MstMapPlaceRecord* from = StartPlace->PlaceRecord;
    const MstMapPlaceRecord* to = IsEndLinked() ? EndPlace->PlaceRecord.get() : nullptr;
    // An end that isn't linked doesn't take the road off the main way, but a hardcore road needs
    // both ends.
    MainRouteFlag = from->MainRouteFlag == 1 && (!to || to->MainRouteFlag == 1);
    IsHardcore = from->HardcoreFlag == 1 && to && to->HardcoreFlag == 1;
    for (size_t i = 0; i < middlePlaces.size(); ++i)
    {
        MiddlePlaces.push_back(MakeRef<MapPlaceData>(middlePlaces[i]->Id, mapId, difficulty, context));
        // The place's constructor sets a position only for floor places, so a stop gets its own
        // from the road.
        MiddlePlaces.back()->Position = GetMiddlePos(i, middlePlaces.size());
    }
    SetRouteState();
    // Has to follow SetRouteState and the filling of MiddlePlaces, as it reads both.
    CompleteRate = GetMiddlePosRate(context);

    if (!MainRouteFlag || RouteState != Way::Progress)
        return;
    const Check next(IsEndLinked() ? EndPlace->QuestRecord.get() : nullptr, context);
    const bool waitsForItsTime = next.IsConditionError() && next.HasFailed({MstQuestConditionTypeEnum::Period});
    // The start is marked as the next place to go, unless its quest is cleared and the end is held
    // back by a Period condition: then there is nothing to do here but wait.
    StartPlace->DispNext = !(waitsForItsTime && IsCleared(StartPlace->QuestRecord, context));
}

int64_t MapRouteData::GetStartPlaceId() const { return StartPlace ? StartPlace->GetId() : 0; }
int64_t MapRouteData::GetEndPlaceId() const { return EndPlace ? EndPlace->GetId() : 0; }
Vector2 MapRouteData::GetStartPos() const { return StartPlace ? StartPlace->Position : Vector2(); }
Vector2 MapRouteData::GetEndPos() const { return EndPlace ? EndPlace->Position : Vector2(); }

bool MapRouteData::HasMiddlePlace(int64_t placeId) const
{
    return std::ranges::any_of(MiddlePlaces, [placeId](const auto& place) { return place->GetId() == placeId; });
}

Vector2 MapRouteData::GetMiddlePos(size_t index, size_t middlePlaceCount) const
{
    // Spaces the stops evenly and keeps them off the ends: three stops lie at 1/4, 2/4 and 3/4 of
    // the way.
    return Lerp(GetStartPos(), GetEndPos(), float(index + 1) / float(middlePlaceCount + 1));
}

float MapRouteData::GetMiddlePosRate(const QueryContext& context) const
{
    if (RouteState != Way::Progress)
        return RouteState == Way::Open ? 1 : 0;
    // Draws the road as far as the first stop still to be cleared, using the same fraction as
    // GetMiddlePos so that it ends right at that stop. With two stops and the first one cleared,
    // the second gives 2/3.
    for (size_t i = 0; i < MiddlePlaces.size(); ++i)
        if (MiddlePlaces[i]->MapPlaceState == Playable && !IsCleared(MiddlePlaces[i]->QuestRecord, context))
            return float(i + 1) / float(MiddlePlaces.size() + 1);
    return 0;
}

void MapRouteData::SetRouteState()
{
    // Without a linked end, a playable start is enough for Open; Progress therefore implies that
    // EndPlace exists.
    if (!StartPlace || StartPlace->MapPlaceState != Playable)
        RouteState = Way::Close;
    else
        RouteState = !IsEndLinked() || EndPlace->MapPlaceState == Playable ? Way::Open : Way::Progress;
}

// Call it only on a road in Progress, because it uses EndPlace without a check. Only Close turns
// into Tapable, so hidden places stay hidden, although they get the branch record too. Road states
// needn't be worked out again, since they depend only on which places are Playable.
void MapRouteData::OpenBranch()
{
    const auto open = [this](MapPlaceData* place)
    {
        place->BranchRouteConditionMapPlace = StartPlace->PlaceRecord;
        if (place->MapPlaceState == Close)
            place->MapPlaceState = Tapable;
    };
    open(EndPlace);
    for (const auto& place : MiddlePlaces)
        open(place);
}

// ---- the map

void MapData::CreateMap(int64_t mapId, MstQuestDifficultyEnum difficulty, const QueryContext& context)
{
    for (const auto& place : GetMapPlace(context.Master.Get<MstMapPlaceRecord>(), mapId))
        if (IsFloorPlace(place))
            PlaceDataList.push_back(MakeRef<MapPlaceData>(place->Id, mapId, difficulty, context));

    // Collected apart, because adding to PlaceDataList inside the loop could invalidate its
    // iterators. It also means that Find sees only floor places while the roads are made.
    std::vector<Ref<MapPlaceData>> middlePlaces;
    for (const auto& start : PlaceDataList)
        for (auto& route : MakeRoutes(start, mapId, difficulty, context))
        {
            middlePlaces.insert(middlePlaces.end(), route->MiddlePlaces.begin(), route->MiddlePlaces.end());
            RouteDataList.push_back(std::move(route));
        }
    PlaceDataList.insert(PlaceDataList.end(), middlePlaces.begin(), middlePlaces.end());

    // False sorts before true, so the main way leads and ids count only within each group: a main
    // road from place 7 comes before a side road from place 3.
    std::ranges::stable_sort(RouteDataList, {},
        [](const auto& route) { return std::pair(!route->MainRouteFlag, route->GetStartPlaceId()); });
    std::ranges::stable_sort(PlaceDataList, {}, [](const auto& place)
        { return std::pair(FieldOf(place->PlaceRecord, &MstMapPlaceRecord::MainRouteFlag) != 1, place->GetId()); });
}

std::vector<Ref<MapRouteData>> MapData::MakeRoutes(
    const Ref<MapPlaceData>& start, int64_t mapId, MstQuestDifficultyEnum difficulty, const QueryContext& context) const
{
    std::vector<Ref<MapRouteData>> routes;
    if (start->MapPlaceState == DeadEnd)
        return routes;
    // An end that Find doesn't know still gets a road, one without a linked end; only a DeadEnd
    // drops it.
    for (const auto& [place, stops] : GetNextFloorPlaceRecord(start->PlaceRecord, context))
        if (auto end = Find(place->Id); !end || end->MapPlaceState != DeadEnd)
            routes.push_back(MakeRef<MapRouteData>(mapId, difficulty, start, std::move(end), stops, context));

    // Needs one Open road among several: with one Open and one in Progress, the second is
    // revealed, but with both in Progress neither changes.
    const bool hasFork = routes.size() > 1
        && std::ranges::any_of(routes, [](const auto& route) { return route->RouteState == Way::Open; });
    for (const auto& route : routes)
        if (hasFork && route->RouteState == Way::Progress)
            route->OpenBranch();
    return routes;
}

Ref<MapPlaceData> MapData::Find(int64_t placeId) const
{
    const auto found = std::ranges::find_if(
        PlaceDataList, [placeId](const auto& place) { return place->PlaceRecord && place->GetId() == placeId; });
    return found == PlaceDataList.end() ? nullptr : *found;
}

} // namespace App::StoryMap
