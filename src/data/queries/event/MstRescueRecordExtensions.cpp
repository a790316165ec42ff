/*
 * Answers questions about rescue runs, their layers, the floors of those layers and the rewards. A
 * layer names its run in RescueId, while a floor carries the Id of its layer as its own Id and is
 * told apart by FloorIdx. The tests for first and last sort the layers or floors anew on each call
 * and compare with the front or back of that list. Ranking rewards are found by the Id of the run,
 * sorted by Order and then matched to a place.
 */
#include "data/queries/event/MstRescueRecordExtensions.hpp"

#include "core/time/DateTimeOffsetExtensions.hpp"
#include "core/util/StringDefine.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/event/EventRanking.hpp"
#include "records/master/item.hpp"
#include "records/master/rescue.hpp"

#include <algorithm>

namespace App
{

Ref<const MstRescueRecord> GetOpenRecord(const MasterTable<MstRescueRecord>& table, const QueryContext& context)
{
    // Sharing IsPlayable keeps this lookup and the single test in agreement. If two runs overlap,
    // the first in the table is returned.
    return table.Find([&](const auto& rescue) { return IsPlayable(&rescue, context); });
}

bool IsPlayable(const MstRescueRecord* rescue, const QueryContext& context)
{
    return rescue && IsBetween(context.Now(), rescue->Start, rescue->End);
}

bool IsInfoOpened(const MstRescueRecord* rescue, const QueryContext& context)
{
    return rescue && IsBetween(context.Now(), rescue->InfoStart, rescue->RewardEnd);
}

List<Ref<const MstRescueRecord>> GetSortedRecordList(const MasterTable<MstRescueRecord>& table)
{
    // A row with Id 0 does not count as a run and is left out before sorting.
    return Sorted(table.FindAll([](const auto& rescue) { return rescue.Id != 0; }), &MstRescueRecord::Start);
}

List<Ref<const MstRescueLayerRecord>> GetLayerRecords(const MasterTable<MstRescueLayerRecord>& table, int64_t rescueId)
{
    // Sorting by LayerType rather than by Id is what gives first and last layer their meaning.
    return Sorted(FindAllBy(table, &MstRescueLayerRecord::RescueId, rescueId), &MstRescueLayerRecord::LayerType);
}

Ref<const MstRescueLayerRecord> GetLayerRecord(
    const MasterTable<MstRescueLayerRecord>& table, int64_t rescueId, int64_t layerId)
{
    return table.Find([&](const auto& layer) { return layer.RescueId == rescueId && layer.Id == layerId; });
}

bool IsFirstLayer(const MasterTable<MstRescueLayerRecord>& table, int64_t rescueId, int64_t layerId)
{
    const auto layers = GetLayerRecords(table, rescueId);
    // The empty test must come first, as front() on an empty list is not allowed.
    return !layers.empty() && layers.front()->Id == layerId;
}

bool IsLastLayer(const MasterTable<MstRescueLayerRecord>& table, int64_t rescueId, int64_t layerId)
{
    const auto layers = GetLayerRecords(table, rescueId);
    return !layers.empty() && layers.back()->Id == layerId;
}

List<Ref<const MstRescueLayerFloorRecord>> GetLayerFloorRecords(
    const MasterTable<MstRescueLayerFloorRecord>& table, int64_t layerId)
{
    // Id is the layer here, so this gathers all floors of one layer before they are put in order.
    return Sorted(FindAllBy(table, &MstRescueLayerFloorRecord::Id, layerId), &MstRescueLayerFloorRecord::FloorIdx);
}

Ref<const MstRescueLayerFloorRecord> GetLayerFloorRecord(
    const MasterTable<MstRescueLayerFloorRecord>& table, int64_t layerId, int64_t floorIdx)
{
    return table.Find([&](const auto& floor) { return floor.Id == layerId && floor.FloorIdx == floorIdx; });
}

bool IsFirstFloor(const MasterTable<MstRescueLayerFloorRecord>& table, int64_t layerId, int64_t floorIdx)
{
    const auto floors = GetLayerFloorRecords(table, layerId);
    // For floors numbered 1, 2 and 3 the front is 1 and the back is 3, so 1 is the first floor, 3
    // the last, and 2 neither.
    return !floors.empty() && floors.front()->FloorIdx == floorIdx;
}

bool IsLastFloor(const MasterTable<MstRescueLayerFloorRecord>& table, int64_t layerId, int64_t floorIdx)
{
    const auto floors = GetLayerFloorRecords(table, layerId);
    return !floors.empty() && floors.back()->FloorIdx == floorIdx;
}

std::string GetLayerAndFloorName(const MstRescueLayerFloorRecord* floor, const MasterdataAccessor& master)
{
    // The Id of a floor is that of its layer, which is why it can be used directly as the key into
    // the layer table.
    const auto layer = floor ? master.Get<MstRescueLayerRecord>().Get(floor->Id) : nullptr;
    return layer ? StringDefine::JoinNames({layer->LayerName, floor->FloorName}) : "";
}

std::pair<MstAttributionEnum, MstAttributionEnum> GetRecommendAttributions(
    const MstRescueLayerFloorRecord* floor, const MasterdataAccessor& master)
{
    return GetRecommendAttributions(FieldOf(floor, &MstRescueLayerFloorRecord::RecommendAttribution), master);
}

List<Ref<const MstRewardRecord>> GetRescueFirstClearRewardAll(
    const MstRescueLayerFloorRecord* floor, const MasterdataAccessor& master)
{
    auto rewards = List<Ref<const MstRewardRecord>>::Empty();
    const int64_t setId = FieldOf(floor, &MstRescueLayerFloorRecord::FirstClearRewardSet);
    // Each row of the set gives one entry, in the order of the set, even if its reward is missing.
    // Callers must check entries for null, unlike with the escape rewards, where such rows are
    // dropped.
    for (const auto& row : GetRewardSet(master.Get<MstRescueRewardSetRecord>(), setId))
        rewards.push_back(master.Get<MstRewardRecord>().Get(row->RewardId));
    return rewards;
}

Ref<const MstRescueItemLotteryRecord> GetLotteryRecord(const MstRescueItemRecord* item,
    const MasterdataAccessor& master, int64_t rescueId, MstRescueLayerTypeEnum layerType)
{
    // Id is the run here, and only together with layer and item does it pick a row. The test of
    // item comes first, so a null item finds nothing.
    return master.Get<MstRescueItemLotteryRecord>().Find([&](const auto& row)
        { return item && row.Id == rescueId && row.Layer == layerType && row.ItemId == item->Id; });
}

List<Ref<const MstRescueLastRankingRewardRecord>> GetSortedRankingRewardList(
    const MstRescueRecord* rescue, const MasterdataAccessor& master)
{
    return Sorted(master.Get<MstRescueLastRankingRewardRecord>().GetSet(FieldOf(rescue, &MstRescueRecord::Id)),
        &MstRescueLastRankingRewardRecord::Order);
}

List<Ref<const MstRescueRewardSetRecord>> GetRewardSetList(
    const MstRescueRecord* rescue, int64_t place, const MasterdataAccessor& master)
{
    // The member pointer tells the shared ranking helper which field of the row holds the reward
    // set id.
    return GetRewardSetOfPlace(master.Get<MstRescueRewardSetRecord>(), GetSortedRankingRewardList(rescue, master),
        &MstRescueLastRankingRewardRecord::RewardSet, place);
}

} // namespace App
