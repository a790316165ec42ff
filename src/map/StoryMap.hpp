// One town as the story map shows it: its places, how far each is open, and the roads between them.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "engine/Handle.hpp"
#include "engine/Maths.hpp"
#include "records/master/map_names.hpp"
#include "records/master/quest_names.hpp"
#include "records/user/progress_names.hpp"

#include <vector>

namespace App
{

class DungeonSelectMapPlaceIcon;
class DungeonSelectMapRoad;

namespace StoryMap
{

enum class PlaceState
{
    Playable,
    Tapable, // locked; a tap tells why
    Close,
    Invisible,
    DeadEnd // an icon that stays hidden
};

struct MapPlaceData
{
    Ref<const MstMapPlaceRecord> PlaceRecord; // none for an id without a row
    Ref<const MstQuestRecord> QuestRecord; // at the map's difficulty
    PlaceState MapPlaceState = PlaceState::Invisible;
    Vector2 Position; // from the middle of the map's upper edge; y grows upwards
    Handle<DungeonSelectMapPlaceIcon> PlaceIcon;
    bool DispNext = false; // the story goes on from here
    Ref<const MstMapPlaceRecord> BranchRouteConditionMapPlace; // its other way is open, so that this one can be seen

    MapPlaceData(int64_t placeId, int64_t mapId, MstQuestDifficultyEnum difficulty, const QueryContext& context = {});
    int64_t GetId() const;
    bool IsDisp() const { return MapPlaceState <= PlaceState::Close; }
    void SetPosition(float x, float y) { Position = {x, y}; }

    static PlaceState GetPlaceState(
        int64_t placeId, int64_t mapId, MstQuestDifficultyEnum difficulty, const QueryContext& context = {});
};

// From a floor place to the next one.
struct MapRouteData
{
    enum class MapRouteState
    {
        Close,
        Progress, // its start can be played, its end can't yet
        Open
    };

    Ref<MapPlaceData> StartPlace, EndPlace; // the end is none when it isn't on this map
    std::vector<Ref<MapPlaceData>> MiddlePlaces;
    bool MainRouteFlag = false;
    MapRouteState RouteState = MapRouteState::Close;
    float CompleteRate = 0; // how much of the road is drawn
    bool IsHardcore = false;
    Handle<DungeonSelectMapRoad> RouteRoad;

    MapRouteData() = default;
    MapRouteData(int64_t mapId, MstQuestDifficultyEnum difficulty, Ref<MapPlaceData> start, Ref<MapPlaceData> end,
        const List<Ref<const MstMapPlaceRecord>>& middlePlaces, const QueryContext& context = {});
    int64_t GetStartPlaceId() const;
    int64_t GetEndPlaceId() const;
    Vector2 GetStartPos() const;
    Vector2 GetEndPos() const;
    bool IsEndLinked() const { return EndPlace && EndPlace->PlaceRecord; }
    bool HasMiddlePlace(int64_t placeId) const;
    Vector2 GetMiddlePos(size_t index, size_t middlePlaceCount) const;
    void SetRouteState(); // by what its two ends are now
    // Another way from its start is open: this one shows where it leads, and tells what it waits for.
    void OpenBranch();

private:
    float GetMiddlePosRate(const QueryContext& context) const;
};

struct MapData
{
    std::vector<Ref<MapRouteData>> RouteDataList; // the main way first
    std::vector<Ref<MapPlaceData>> PlaceDataList;

    void CreateMap(int64_t mapId, MstQuestDifficultyEnum difficulty, const QueryContext& context = {});
    Ref<MapPlaceData> Find(int64_t placeId) const; // none when it isn't there

private:
    std::vector<Ref<MapRouteData>> MakeRoutes(const Ref<MapPlaceData>& start, int64_t mapId,
        MstQuestDifficultyEnum difficulty, const QueryContext& context) const;
};

} // namespace StoryMap
} // namespace App
