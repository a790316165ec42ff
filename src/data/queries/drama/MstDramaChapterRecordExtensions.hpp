// Chapters: where their stories belong, whether they can be read now, and how far bonds have opened them.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/chara_names.hpp"
#include "records/master/drama_names.hpp"
#include "records/master/keyword_names.hpp"

namespace App
{

bool IsMainStory(const MstDramaChapterRecord* chapter);
bool IsWorldQuest(const MstDramaChapterRecord* chapter);
bool IsSideStory(const MstDramaChapterRecord* chapter);
bool IsEventStory(const MstDramaChapterRecord* chapter);
bool IsEventStoryOpen(const MstDramaChapterRecord* chapter, const QueryContext& context = {});
bool IsEventStoryEnd(const MstDramaChapterRecord* chapter, const QueryContext& context = {});
List<Ref<const MstKeywordRecord>> GetKeywordList(
    const MstDramaChapterRecord* chapter, const MasterdataAccessor& master);

// ---- steps of the bonds in a layer; each opens a story

// By rising points; absent for a layer without a chapter.
List<Ref<const MstDramaSceneConditionBondStepRecord>> GetBondStepRecords(
    const MasterdataAccessor& master, int64_t worldLayerId);
using BondSteps = MasterTable<MstDramaSceneConditionBondStepRecord>;
int32_t GetConditionClearNum(const BondSteps& table, int64_t id, int64_t totalBondPoint); // steps reached
// The next threshold above the points, or at them; the highest one when there is none.
int64_t GetMoreThanShresholdBondNum(const BondSteps& table, int64_t id, int64_t totalBondPoint);
int64_t GetMoreShresholdBondNum(const BondSteps& table, int64_t id, int64_t totalBondPoint);
List<int64_t> GetBondStepList(const BondSteps& table, int64_t id);
float GetCurrentPointCollectRate(const BondSteps& table, int64_t id, int64_t totalBondPoint); // the gauge, 0 to 1

Ref<const MstCharaBondRewardSetRecord> GetRecord(
    const MasterTable<MstCharaBondRewardSetRecord>& table, int64_t charaId);

} // namespace App
