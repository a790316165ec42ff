/*
 * Answers questions about maps and the places on them: which map comes before, after or beside
 * another, which maps a clear opens, which places follow a place, and why a place can't be played
 * yet. Maps are tied to world layers and told apart by difficulty; places are tied to maps and
 * reach each other through route rows. What the player owns comes from the user data in the
 * QueryContext, while queries that take just a MasterdataAccessor or a table depend on master data
 * alone.
 */
#include "data/queries/map/MstMapRecordExtensions.hpp"

#include "core/time/AppTimeUtil.hpp"
#include "core/util/StringDefine.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/map/StoryMaps.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/user/chara.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace App
{

namespace
{

using enum MstQuestDifficultyEnum;

// Shared by GetPrevMapRecord and GetNextMapRecord. Goes through the layers on the wanted side of
// the current one and returns the first map that the player has data for. With layers 1, 2, 3 and
// 5 in order and the current one at 2, next tries 3 and then 5, and previous tries 1. The nearest
// comes first only as long as the sorted list runs by OrderNo.
Ref<const MstMapRecord> Neighbour(
    const MstMapRecord* map, MstQuestDifficultyEnum difficulty, const QueryContext& context, bool isNext)
{
    const auto current = GetWorldLayerId(map, context);
    if (!current)
        return nullptr;
    // Another is searched as Origin, for the map as well as for the player's data, so the result
    // is then an Origin map.
    if (difficulty == Another)
        difficulty = Origin;
    auto layers = GetSortedRecordList(context.Master.Get<MstWorldLayerRecord>());
    if (!isNext)
        std::reverse(layers.begin(), layers.end());
    for (const auto& layer : layers)
    {
        const bool isBeyond = isNext ? layer->OrderNo > current->OrderNo : layer->OrderNo < current->OrderNo;
        // Tutorial layers and those with an OrderNo of 0 or less are no neighbours. The comparison
        // is strict, so the current layer never finds itself.
        if (layer->TutorialFlag != 0 || layer->OrderNo <= 0 || !isBeyond)
            continue;
        const auto neighbour = GetMapRecord(layer, context, difficulty);
        // A map that the player has no data for is passed over and doesn't end the search, so gaps
        // are bridged.
        if (neighbour && GetMapData(context.User(), neighbour->Id, difficulty))
            return neighbour;
    }
    return nullptr;
}

// The reasons are tried in order: a suspended character comes before everything else, then the
// keyword that is needed, then the general message.
std::string KeyCharaCondition(const MstQuestRecord& quest, int64_t charaId, const QueryContext& context)
{
    const auto chara = GetCharaData(context.User(), charaId);
    if (chara && chara->CurCharaStatus == CharaData::CharaStatus::Suspend)
        return context.Message(MstMessageTypeEnum::MsgLostCharaDestiny,
            {GetDisplayName(context.Master.Get<MstCharaRecord>().Get(charaId), context)});

    const auto period = GetPlayablePeriodCondition(&quest, context);
    const auto need = FirstOfType(GetPlayableConditionRecords(&quest, context), MstQuestConditionTypeEnum::GetKeyword);
    // The keyword is named only while the playable period runs. Without a keyword condition,
    // without a period or outside of it, the general message below is used.
    if (need && period && context.IsWithinPeriod(period->Start, period->End))
    {
        const auto keyword = context.Master.Get<MstKeywordRecord>().Get(need->QuestConditionValue);
        return context.Message(MstMessageTypeEnum::KeyCharaDungeonConditionForAnother,
            {GetWord(GetFirstElementRecord(keyword, context), true, true, true)});
    }
    return context.Message(MstMessageTypeEnum::KeyCharaDungeonConditionForOrigin);
}

std::string SinCondition(const MstQuestRecord& quest, const QueryContext& context)
{
    // Where a quest has to be cleared first, the text names that quest; otherwise the general one
    // serves.
    const auto need = FirstOfType(GetPlayableConditionRecords(&quest, context), MstQuestConditionTypeEnum::ClearQuest);
    if (!need)
        return context.Message(MstMessageTypeEnum::SinDungeonCondition);
    return context.Message(MstMessageTypeEnum::SinDungeonConditionQuest,
        {FieldOf(context.Master.Get<MstQuestRecord>().Get(need->QuestConditionValue), &MstQuestRecord::DisplayName)});
}

std::string PeriodCondition(const MstMapPlaceRecord& place, const MstQuestRecord& quest, const QueryContext& context)
{
    const auto period = GetPlayablePeriodCondition(&quest, context);
    // The empty text isn't shown as such: GetMapPlaceCondition puts its own general message in its
    // place.
    if (place.HardcoreFlag != 0 || place.DefaultTapableFlag != 0 || !period)
        return "";
    // An infinite start is no date to print, so it gets the message that names none.
    if (DateTimeDef::IsInfinity(period->Start))
        return context.Message(MstMessageTypeEnum::CommingSoon);
    return context.Message(MstMessageTypeEnum::CommingSoonPeriod, {AppTimeUtil::GetYmdHmString(period->Start)});
}

} // namespace

Ref<const MstMapRecord> GetMapRecordByMapId(
    const MasterTable<MstMapRecord>& table, int64_t mapId, MstQuestDifficultyEnum difficulty)
{
    return table.Find([&](const auto& map) { return map.Id == mapId && map.QuestDifficultyType == difficulty; });
}

int64_t GetMapId(const MasterTable<MstMapRecord>& table, int64_t worldLayerId, MstQuestDifficultyEnum difficulty)
{
    return FieldOf(GetRecord(table, worldLayerId, difficulty), &MstMapRecord::Id);
}

Ref<const MstWorldLayerRecord> GetWorldLayerRecord(const MasterdataAccessor& master, int64_t mapId)
{
    return GetWorldLayerId(master.Get<MstMapRecord>().Get(mapId), master);
}

// Another keeps the place name beside the difficulty, while Challenge and Extreme show only the
// layer name and the difficulty. A null map, a missing layer or an unlisted difficulty gives an
// empty text.
std::string GetLayerPlaceName(const MstMapRecord* map, const QueryContext& context)
{
    const auto layer = map ? GetWorldLayerRecord(context.Master, map->Id) : nullptr;
    if (!layer)
        return "";
    switch (map->QuestDifficultyType)
    {
    case Origin: return GetLayerPlaceName(layer);
    case Another:
        return StringDefine::JoinNames(
            {layer->LayerName, layer->PlaceName, context.Message(MstMessageTypeEnum::DifficultyAnother)});
    case Challenge:
        return StringDefine::JoinNames({layer->LayerName, context.Message(MstMessageTypeEnum::DifficultyChallenge)});
    case Extreme:
        return StringDefine::JoinNames({layer->LayerName, context.Message(MstMessageTypeEnum::DifficultyExtreme)});
    default: return "";
    }
}

Ref<const MstMapRecord> GetTutorialMap(const MasterdataAccessor& master)
{
    return master.Get<MstMapRecord>().Find([&](const auto& map)
        { return FieldOf(GetWorldLayerId(&map, master), &MstWorldLayerRecord::TutorialFlag) == 1; });
}

// The tutorial map comes first until it is cleared, and having no data for it counts as not
// cleared. After that it is the first map outside the tutorial, in layer order, whose Origin
// difficulty the player has data for, or null if there is none.
Ref<const MstMapRecord> GetPlayableFirstMap(const QueryContext& context)
{
    const auto tutorial = GetTutorialMap(context);
    if (tutorial)
        if (const auto own = GetMapData(context.User(), tutorial->Id, Origin); !own || !own->Clear)
            return tutorial;
    for (const auto& layer : GetSortedRecordList(context.Master.Get<MstWorldLayerRecord>()))
    {
        const auto map = layer->TutorialFlag == 0 ? GetMapRecord(layer, context, Origin) : nullptr;
        if (map && GetMapData(context.User(), map->Id, Origin))
            return map;
    }
    return nullptr;
}

bool IsHarder(MstQuestDifficultyEnum difficulty) { return difficulty == Challenge || difficulty == Extreme; }

// Origin pairs with Challenge and Another with Extreme, both ways, so Challenge leads back to
// Origin instead of on to something harder. A difficulty outside these pairs gives null.
Ref<const MstMapRecord> GetSameLayerNextDifficultyMap(const MstMapRecord* map, const MasterdataAccessor& master)
{
    const auto paired = [](MstQuestDifficultyEnum difficulty)
    {
        switch (difficulty)
        {
        case Origin: return Challenge;
        case Another: return Extreme;
        case Challenge: return Origin;
        case Extreme: return Another;
        default: return Invalid;
        }
    };
    if (!map || paired(map->QuestDifficultyType) == Invalid)
        return nullptr;
    return GetRecord(master.Get<MstMapRecord>(), map->WorldLayerId, paired(map->QuestDifficultyType));
}

Ref<const MstMapRecord> GetPrevMapRecord(
    const MstMapRecord* map, MstQuestDifficultyEnum difficulty, const QueryContext& context)
{
    return Neighbour(map, difficulty, context, false);
}

Ref<const MstMapRecord> GetNextMapRecord(
    const MstMapRecord* map, MstQuestDifficultyEnum difficulty, const QueryContext& context)
{
    return Neighbour(map, difficulty, context, true);
}

List<Ref<const MstMapRecord>> AutoOpenMapList(
    const MasterdataAccessor& master, int64_t clearedMapId, MstQuestDifficultyEnum clearedDiffType, Time localTime)
{
    auto maps = List<Ref<const MstMapRecord>>::Empty();
    // Only conditions that ask for no bookmarks open by themselves. Both ends of the time span
    // count as open, and localTime has to be on the same clock as OpenTime and CloseTime.
    for (const auto& condition : master.Get<MstMapOpenConditionRecord>())
        if (condition.ClearedMapId == clearedMapId && condition.ClearedDifficultyType == clearedDiffType
            && condition.OpenBookmarkCnt < 1 && condition.OpenTime <= localTime && localTime <= condition.CloseTime)
            for (auto& map : FindAllBy(master.Get<MstMapRecord>(), &MstMapRecord::MapOpenCondition, condition.Id))
                maps.push_back(std::move(map));
    return maps;
}

List<Ref<const MstMapPlaceRecord>> GetMapPlace(const MasterTable<MstMapPlaceRecord>& table, int64_t mapId)
{
    return FindAllBy(table, &MstMapPlaceRecord::MapId, mapId);
}

Ref<const MstMapPlaceRecord> GetMapStartPlace(const MasterTable<MstMapPlaceRecord>& table, int64_t mapId)
{
    return table.Find(
        [&](const auto& place) { return place.MapId == mapId && place.PlaceType == MstMapPlaceTypeEnum::Start; });
}

Ref<const MstMapPlaceRecord> GetMapGoalPlace(const MasterTable<MstMapPlaceRecord>& table, int64_t mapId)
{
    return table.Find(
        [&](const auto& place) { return place.MapId == mapId && place.PlaceType == MstMapPlaceTypeEnum::Goal; });
}

// Finds the place that the ways with this RouteId set out from, the reverse of the step that
// GetNextPlace takes.
Ref<const MstMapPlaceRecord> GetMapPlaceByRouteId(const MasterTable<MstMapPlaceRecord>& table, int64_t routeId)
{
    return FindBy(table, &MstMapPlaceRecord::RouteId, routeId);
}

// Middle places don't count, which is why GetNextFloorPlaceRecord walks through them. Null is no
// floor place either.
bool IsFloorPlace(const MstMapPlaceRecord* place)
{
    using enum MstMapPlaceTypeEnum;
    return place && (place->PlaceType == Start || place->PlaceType == Goal || place->PlaceType == Base);
}

Vector2 GetPlacePosition(const MstMapPlaceRecord& place) { return {place.PosX, place.PosY}; }

Ref<const MstWorldLayerRecord> GetWorldLayerRecord(const MstMapPlaceRecord* place, const MasterdataAccessor& master)
{
    return place ? GetWorldLayerRecord(master, place->MapId) : nullptr;
}

List<Ref<const MstQuestRecord>> GetPlaceAllQuests(const MstMapPlaceRecord* place, const MasterdataAccessor& master)
{
    return place ? GetQuest(master, place->QuestSetId) : List<Ref<const MstQuestRecord>>::Empty();
}

Ref<const MstQuestRecord> GetPlaceQuest(
    const MstMapPlaceRecord* place, const MasterdataAccessor& master, MstQuestDifficultyEnum difficulty)
{
    for (const auto& quest : GetPlaceAllQuests(place, master))
        if (quest->QuestDifficultyType == difficulty)
            return quest;
    return nullptr;
}

// The first key character quest among all difficulties decides. The value of its CharaLevel
// condition is handed out as the character's id, and KeyCharaCondition uses it as such.
std::pair<bool, int64_t> IsKeyCharaDungeonPlace(const MstMapPlaceRecord* place, const MasterdataAccessor& master)
{
    for (const auto& quest : GetPlaceAllQuests(place, master))
    {
        if (quest->QuestType != MstQuestTypeEnum::KeyChara)
            continue;
        const auto need =
            FirstOfType(GetPlayableConditionRecords(quest, master), MstQuestConditionTypeEnum::CharaLevel);
        return {true, FieldOf(need, &MstQuestConditionRecord::QuestConditionValue)};
    }
    return {false, 0};
}

bool IsSinDungeonPlace(const MstMapPlaceRecord* place, const MasterdataAccessor& master)
{
    const auto quests = GetPlaceAllQuests(place, master);
    return std::any_of(
        quests.begin(), quests.end(), [](const auto& quest) { return quest->QuestType == MstQuestTypeEnum::Sin; });
}

List<Ref<const MstMapPlaceRecord>> GetMainConditionPlace(const MstMapRecord* map, const MasterdataAccessor& master)
{
    return master.Get<MstMapPlaceRecord>().FindAll(
        [&](const auto& place)
        {
            // The cheap tests stand first, so quests are looked up only for places of this map. A
            // null map matches nothing.
            return map && place.MapId == map->Id
                && (IsKeyCharaDungeonPlace(&place, master).first || IsSinDungeonPlace(&place, master));
        });
}

List<Ref<const MstMapPlaceRecord>> GetNextPlace(const MstMapPlaceRecord* place, const MasterdataAccessor& master)
{
    auto places = List<Ref<const MstMapPlaceRecord>>::Empty();
    if (place)
        for (const auto& route : master.Get<MstMapRouteRecord>().Each(place->RouteId))
            if (auto next = master.Get<MstMapPlaceRecord>().Get(route.ToPlaceId))
                places.push_back(std::move(next));
    return places;
}

// The way that leads into this place, not out of it; if there are several, the first one found.
Ref<const MstMapRouteRecord> GetMapRoute(const MstMapPlaceRecord* place, const MasterdataAccessor& master)
{
    return place ? FindBy(master.Get<MstMapRouteRecord>(), &MstMapRouteRecord::ToPlaceId, place->Id) : nullptr;
}

// Follows each way out of the place through the middle places up to the next floor place, and
// keeps those passed as stops. From a start by middle places A and B to a base, the entry is the
// base with the stops A, B.
std::vector<FloorPlaceAhead> GetNextFloorPlaceRecord(const MstMapPlaceRecord* place, const MasterdataAccessor& master)
{
    std::vector<FloorPlaceAhead> ahead;
    for (Ref<const MstMapPlaceRecord> next : GetNextPlace(place, master))
    {
        auto stops = List<Ref<const MstMapPlaceRecord>>::Empty();
        while (next && next->PlaceType == MstMapPlaceTypeEnum::Middle
            && std::find(stops.begin(), stops.end(), next) == stops.end()) // the ways may lead in a circle
        {
            stops.push_back(next);
            const auto further = GetNextPlace(next, master);
            // Past the first step only the first way is followed, so a fork at a middle place
            // yields one floor place at most. A dead end leaves next null.
            next = further.empty() ? nullptr : further[0];
        }
        const bool isKnown =
            std::any_of(ahead.begin(), ahead.end(), [&](const auto& entry) { return entry.Place == next; });
        // After a circle next is still a middle place and after a dead end it is null, so both are
        // dropped here. When two ways reach the same floor place, the first keeps its stops and
        // the second is dropped.
        if (IsFloorPlace(next) && !isKnown)
            ahead.push_back({next, std::move(stops)});
    }
    return ahead;
}

std::string GetMapPlaceCondition(
    const MstMapPlaceRecord* place, MstQuestDifficultyEnum difficulty, const QueryContext& context)
{
    const auto quest = GetPlaceQuest(place, context, difficulty);
    // Without a quest of this difficulty there is nothing to explain, so the text stays empty and
    // the general message below isn't used.
    if (!quest)
        return "";
    std::string text;
    // The kind of place is judged by its quests of all difficulties, while the text is built from
    // the quest of the one asked for. A place with both a key character and a sin quest is treated
    // as the former.
    if (const auto [isKeyChara, charaId] = IsKeyCharaDungeonPlace(place, context); isKeyChara)
        text = KeyCharaCondition(*quest, charaId, context);
    else if (IsSinDungeonPlace(place, context))
        text = SinCondition(*quest, context);
    else
        text = PeriodCondition(*place, *quest, context);
    return text.empty() ? context.Message(MstMessageTypeEnum::NotPlayableEventInfoShort) : text;
}

} // namespace App
