// The rescue: layers of three difficulties, each with numbered floors.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/item_names.hpp"
#include "records/master/rescue_names.hpp"

#include <utility>

namespace App
{

// Both ends belong to these periods.
Ref<const MstRescueRecord> GetOpenRecord(const MasterTable<MstRescueRecord>& table, const QueryContext& context = {});
// A null rescue counts as not playable, so the result of a lookup can be passed straight in.
bool IsPlayable(const MstRescueRecord* rescue, const QueryContext& context = {});
// Wider than IsPlayable: it begins with the announcement and lasts until the rewards end. False
// for null.
bool IsInfoOpened(const MstRescueRecord* rescue, const QueryContext& context = {});
List<Ref<const MstRescueRecord>> GetSortedRecordList(const MasterTable<MstRescueRecord>& table); // by their start

// ---- layers, the easiest first

List<Ref<const MstRescueLayerRecord>> GetLayerRecords(const MasterTable<MstRescueLayerRecord>& table, int64_t rescueId);
// Both ids must fit; a layer that belongs to another rescue is not found.
Ref<const MstRescueLayerRecord> GetLayerRecord(
    const MasterTable<MstRescueLayerRecord>& table, int64_t rescueId, int64_t layerId);
// False if the rescue has no layers. A single layer is both first and last.
bool IsFirstLayer(const MasterTable<MstRescueLayerRecord>& table, int64_t rescueId, int64_t layerId);
bool IsLastLayer(const MasterTable<MstRescueLayerRecord>& table, int64_t rescueId, int64_t layerId);

// ---- floors, by their number

List<Ref<const MstRescueLayerFloorRecord>> GetLayerFloorRecords(
    const MasterTable<MstRescueLayerFloorRecord>& table, int64_t layerId);
// Takes the floor's number within the layer, not a position in the sorted list.
Ref<const MstRescueLayerFloorRecord> GetLayerFloorRecord(
    const MasterTable<MstRescueLayerFloorRecord>& table, int64_t layerId, int64_t floorIdx);
// Compares with the lowest number present, so numbering may begin anywhere. False for a layer
// without floors.
bool IsFirstFloor(const MasterTable<MstRescueLayerFloorRecord>& table, int64_t layerId, int64_t floorIdx);
bool IsLastFloor(const MasterTable<MstRescueLayerFloorRecord>& table, int64_t layerId, int64_t floorIdx);
// Empty for a null floor, and for one whose layer is missing.
std::string GetLayerAndFloorName(const MstRescueLayerFloorRecord* floor, const MasterdataAccessor& master);
// An element, and a kind of blow.
std::pair<MstAttributionEnum, MstAttributionEnum> GetRecommendAttributions(
    const MstRescueLayerFloorRecord* floor, const MasterdataAccessor& master);
// None for a reward that is missing.
List<Ref<const MstRewardRecord>> GetRescueFirstClearRewardAll(
    const MstRescueLayerFloorRecord* floor, const MasterdataAccessor& master);
// Expects the kind of layer, not the layer id that the lookups above take.
Ref<const MstRescueItemLotteryRecord> GetLotteryRecord(const MstRescueItemRecord* item,
    const MasterdataAccessor& master, int64_t rescueId, MstRescueLayerTypeEnum layerType);

// ---- final ranking

List<Ref<const MstRescueLastRankingRewardRecord>> GetSortedRankingRewardList(
    const MstRescueRecord* rescue, const MasterdataAccessor& master);
// Gives set rows; their RewardId still has to be looked up to get at the reward itself.
List<Ref<const MstRescueRewardSetRecord>> GetRewardSetList(
    const MstRescueRecord* rescue, int64_t place, const MasterdataAccessor& master);

} // namespace App
