// Which stories become readable: of bonds, keywords, places, and the record book's, which come one by one.
#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/drama_names.hpp"
#include "records/user/rules.hpp"
#include "records/user/user_data_names.hpp"

namespace Shared::CalcDramaUnlock
{

Setting CreateSetting(const UserData& user); // without places and moments of stories
// The scenes that unlock now, in their order; of one chapter, or of all for 0. What unlocks here opens nothing else
// yet.
Result Calc(const MasterdataAccessor& master, const Setting& setting, int64_t targetChapterId = 0);

// How far the bonds of a layer have to grow for its next record-book story. None when nothing more is asked.
Ref<const MstDramaSceneConditionBondStepRecord> GetVarnelNextBondStepRecord(
    const MasterdataAccessor& master, const Setting& setting, int64_t worldLayerId);

// Notes the open places of a map at one difficulty.
void AddMapPlaceIds(
    Setting& setting, int64_t mapId, MstQuestDifficultyEnum difficulty, const List<Ref<MapPlaceData>>& places);

} // namespace Shared::CalcDramaUnlock

namespace Shared
{

int64_t GetChapterId(const MasterTable<MstDramaChapterRecord>& table, int64_t worldLayerId); // 0 for none
Ref<const MstDramaSceneConditionBondStepRecord> GetBondStepRecord(
    const MasterdataAccessor& master, int64_t chapterId, int64_t stepNo);

} // namespace Shared
