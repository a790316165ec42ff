/*
 * Works out how far the player has come by joining the maps, places and destinies in the user data
 * with the master rows that describe them. The class keeps no results of its own, so an answer
 * reflects User() and Master() at the moment of the call. The layer queries build on one another,
 * from the ids of the reached layers to their records in story order and then to the latest of
 * them. The static methods leave the user data alone and take what they need to know of the player
 * through their arguments.
 */
#include "hub/map/StoryMaps.hpp"

#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/dungeon/MstDungeonRecordExtensions.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "data/rules/map/StoryMaps.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/session/TemporaryData.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"

#include <algorithm>

namespace App
{

namespace
{

// A map has a row for each difficulty, and whoever holds one of them has reached the layers of all.
template <class F>
void ForEachHeldMapRow(const UserData& user, F&& use)
{
    // Rows can come more than once: a map held in two difficulties has its whole set of rows
    // visited twice. Whoever collects from here has to drop the duplicates.
    for (const auto& map : user.Maps)
        for (const auto& row : Master().Get<MstMapRecord>().GetSet(map->MapId))
            use(row);
}

bool IsOnMainRoute(const MstMapPlaceRecord* place) { return place->MainRouteFlag == 1 && IsFloorPlace(place); }

bool IsThereOnlyForNow(const MstMapPlaceRecord* place, MstQuestDifficultyEnum difficulty)
{
    // Hardcore places are left out here even when their quest has a period, and so are places that
    // can't be tapped by default.
    if (!place->DefaultTapableFlag || place->HardcoreFlag == 1)
        return false;
    const auto quest = GetPlaceQuest(place, Master(), difficulty);
    // Only a main quest with a period condition counts. A place without a quest, or with a quest
    // that has no such condition, ends up with a null period and so isn't limited in time.
    const auto period =
        quest && quest->QuestType == MstQuestTypeEnum::Main ? GetPlayablePeriodCondition(quest, Master()) : nullptr;
    return period && AppTimeUtil::IsWithinPeriod(period->Start, period->End);
}

} // namespace

Ref<MapData> StoryMaps::GetMapData(int64_t mapId, MstQuestDifficultyEnum difficulty) const
{
    // The qualifier is needed, as the bare name would find this class's own method, which takes no
    // user data.
    return Shared::GetMapData(&User(), mapId, difficulty);
}

bool StoryMaps::IsClearMap(int64_t mapId, MstQuestDifficultyEnum difficulty) const
{
    return FieldOf(GetMapData(mapId, difficulty), &MapData::Clear);
}

bool StoryMaps::IsClearMapByQuestId(int64_t questId) const
{
    const auto quest = Master().Get<MstQuestRecord>().Get(questId);
    return quest
        && IsClearMap(
            FieldOf(GetMapMasterRecord(quest, Master()).first, &MstMapRecord::Id), quest->QuestDifficultyType);
}

bool StoryMaps::IsOpenPlace(MstQuestDifficultyEnum difficulty, int64_t mapPlaceId) const
{
    return std::ranges::any_of(User().MapPlaces,
        [&](const auto& place) { return place->Difficulty == difficulty && place->PlaceId == mapPlaceId; });
}

List<Ref<MapData>> StoryMaps::GetLayerMaps(int64_t layerId) const
{
    auto maps = List<Ref<MapData>>::Empty();
    // Goes by the master rows, one for each map and difficulty, so a map of the layer that is held
    // in two difficulties gives two entries. Rows that the player doesn't hold are passed over.
    for (const MstMapRecord& row : Master().Get<MstMapRecord>())
        if (row.WorldLayerId == layerId)
            if (auto map = GetMapData(row.Id, row.QuestDifficultyType))
                maps.push_back(std::move(map));
    return maps;
}

List<Ref<MapData>> StoryMaps::GetClearMaps(int64_t layerId) const
{
    auto maps = List<Ref<MapData>>::Empty();
    std::ranges::copy_if(layerId ? GetLayerMaps(layerId) : User().Maps, std::back_inserter(maps),
        [](const auto& map) { return map->Clear; });
    return maps;
}

// ---- layers

bool StoryMaps::IsAchievedWorldLayer(int64_t worldLayerId) const
{
    // A layer counts as achieved once its destiny has a chosen route; a destiny that is held but
    // still has the route Invalid doesn't count.
    const auto destiny = GetDestinyData(&User(), GetDestinyId(Master().Get<MstWorldLayerRecord>(), worldLayerId));
    return destiny && destiny->SelectRouteType != MstDestinyRouteTypeFlags::Invalid;
}

List<int64_t> StoryMaps::GetReachedWorldLayer(bool ignoreTutorial) const
{
    auto ids = List<int64_t>::Empty();
    ForEachHeldMapRow(User(),
        [&](const auto& row)
        {
            if (!ignoreTutorial || !IsTutorial(Master().Get<MstWorldLayerRecord>(), row->WorldLayerId))
                ids.push_back(row->WorldLayerId);
        });
    // unique drops only equal neighbours, so the ids must be sorted first: 3, 1, 3 becomes 1, 3, 3
    // and then 1, 3.
    std::ranges::sort(ids);
    ids.erase(std::ranges::unique(ids).begin(), ids.end());
    return ids;
}

List<Ref<const MstWorldLayerRecord>> StoryMaps::GetReachedWorldLayerRecord() const
{
    auto layers = List<Ref<const MstWorldLayerRecord>>::Empty();
    for (const int64_t id : GetReachedWorldLayer(false))
        if (auto layer = Master().Get<MstWorldLayerRecord>().Get(id))
            layers.push_back(std::move(layer));
    // The sort is stable, so layers with the same OrderNo stay in the order of their ids. Ids
    // without a master row have already dropped out.
    std::ranges::stable_sort(layers, {}, [](const auto& layer) { return layer->OrderNo; });
    return layers;
}

Ref<const MstWorldLayerRecord> StoryMaps::GetReachedLatestMainWorldLayerRecord(bool ignoreTutorial) const
{
    Ref<const MstWorldLayerRecord> latest;
    // Each match replaces the one before, so the result is right only because the records come in
    // rising OrderNo. It stays null when no layer qualifies.
    for (const auto& layer : GetReachedWorldLayerRecord())
        if (IsMainStory(layer) && !(ignoreTutorial && IsTutorial(layer)))
            latest = layer;
    return latest;
}

// ---- on the way

Ref<const MstMapRecord> StoryMaps::GetLatestMainMap(MstQuestDifficultyEnum difficulty) const
{
    const auto layers = Master().Get<MstWorldLayerRecord>();
    Ref<const MstMapRecord> latest;
    ForEachHeldMapRow(User(),
        [&](const auto& row)
        {
            // Newest means the highest layer id here, not the highest OrderNo. A layer without a
            // next one is skipped: with 2, 3 and 4 held and nothing after 4, the map comes from 3.
            // Among rows of the same layer the first one visited stays.
            if (row->QuestDifficultyType == difficulty && (!latest || latest->WorldLayerId < row->WorldLayerId)
                && GetNextWorldLayerRecord(layers.Get(row->WorldLayerId), layers))
                latest = row;
        });
    return latest;
}

int32_t StoryMaps::GetGoalStep(int64_t worldLayerId) const
{
    const auto map = GetLatestMainMap(MstQuestDifficultyEnum::Origin);
    if (!map || map->WorldLayerId != worldLayerId)
        return 0;
    const auto held = std::ranges::find(User().Maps, map->Id, [](const auto& one) { return one->MapId; });
    if (held == User().Maps.end() || (*held)->Clear)
        return 0;
    // Counts one step to begin with and one more for each floor on the main route that the player
    // doesn't hold yet. With five such floors, three of them held, that is 1 + 2 = 3, so a map in
    // progress never gives 0, which is kept for not being on the way.
    int32_t steps = 1;
    for (const auto& place : GetMapPlace(Master().Get<MstMapPlaceRecord>(), map->Id))
        steps += IsOnMainRoute(place) && !GetMapPlaceData(&User(), map->Id, place->Id, map->QuestDifficultyType);
    return steps;
}

int64_t StoryMaps::GetNextPlaceId(int64_t clearDungeonId, int64_t exitDestNo)
{
    // Goes from the dungeon to its quest, from there to the place on the map and its route id, and
    // then looks among the ways of that route for the one with the exit's number. The first match
    // wins.
    const auto quest = GetQuestRecord(Master().Get<MstDungeonRecord>().Get(clearDungeonId), Master());
    const int64_t routeId = FieldOf(GetMapMasterRecord(quest, Master()).second, &MstMapPlaceRecord::RouteId);
    for (const MstMapRouteRecord& way : Master().Get<MstMapRouteRecord>().Each(routeId))
        if (way.DestNo == exitDestNo)
            return way.ToPlaceId;
    return 0;
}

void StoryMaps::SaveOpenPlaceId(int64_t openPlaceId)
{
    Hub<TemporaryData>()->ClientTemporaryData.NewOpenPlaceId = openPlaceId;
}

List<Ref<const MstMapRecord>> StoryMaps::GetNewOpenMap(const List<Ref<MapData>>& beforeMapData,
    const List<Ref<MapData>>& afterMapData, int64_t playPlaceId, MstQuestDifficultyEnum playDiffType)
{
    const auto place = Master().Get<MstMapPlaceRecord>().Get(playPlaceId);
    // Reads place without a check, so it may run only after the test for null below. A map that
    // isn't in the list counts as not cleared.
    const auto isCleared = [&](const List<Ref<MapData>>& maps)
    {
        const MapData* map = FindFirst(
            maps, [&](const MapData& one) { return one.MapId == place->MapId && one.Difficulty == playDiffType; });
        return map && map->Clear;
    };
    // Only the step from not cleared to cleared gets past this. Playing a quest again on a map
    // that was cleared before gives an absent list, and so does an unknown place.
    if (!place || isCleared(beforeMapData) || !isCleared(afterMapData))
        return {};
    auto maps = AutoOpenMapList(Master(), place->MapId, playDiffType, TimeUtil::ServerTime());
    // Keeps the Origin rows alone, whatever difficulty was played, so the other difficulties of a
    // map aren't reported as new maps.
    std::erase_if(maps, [](const auto& map) { return map->QuestDifficultyType != MstQuestDifficultyEnum::Origin; });
    return maps;
}

// ---- quests

std::pair<CalcQuest::QuestPlayableCheckResultEnum, List<Ref<const MstQuestConditionRecord>>> StoryMaps::
    CheckQuestPlayable(int64_t questId) const
{
    return CalcQuest::QuestPlayableCheck(Master(), questId, User(), TimeUtil::ServerTime());
}

List<Ref<const MstMapRecord>> StoryMaps::GetLimitedTimeDungeonMap() const
{
    auto maps = List<Ref<const MstMapRecord>>::Empty();
    for (const auto& held : User().Maps)
    {
        auto map = GetRecord(Master().Get<MstMapRecord>(), held);
        const auto layer = map ? Master().Get<MstWorldLayerRecord>().Get(map->WorldLayerId) : nullptr;
        // A layer is found only through a map, so this test also covers a missing map before
        // map->Id is read. The places are judged by the difficulty of the held record, and one
        // that fits is enough.
        if (layer && !IsTutorial(layer)
            && std::ranges::any_of(GetMapPlace(Master().Get<MstMapPlaceRecord>(), map->Id),
                [&held](const auto& place) { return IsThereOnlyForNow(place, held->Difficulty); }))
            maps.push_back(std::move(map));
    }
    return maps;
}

} // namespace App
