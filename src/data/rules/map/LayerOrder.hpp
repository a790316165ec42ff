#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/map_names.hpp"

namespace Shared
{

bool IsTutorial(const MasterTable<MstWorldLayerRecord>& table, int64_t worldLayerId);
bool IsTutorial(const MstWorldLayerRecord* layer);
bool IsMainStory(const MstWorldLayerRecord* layer);

// By their order number.
List<Ref<const MstWorldLayerRecord>> GetSortedRecordList(
    const MasterTable<MstWorldLayerRecord>& table, MstWorldLayerTypeEnum layerType);

// The next layer of the main story by its id.
Ref<const MstWorldLayerRecord> GetNextWorldLayerRecord(
    const MstWorldLayerRecord* layer, const MasterTable<MstWorldLayerRecord>& table);

// The layer that has to be cleared before destinies can be changed.
Ref<const MstWorldLayerRecord> GetChangeDestinyConditionWorldLayerRecord(const MasterTable<MstWorldLayerRecord>& table);

// Where a bookmark that was earned in this layer can be used.
bool IsBookmarkTarget(const MstWorldLayerRecord* earnedIn, const MstWorldLayerRecord* target);
List<Ref<const MstWorldLayerRecord>> GetBookmarkTargetRecords(
    const MstWorldLayerRecord* layer, const MasterTable<MstWorldLayerRecord>& table);

} // namespace Shared
