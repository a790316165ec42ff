// World layers: their order, destinies, keywords, maps and endings.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/destiny_names.hpp"
#include "records/master/drama_names.hpp"
#include "records/master/keyword_names.hpp"
#include "records/master/map_names.hpp"
#include "records/master/player_style_names.hpp"
#include "records/master/weapon_names.hpp"

#include <map>
#include <utility>

namespace App
{

// ---- by the order of the story; equal order numbers keep the order of the table

List<Ref<const MstWorldLayerRecord>> GetSortedRecordList(const MasterTable<MstWorldLayerRecord>& table);
// Needs an exact match; for a number in a gap use the next or previous lookup.
Ref<const MstWorldLayerRecord> GetRecordByOrderNo(const MasterTable<MstWorldLayerRecord>& table, int32_t orderNo);
// Null after the last layer.
Ref<const MstWorldLayerRecord> GetNextWorldLayerRecord(const MasterTable<MstWorldLayerRecord>& table, int32_t orderNo);
// Null for the first layer, which makes it usable as a test for the start of the story.
Ref<const MstWorldLayerRecord> GetPrevWorldLayerRecord(const MasterTable<MstWorldLayerRecord>& table, int32_t orderNo);
Ref<const MstWorldLayerRecord> GetDefaultWorldLayerRecord(const MasterTable<MstWorldLayerRecord>& table);
// Goes by order number alone, whether or not the layer is open yet.
Ref<const MstWorldLayerRecord> GetLatestMainWorldLayerRecord(const MasterTable<MstWorldLayerRecord>& table);
// Depends on the time in the context, so the answer can change between calls. Only the map of
// Origin difficulty is asked; null if no main layer is open.
Ref<const MstWorldLayerRecord> GetLatestOpenMainWorldLayerRecord(const QueryContext& context = {});

// ---- destinies and their key characters

Ref<const MstDestinyRecord> GetDestinyRecord(const MasterdataAccessor& master, int64_t worldLayerId);
// An id of 0 or below is not taken as a destiny by GetDestinyRecords.
int64_t GetDestinyId(const MasterTable<MstWorldLayerRecord>& table, int64_t worldLayerId);
// The reverse of GetDestinyId. It returns one layer even if several share the destiny.
Ref<const MstWorldLayerRecord> GetDestinyIdToWorldLayer(
    const MasterTable<MstWorldLayerRecord>& table, int64_t destinyId);
// Being a map by order number, it is walked in the order of the story.
std::map<int32_t, Ref<const MstDestinyRecord>> GetDestinyRecords(const MasterdataAccessor& master); // by order number
List<Ref<const MstDestinyCharaRecord>> GetKeyCharacterList(const MasterdataAccessor& master, int64_t worldLayerId);
// Use this one when only the layer's id is at hand; it looks up the row first.
bool IsWorldLayerKeyCharacter(const MasterdataAccessor& master, int64_t worldLayerId, int64_t charaId);
bool IsKeyCharacter(const MasterdataAccessor& master, int64_t charaId); // of any destiny
bool IsKeyCharacter(const MstWorldLayerRecord* layer, const MasterdataAccessor& master, int64_t charaId);

// ---- what belongs to a layer

std::string GetLayerPlaceName(const MstWorldLayerRecord* layer); // "First Ebb · Sevenkilns"
// Null for a null layer, so the result of a layer lookup can be passed in directly.
Ref<const MstMapRecord> GetMapRecord(
    const MstWorldLayerRecord* layer, const MasterdataAccessor& master, MstQuestDifficultyEnum difficulty);
// Empty for a null layer, and not sorted by difficulty here.
List<Ref<const MstMapRecord>> GetMapRecords(const MstWorldLayerRecord* layer, const MasterdataAccessor& master);
List<Ref<const MstWeaponPlaceBonusRecord>> GetWeaponPlaceBonusRecords(
    const MstWorldLayerRecord* layer, const MasterdataAccessor& master);
bool IsExistWeaponPlaceBonusId(const MstWorldLayerRecord* layer, const MasterdataAccessor& master, int64_t bonusId);
// May name keywords that have no record; the overload with a type leaves those out.
List<int64_t> GetKeywordIds(const MstWorldLayerRecord* layer, const MasterdataAccessor& master);
List<int64_t> GetKeywordIds(
    const MstWorldLayerRecord* layer, const MasterdataAccessor& master, MstKeywordTypeEnum type);
Ref<const MstWorldLayerRecord> GetRecordByKeywordId(const MasterdataAccessor& master, int64_t keywordId);
// In display order; empty for a null layer.
List<Ref<const MstDramaSceneRecord>> GetVarnelDramas(
    const MstWorldLayerRecord* layer, const MasterdataAccessor& master);
// One guest for each route at most. Styles with the route Invalid are left out, and a null layer
// gives an empty map.
std::map<MstDestinyRouteTypeFlags, Ref<const MstPlayerStyleRecord>> GetWorldLayerGuestNpc(
    const MstWorldLayerRecord* layer, const MasterdataAccessor& master);

// The ending's text for a style's character, and whether it is the one for everybody else.
std::pair<Ref<const MstWorldLayerEndingRecord>, bool> GetRecord(const MasterTable<MstWorldLayerEndingRecord>& table,
    int64_t worldLayerId, int64_t styleId, MstDestinyRouteTypeFlags route, const MasterdataAccessor& master);

MstWorldMapAreaTypeEnum GetArea(const MstWorldMapPlaceRecord* place, const MasterdataAccessor& master);

} // namespace App
