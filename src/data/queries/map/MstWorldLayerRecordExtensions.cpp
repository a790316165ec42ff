/*
 * Looks up world layers and the records that hang on them, starting from an order number, a layer
 * id or a layer row. Searches along the story go through Outermost, which scans the whole table,
 * so rows need not be stored in order. The queries on a layer follow its id or one of its foreign
 * ids into other master tables: destiny and key characters, maps, keywords, dramas, guests and
 * weapon bonuses. Endings are chosen by character and route, with a row for everybody else as
 * fallback. Nothing is cached, so each call searches again.
 */
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"

#include "core/util/StringDefine.hpp"
#include "data/queries/drama/MstDramaChapterRecordExtensions.hpp"
#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/drama/CalcDramaUnlock.hpp"
#include "data/rules/map/DestinyEndings.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "data/rules/map/StoryMaps.hpp"
#include "records/Lookups.hpp"
#include "records/master/destiny.hpp"
#include "records/master/drama.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace App
{

namespace
{

// The layer with the least order number, or the greatest, among those that pass.
template <class F>
Ref<const MstWorldLayerRecord> Outermost(const MasterTable<MstWorldLayerRecord>& table, bool isGreatest, F&& isWanted)
{
    // The comparison is strict, so of several rows with the same order number the first in the
    // table stays. With numbers 3, 5, 5 and isGreatest the first 5 is returned. The order is
    // tested before isWanted, so a costly condition runs only for rows that would replace the
    // current best.
    const MstWorldLayerRecord* found = nullptr;
    for (const auto& layer : table)
        if ((!found || (isGreatest ? layer.OrderNo > found->OrderNo : layer.OrderNo < found->OrderNo))
            && isWanted(layer))
            found = &layer;
    // The scan keeps a bare pointer into the table, and Of turns it into a Ref once the winner is
    // known.
    return found ? table.Of(*found) : nullptr;
}

// Entries are dereferenced unchecked, so the list must hold no null. An empty list gives false.
bool IsAmong(const List<Ref<const MstDestinyCharaRecord>>& charas, int64_t charaId)
{
    return std::any_of(charas.begin(), charas.end(), [&](const auto& chara) { return chara->CharaId == charaId; });
}

} // namespace

// The row with id 0 is left out before sorting; the other lookups by order number do not filter on
// the id.
List<Ref<const MstWorldLayerRecord>> GetSortedRecordList(const MasterTable<MstWorldLayerRecord>& table)
{
    return Sorted(table.FindAll([](const auto& layer) { return layer.Id != 0; }), &MstWorldLayerRecord::OrderNo);
}

Ref<const MstWorldLayerRecord> GetRecordByOrderNo(const MasterTable<MstWorldLayerRecord>& table, int32_t orderNo)
{
    return FindBy(table, &MstWorldLayerRecord::OrderNo, orderNo);
}

// The given number need not belong to a layer. With layers at 10, 20 and 30, both 20 and 25 lead
// to 30, and 30 leads to null.
Ref<const MstWorldLayerRecord> GetNextWorldLayerRecord(const MasterTable<MstWorldLayerRecord>& table, int32_t orderNo)
{
    return Outermost(table, false, [&](const auto& layer) { return layer.OrderNo > orderNo; });
}

// Layers numbered 0 or below are never a predecessor. With layers at 0, 10 and 20, asking from 20
// gives 10, and asking from 10 gives null.
Ref<const MstWorldLayerRecord> GetPrevWorldLayerRecord(const MasterTable<MstWorldLayerRecord>& table, int32_t orderNo)
{
    return Outermost(table, true, [&](const auto& layer) { return 0 < layer.OrderNo && layer.OrderNo < orderNo; });
}

// The bound is exclusive, so this is the layer with the smallest order number above 0.
Ref<const MstWorldLayerRecord> GetDefaultWorldLayerRecord(const MasterTable<MstWorldLayerRecord>& table)
{
    return GetNextWorldLayerRecord(table, 0);
}

Ref<const MstWorldLayerRecord> GetLatestMainWorldLayerRecord(const MasterTable<MstWorldLayerRecord>& table)
{
    return Outermost(
        table, true, [](const auto& layer) { return layer.LayerType == MstWorldLayerTypeEnum::MainStory; });
}

// A later layer that is still closed does not hide an earlier open one: closed layers fail the
// condition and never become the best found.
Ref<const MstWorldLayerRecord> GetLatestOpenMainWorldLayerRecord(const QueryContext& context)
{
    return Outermost(context.Master.Get<MstWorldLayerRecord>(), true,
        [&](const auto& layer)
        {
            // Tested first, which spares other layers the map and condition lookups below.
            if (layer.LayerType != MstWorldLayerTypeEnum::MainStory)
                return false;
            const auto map = GetMapRecord(&layer, context.Master, MstQuestDifficultyEnum::Origin);
            const auto condition = GetMapOpenCondition(map, context.Master);
            // A map without an open condition counts as closed, so its layer is passed over.
            return condition && context.IsWithinPeriod(condition->OpenTime, condition->CloseTime);
        });
}

// Shared::GetDestinyId gives the destiny record here, not an id, unlike the GetDestinyId below.
Ref<const MstDestinyRecord> GetDestinyRecord(const MasterdataAccessor& master, int64_t worldLayerId)
{
    return Shared::GetDestinyId(master.Get<MstWorldLayerRecord>().Get(worldLayerId), master);
}

int64_t GetDestinyId(const MasterTable<MstWorldLayerRecord>& table, int64_t worldLayerId)
{
    return FieldOf(table.Get(worldLayerId), &MstWorldLayerRecord::DestinyId);
}

Ref<const MstWorldLayerRecord> GetDestinyIdToWorldLayer(
    const MasterTable<MstWorldLayerRecord>& table, int64_t destinyId)
{
    return FindBy(table, &MstWorldLayerRecord::DestinyId, destinyId);
}

// A layer whose destiny id leads to no record is skipped, so the values are never null. Assigning
// through the key means that of two layers with one order number the later in the table replaces
// the earlier.
std::map<int32_t, Ref<const MstDestinyRecord>> GetDestinyRecords(const MasterdataAccessor& master)
{
    std::map<int32_t, Ref<const MstDestinyRecord>> destinies;
    for (const auto& layer : master.Get<MstWorldLayerRecord>())
        if (layer.Id > 0 && layer.DestinyId > 0)
            if (auto destiny = Shared::GetDestinyId(&layer, master))
                destinies[layer.OrderNo] = std::move(destiny);
    return destinies;
}

// A layer without a destiny gives an empty list, which lets IsWorldLayerKeyCharacter search the
// result without a check.
List<Ref<const MstDestinyCharaRecord>> GetKeyCharacterList(const MasterdataAccessor& master, int64_t worldLayerId)
{
    const auto destiny = GetDestinyRecord(master, worldLayerId);
    return destiny ? GetKeyCharaRecord(destiny, master) : List<Ref<const MstDestinyCharaRecord>>::Empty();
}

bool IsWorldLayerKeyCharacter(const MasterdataAccessor& master, int64_t worldLayerId, int64_t charaId)
{
    return IsAmong(GetKeyCharacterList(master, worldLayerId), charaId);
}

// Collects the destinies of all layers on each call and stops at the first that has the character.
bool IsKeyCharacter(const MasterdataAccessor& master, int64_t charaId)
{
    const auto destinies = GetDestinyRecords(master);
    return std::any_of(destinies.begin(), destinies.end(),
        [&](const auto& entry) { return IsAmong(GetKeyCharaRecord(entry.second, master), charaId); });
}

bool IsKeyCharacter(const MstWorldLayerRecord* layer, const MasterdataAccessor& master, int64_t charaId)
{
    return IsAmong(GetKeyCharaRecord(Shared::GetDestinyId(layer, master), master), charaId);
}

std::string GetLayerPlaceName(const MstWorldLayerRecord* layer)
{
    return layer ? StringDefine::JoinNames({layer->LayerName, layer->PlaceName}) : "";
}

Ref<const MstMapRecord> GetMapRecord(
    const MstWorldLayerRecord* layer, const MasterdataAccessor& master, MstQuestDifficultyEnum difficulty)
{
    return layer ? GetRecord(master.Get<MstMapRecord>(), layer->Id, difficulty) : nullptr;
}

// Matches on the layer alone, so the maps of every difficulty come back together.
List<Ref<const MstMapRecord>> GetMapRecords(const MstWorldLayerRecord* layer, const MasterdataAccessor& master)
{
    return layer ? FindAllBy(master.Get<MstMapRecord>(), &MstMapRecord::WorldLayerId, layer->Id)
                 : List<Ref<const MstMapRecord>>::Empty();
}

List<Ref<const MstWeaponPlaceBonusRecord>> GetWeaponPlaceBonusRecords(
    const MstWorldLayerRecord* layer, const MasterdataAccessor& master)
{
    return GetPlaceBonusRecords(master, FieldOf(layer, &MstWorldLayerRecord::WeaponPlaceBonusSetId));
}

bool IsExistWeaponPlaceBonusId(const MstWorldLayerRecord* layer, const MasterdataAccessor& master, int64_t bonusId)
{
    return IsExistPlaceBonusId(master.Get<MstWeaponPlaceBonusSetRecord>(),
        FieldOf(layer, &MstWorldLayerRecord::WeaponPlaceBonusSetId), bonusId);
}

// Ids are taken as they stand in the set: duplicates stay, and an id is not checked against the
// keyword table.
List<int64_t> GetKeywordIds(const MstWorldLayerRecord* layer, const MasterdataAccessor& master)
{
    List<int64_t> ids = List<int64_t>::Empty();
    if (layer)
        for (const auto& row : master.Get<MstKeywordSetRecord>().Each(layer->KeywordSetId))
            ids.push_back(row.KeywordId);
    return ids;
}

List<int64_t> GetKeywordIds(const MstWorldLayerRecord* layer, const MasterdataAccessor& master, MstKeywordTypeEnum type)
{
    List<int64_t> ids = List<int64_t>::Empty();
    // An id without a keyword row has no type to compare and is dropped here, though the overload
    // without a type returns it.
    for (const int64_t id : GetKeywordIds(layer, master))
        if (const auto keyword = master.Get<MstKeywordRecord>().Get(id); keyword && keyword->KeywordType == type)
            ids.push_back(id);
    return ids;
}

// Goes backwards in two steps, from the keyword to a set that holds it, then to a layer that uses
// that set. Only the one set found is tried, so a keyword shared by several sets leads to a single
// layer at most.
Ref<const MstWorldLayerRecord> GetRecordByKeywordId(const MasterdataAccessor& master, int64_t keywordId)
{
    const auto set = GetRecord(master.Get<MstKeywordSetRecord>(), keywordId);
    return set ? FindBy(master.Get<MstWorldLayerRecord>(), &MstWorldLayerRecord::KeywordSetId, set->Id) : nullptr;
}

List<Ref<const MstDramaSceneRecord>> GetVarnelDramas(const MstWorldLayerRecord* layer, const MasterdataAccessor& master)
{
    if (!layer)
        return List<Ref<const MstDramaSceneRecord>>::Empty();
    // Scenes have no direct link to the layer here; the chapter found by the layer's id connects
    // them.
    const int64_t chapterId = GetChapterId(master.Get<MstDramaChapterRecord>(), layer->Id);
    return Sorted(GetSceneTypeList(master.Get<MstDramaSceneRecord>(), chapterId, MstDramaSceneTypeEnum::Varnel),
        &MstDramaSceneRecord::DisplayOrder);
}

std::map<MstDestinyRouteTypeFlags, Ref<const MstPlayerStyleRecord>> GetWorldLayerGuestNpc(
    const MstWorldLayerRecord* layer, const MasterdataAccessor& master)
{
    std::map<MstDestinyRouteTypeFlags, Ref<const MstPlayerStyleRecord>> guests;
    // Kept in a variable because the loop needs the table again to turn a row into a Ref.
    const auto styles = master.Get<MstPlayerStyleRecord>();
    for (const auto& style : styles)
        if (layer && style.DestinyRouteType != MstDestinyRouteTypeFlags::Invalid && style.AddNpcWorldLayer == layer->Id)
            guests.emplace(style.DestinyRouteType, styles.Of(style));
    // With emplace the first style for a route stays and later ones for the same route are
    // ignored, the opposite of GetDestinyRecords.
    return guests;
}

// A character's own row wins over the general one, which has character id 0. For a style of
// character 7, rows with CharaId 7 are tried first and return false as the second value; failing
// that, the row with CharaId 0 returns true.
std::pair<Ref<const MstWorldLayerEndingRecord>, bool> GetRecord(const MasterTable<MstWorldLayerEndingRecord>& table,
    int64_t worldLayerId, int64_t styleId, MstDestinyRouteTypeFlags route, const MasterdataAccessor& master)
{
    if (styleId == 0)
        return {nullptr, false};
    const int64_t charaId = FieldOf(master.Get<MstPlayerStyleRecord>().Get(styleId), &MstPlayerStyleRecord::CharaId);
    const auto endingOf = [&](int64_t id)
    {
        return table.Find(
            [&](const auto& row)
            {
                // A row with the route Invalid fits every route, so it can be found in place of
                // one made for the given route, depending on which Find meets first.
                return row.Id == worldLayerId && row.CharaId == id
                    && (row.RouteType == MstDestinyRouteTypeFlags::Invalid || row.RouteType == route);
            });
    };
    // Without the test for 0, a style with no character would find the general row here and report
    // it as the character's own.
    if (auto own = charaId != 0 ? endingOf(charaId) : nullptr)
        return {own, false};
    // The flag is true even when there is no general row either, so the record must be checked for
    // null before use.
    return {endingOf(0), true};
}

MstWorldMapAreaTypeEnum GetArea(const MstWorldMapPlaceRecord* place, const MasterdataAccessor& master)
{
    return FieldOf(GetWorldMapAreaParamId(place, master), &MstWorldMapAreaParamRecord::AreaType);
}

} // namespace App
