/*
 * Finds out what has newly opened on the world map and the story maps, and remembers in AppPrefs
 * what is still to be marked or shown. Each check compares the present state, from the master
 * tables, user data and server time, with the ids stored by earlier checks. CheckMapOpen asks the
 * server to open maps and then has MarkNewMap store their marks. The other methods read these
 * marks later, for the first new town, for key places that have become playable and for effects
 * that wait for their period.
 */
#include "hub/map/MapMarks.hpp"

#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/map/CalcMapOpen.hpp"
#include "data/rules/quest/CalcQuest.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

namespace
{

bool Holds(const List<int64_t>& ids, int64_t id) { return std::ranges::find(ids, id) != ids.end(); }

// The period belongs to the quest that the place has at Challenge difficulty. The result may be
// null, which callers take as no such place.
Ref<const MstPeriodRecord> GetHardcorePeriod(const MstMapPlaceRecord* place)
{
    return GetPlayablePeriodCondition(GetPlaceQuest(place, Master(), MstQuestDifficultyEnum::Challenge), Master());
}

} // namespace

// ---- the coast

List<int64_t> MapMarks::CheckWorldQuestNewMark()
{
    // One time serves both lists, so open and playable are judged for the same moment.
    const Time now = TimeUtil::ServerTime();
    const List<int64_t> open = CalcQuest::CheckOpenConditionForWorldQuest(Master(), User(), now);
    const List<int64_t> playable = CalcQuest::CheckPlayableConditionForWorldQuest(Master(), User(), now);
    // The "seen" lists keep what was ever noticed, the "new" lists what still has a mark. An id
    // leaves the new list but not the seen one, which keeps it from being marked twice.
    auto seenPlaces = AppPrefs::GetOpenedWorldMapPlace(), newPlaces = AppPrefs::GetNewOpenWorldMapPlace();
    auto seenQuests = AppPrefs::GetOpenedPlayableWorldQuest(), newQuests = AppPrefs::GetNewPlayableWorldQuest();

    // A quest that is no longer playable loses its mark. It stays among the seen ones, so it isn't
    // reported again should it become playable once more.
    std::erase_if(newQuests, [&playable](int64_t id) { return !Holds(playable, id); });
    for (const int64_t id : open)
    {
        const auto place = GetWorldMapPlace(Master().Get<MstQuestRecord>().Get(id), Master());
        // Several open quests may share a place; once the first has added it, the others are
        // passed over here.
        if (!place || Holds(seenPlaces, place->Id) || Holds(newPlaces, place->Id))
            continue;
        newPlaces.push_back(place->Id);
        seenPlaces.push_back(place->Id);
    }
    auto found = List<int64_t>::Empty();
    for (const int64_t id : playable)
    {
        // Playable alone isn't enough, the quest must be open too. Only what passes here is
        // returned, while newQuests may also hold marks of earlier calls.
        if (!Holds(open, id) || Holds(seenQuests, id) || Holds(newQuests, id))
            continue;
        found.push_back(id);
        newQuests.push_back(id);
        seenQuests.push_back(id);
    }
    // A place with an achieved quest needs no mark. This runs after the additions, so a place that
    // was added just now can go again at once, and it still counts as seen.
    std::erase_if(newPlaces,
        [](int64_t id)
        {
            const auto place = Master().Get<MstWorldMapPlaceRecord>().Get(id);
            return place
                && std::ranges::any_of(GetQuest(Master(), place->QuestSetId),
                    [](const auto& quest) { return Hub<QuestEntry>()->IsAchieveQuest(quest->Id); });
        });

    AppPrefs::SetNewPlayableWorldQuest(newQuests);
    if (!newPlaces.empty()) // else whatever was still to be shown stays so until the coast has shown it
        AppPrefs::SetNewOpenWorldMapPlace(newPlaces);
    AppPrefs::SetOpenedWorldMapPlace(seenPlaces);
    AppPrefs::SetOpenedPlayableWorldQuest(seenQuests);
    return found;
}

// ---- the maps of the story

Routine MapMarks::CheckMapOpen()
{
    // One request at a time: each answer is awaited before the user data is asked whether the map
    // is there.
    for (const auto& map : CalcMapOpen::CalcMapOpenExec(Master(), User(), TimeUtil::ServerTime()))
    {
        co_yield Hub<QuestEntry>()->SendMapOpen(map->Id, map->QuestDifficultyType);
        if (GetMapData(&User(), map->Id, map->QuestDifficultyType)) // else the scene would show what isn't there
            MarkNewMap(map);
    }
    const auto held = User().Maps; // each answer replaces records of the list
    // Taken after the first pass, so maps opened there are looked at too. The same request is sent
    // again for a map that lacks a place, but without marking the map as new.
    for (const auto& map : held)
        if (LacksPlace(*map))
            co_yield Hub<QuestEntry>()->SendMapOpen(map->MapId, map->Difficulty);
}

int64_t MapMarks::GetFirstNewTown()
{
    // Sorted, so that the lowest id wins among several new towns.
    auto ids = AppPrefs::GetNewOpenMapIdList();
    std::ranges::sort(ids);
    const auto isNew = [](int64_t id)
    {
        const auto town = Hub<StoryMaps>()->GetMapData(id, MstQuestDifficultyEnum::Origin);
        return town && !town->Clear; // else only its harder map is new, which may have the same id
    };
    const auto found = std::ranges::find_if(ids, isNew);
    return found == ids.end() ? 0 : *found;
}

