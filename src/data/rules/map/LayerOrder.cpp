/*
 * Classifies the layers of the world, orders them, and tells how far a bookmark reaches. The
 * checks on a single layer accept null and answer false, so lookups can be passed straight in.
 */
#include "data/rules/map/LayerOrder.hpp"

#include "data/rules/common/Sorted.hpp"
#include "records/master/map.hpp"

namespace Shared
{

bool IsTutorial(const MasterTable<MstWorldLayerRecord>& table, int64_t worldLayerId)
{
    return worldLayerId > 0 && IsTutorial(table.Get(worldLayerId));
}

bool IsTutorial(const MstWorldLayerRecord* layer) { return layer && layer->TutorialFlag > 0; }

bool IsMainStory(const MstWorldLayerRecord* layer)
{
    return layer && layer->Id > 0 && layer->LayerType == MstWorldLayerTypeEnum::MainStory;
}

List<Ref<const MstWorldLayerRecord>> GetSortedRecordList(
    const MasterTable<MstWorldLayerRecord>& table, MstWorldLayerTypeEnum layerType)
{
    // Leaves out the row with id 0 before sorting.
    return Sorted(table.FindAll([&](const auto& row) { return row.Id != 0 && row.LayerType == layerType; }),
        &MstWorldLayerRecord::OrderNo);
}

Ref<const MstWorldLayerRecord> GetNextWorldLayerRecord(
    const MstWorldLayerRecord* layer, const MasterTable<MstWorldLayerRecord>& table)
{
    if (!IsMainStory(layer))
        return nullptr;
    // The matches aren't compared with each other, so the nearest layer comes back only if Find
    // meets it before those with higher ids.
    return table.Find([&](const auto& row) { return IsMainStory(&row) && row.Id > layer->Id; });
}

Ref<const MstWorldLayerRecord> GetChangeDestinyConditionWorldLayerRecord(const MasterTable<MstWorldLayerRecord>& table)
{
    return table.Find([](const auto& row) { return row.MustDestinyChangeConditionFlag > 0; });
}

bool IsBookmarkTarget(const MstWorldLayerRecord* earnedIn, const MstWorldLayerRecord* target)
{
    if (!earnedIn || !target)
        return false;
    // An event bookmark works in its own layer alone. One of the main story works there and in all
    // earlier layers of the main story: earned in 5, it serves 5 and 3 but not 6. Other layer
    // types give no target.
    if (earnedIn->LayerType == MstWorldLayerTypeEnum::Event)
        return target->Id == earnedIn->Id;
    return earnedIn->LayerType == MstWorldLayerTypeEnum::MainStory
        && target->LayerType == MstWorldLayerTypeEnum::MainStory && target->Id <= earnedIn->Id;
}

List<Ref<const MstWorldLayerRecord>> GetBookmarkTargetRecords(
    const MstWorldLayerRecord* layer, const MasterTable<MstWorldLayerRecord>& table)
{
    // For a null layer each row is refused, which leaves no targets.
    return table.FindAll([&](const auto& row) { return IsBookmarkTarget(layer, &row); });
}

} // namespace Shared
