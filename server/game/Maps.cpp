#include "server/game/Maps.hpp"

#include "data/rules/map/CalcMapOpen.hpp"
#include "data/user/CompareRecords.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/map.hpp"
#include "records/user/progress.hpp"
#include "records/user/user_data.hpp"

namespace Server
{

namespace
{

template <class T>
void Put(List<Ref<T>> UserData::* list, const Ref<T>& record, UserData& user, UserData* update)
{
    PutRecord(user.*list, record);
    if (update)
        PutRecord(update->*list, record);
}

} // namespace

void OpenPlace(UserData& user, int64_t mapId, MstQuestDifficultyEnum difficulty, int64_t placeId, UserData* update)
{
    Put(&UserData::MapPlaces,
        MakeRef<MapPlaceData>(MapPlaceData{.MapId = mapId, .Difficulty = difficulty, .PlaceId = placeId}), user,
        update);
}

void EnterTown(UserData& user, int64_t worldLayerId, UserData* update)
{
    if (!GetWorldLayerData(&user, worldLayerId))
        Put(&UserData::WorldLayers, MakeRef<WorldLayerData>(WorldLayerData{.WorldLayerId = worldLayerId}), user,
            update);
}

void OpenMap(const MasterdataAccessor& master, UserData& user, const MstMapRecord& map, UserData* update)
{
    const MstQuestDifficultyEnum difficulty = map.QuestDifficultyType;
    EnterTown(user, map.WorldLayerId, update);
    if (!GetMapData(&user, map.Id, difficulty))
        Put(&UserData::Maps, MakeRef<MapData>(MapData{.MapId = map.Id, .Difficulty = difficulty}), user, update);
    for (const MstMapPlaceRecord& place : master.Get<MstMapPlaceRecord>())
        if (place.MapId == map.Id && place.DefaultTapableFlag && !GetMapPlaceData(&user, map.Id, place.Id, difficulty))
            OpenPlace(user, map.Id, difficulty, place.Id, update);
}

bool OpenMaps(const MasterdataAccessor& master, UserData& user, Time now, UserData* update)
{
    const auto maps = CalcMapOpen::CalcMapOpenExec(master, user, now);
    for (const auto& map : maps)
        OpenMap(master, user, *map, update);
    return !maps.empty();
}

} // namespace Server