void MapMarks::MarkNewMap(const MstMapRecord* map)
{
    const bool isHard = IsHarder(map->QuestDifficultyType);
    // A map of another difficulty gets no mark of its own, but its key places are still noted
    // below.
    if (isHard || map->QuestDifficultyType == MstQuestDifficultyEnum::Origin)
        AppPrefs::SetNewOpenMapIdList(map->Id);
    if (isHard)
    {
        AppPrefs::SetNewMarkHardMap(map->Id);
        // The place is null if the map has no hardcore place with a period. It is noted whether or
        // not the period has begun; that is tested when the effect is to be played.
        if (const auto place = GetFirstHardcorePlaceRecord(map->Id).first)
            AppPrefs::SetNewEffectMapPlaceList(place->Id);
    }
    // These places are noted as still closed. CheckOpenKeySinPlace takes them off again once they
    // can be played.
    for (const auto& place : GetMainConditionPlace(map, Master()))
        AppPrefs::SetNewOpenKeySinPlaceIdList(place->Id);
}

// Counts only places that should have come with the map. One that opens by other means may be
// missing without a new request: a map with places 1 and 2, of which only 1 opens with it, lacks
// nothing once 1 is there.
bool MapMarks::LacksPlace(const MapData& map) const
{
    return std::ranges::any_of(GetMapPlace(Master().Get<MstMapPlaceRecord>(), map.MapId),
        [&](const auto& place)
        {
            return !GetMapPlaceData(&User(), map.MapId, place->Id, map.Difficulty)
                && CalcMapOpen::OpensWithMap(*place, Master(), User(), TimeUtil::ServerTime());
        });
}

// Moves key places from closed to opened. One that isn't playable is noted as closed; one that was
// noted and is now playable is taken off and returned, but only for the current map. On other maps
// it stays noted until the player is there. A playable place that was never noted is passed over.
List<int64_t> MapMarks::CheckOpenKeySinPlace(int64_t currentMapId, MstQuestDifficultyEnum currentDifficulty)
{
    // Read once before the loop, so a place noted during this call doesn't count as closed before.
    const List<int64_t> closed = AppPrefs::GetNewOpenKeySinPlaceIdList();
    auto opened = List<int64_t>::Empty();
    for (const auto& held : User().Maps)
    {
        // Only Origin maps are looked at, so with another current difficulty nothing is returned,
        // though closed places are still noted.
        if (held->Difficulty != MstQuestDifficultyEnum::Origin)
            continue;
        const auto map = GetMapRecordByMapId(Master().Get<MstMapRecord>(), held->MapId, held->Difficulty);
        const bool isCurrent = held->MapId == currentMapId && held->Difficulty == currentDifficulty;
        for (const auto& place : GetMainConditionPlace(map, Master()))
        {
            const auto quest = GetPlaceQuest(place, Master(), held->Difficulty);
            if (!quest)
                continue;
            const bool isPlayable = Hub<StoryMaps>()->IsPlayable(quest->Id), wasClosed = Holds(closed, place->Id);
            if (!isPlayable && !wasClosed)
                AppPrefs::SetNewOpenKeySinPlaceIdList(place->Id);
            if (!isPlayable || !wasClosed || !isCurrent)
                continue;
            AppPrefs::DeleteNewOpenPlaceKeySinPlaceIdList(place->Id);
            opened.push_back(place->Id);
        }
    }
    return opened;
}

std::pair<Ref<const MstMapPlaceRecord>, Ref<const MstPeriodRecord>> MapMarks::GetFirstHardcorePlaceRecord(int64_t mapId)
{
    auto places = GetMapPlace(Master().Get<MstMapPlaceRecord>(), mapId);
    // The first place is the one with the lowest id, whatever the order of the table.
    std::ranges::stable_sort(places, {}, [](const auto& place) { return place->Id; });
    // A hardcore place without a period is skipped and the next one tried. Place and period are
    // thus both set or both null, and callers test just one of them.
    for (const auto& place : places)
        if (const auto period = place->HardcoreFlag == 1 ? GetHardcorePeriod(place) : nullptr)
            return {place, period};
    return {};
}

void MapMarks::ReserveHardcorePlaceEffect()
{
    for (const auto& map : User().Maps)
    {
        if (map->Difficulty != MstQuestDifficultyEnum::Challenge)
            continue;
        const auto [place, period] = GetFirstHardcorePlaceRecord(map->MapId);
        // Outside its period, before or after, the place is noted; within it there is nothing to
        // wait for.
        if (place && !AppTimeUtil::IsWithinPeriod(period->Start, period->End))
            AppPrefs::SetNewEffectMapPlaceList(place->Id);
    }
}

// Tells whether a noted place of this map is now within its period. The notes cover all maps, so
// the map is compared first, and they are left as they are: asking twice gives the same answer
// while the period lasts.
bool MapMarks::IsPlayReserveHardcorePlaceEffect(int64_t mapId)
{
    return std::ranges::any_of(AppPrefs::GetNewEffectMapPlaceList(),
        [mapId](int64_t id)
        {
            const auto place = Master().Get<MstMapPlaceRecord>().Get(id);
            const auto period =
                place && place->MapId == mapId && place->HardcoreFlag == 1 ? GetHardcorePeriod(place) : nullptr;
            return period && AppTimeUtil::IsWithinPeriod(period->Start, period->End);
        });
}

} // namespace App
