#include "server/game/Maps.hpp"

#include "data/rules/map/CalcMapOpen.hpp"
#include "records/master/map.hpp"
#include "records/user/progress.hpp"
#include "records/user/user_data.hpp"

namespace Server
{

void OpenPlace(UserData& user, int64_t mapId, MstQuestDifficultyEnum difficulty, int64_t placeId)
{
    auto place = MakeRef<MapPlaceData>();
    place->MapId = mapId;
    place->Difficulty = difficulty;
    place->PlaceId = placeId;
    user.MapPlaces.push_back(place);
}

bool OpenMaps(const MasterdataAccessor& master, UserData& user, Time now)
{
    const auto maps = CalcMapOpen::CalcMapOpenExec(master, user, now);
    for (const auto& map : maps)
    {
        auto data = MakeRef<MapData>();
        data->MapId = map->Id;
        data->Difficulty = map->QuestDifficultyType;
        user.Maps.push_back(data);
        for (const MstMapPlaceRecord& place : master.Get<MstMapPlaceRecord>())
            if (place.MapId == map->Id && place.PlaceType == MstMapPlaceTypeEnum::Start)
                OpenPlace(user, map->Id, map->QuestDifficultyType, place.Id);
    }
    return !maps.empty();
}

} // namespace Server
