/*
 * Sorts story chapters into main, world, side and event stories by their layer, event and
 * character ids, and works out how far bond points have come along a chapter's steps. The event
 * checks combine the kind of chapter with the event's period and the player's locks. The bond
 * functions take the id of a step set and a point total; they compare points with each step's
 * Bond, and the gauge builds on GetConditionClearNum. Nothing is stored between calls.
 */
#include "data/queries/drama/MstDramaChapterRecordExtensions.hpp"

#include "core/time/DateTimeOffsetExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/event/EventPeriods.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/drama.hpp"
#include "records/master/keyword.hpp"

#include <algorithm>

namespace App
{

namespace
{

// Compares by order, so values below Normal count as no event as well.
bool IsOfNoEvent(const MstDramaChapterRecord& chapter) { return chapter.EventType <= MstEventTypeEnum::Normal; }

// The least threshold that passes, or else the greatest of all.
template <class F>
int64_t Threshold(const BondSteps& table, int64_t id, F&& isAhead)
{
    // Both start at 0, so an id without steps gives 0.
    int64_t next = 0, last = 0;
    bool isFound = false;
    for (const auto& step : table.Each(id))
    {
        last = std::max(last, step.Bond);
        // Looks for the smallest match instead of stopping at the first, so the rows may come in
        // any order.
        if (isAhead(step.Bond) && (!isFound || step.Bond < next))
        {
            next = step.Bond;
            isFound = true;
        }
    }
    return isFound ? next : last;
}

} // namespace

bool IsMainStory(const MstDramaChapterRecord* chapter)
{
    return chapter && chapter->WorldLayerId > 0 && IsOfNoEvent(*chapter);
}

// Differs from a side story only in CharaId: 0 here, above 0 there. A chapter with a layer is
// neither.
bool IsWorldQuest(const MstDramaChapterRecord* chapter)
{
    return chapter && chapter->WorldLayerId == 0 && IsOfNoEvent(*chapter) && chapter->CharaId == 0;
}

bool IsSideStory(const MstDramaChapterRecord* chapter)
{
    return chapter && chapter->WorldLayerId == 0 && IsOfNoEvent(*chapter) && chapter->CharaId > 0;
}

bool IsEventStory(const MstDramaChapterRecord* chapter)
{
    return chapter && !IsOfNoEvent(*chapter) && chapter->EventId > 0;
}

bool IsEventStoryOpen(const MstDramaChapterRecord* chapter, const QueryContext& context)
{
    // Story tours are never reported as open here, whatever their period.
    if (!IsEventStory(chapter) || chapter->EventType == MstEventTypeEnum::StoryTour)
        return false;
    const auto period = GetEventPeriod(context, chapter->EventType, chapter->EventId);
    // Common events skip the lock. For the other types context.Player is dereferenced, so it must
    // be set.
    const bool isLocked =
        chapter->EventType != MstEventTypeEnum::CommonEvent && context.Player->IsFunctionLocked(chapter->EventType);
    return period && !isLocked && IsBetween(context.Now(), period->first, period->second);
}

bool IsEventStoryEnd(const MstDramaChapterRecord* chapter, const QueryContext& context)
{
    if (!IsEventStory(chapter))
        return false;
    const auto period = GetEventPeriod(context, chapter->EventType, chapter->EventId);
    // Only the end of the period counts: a default Time stands in for the start, and for the end
    // too when no period is found. This is not the opposite of IsEventStoryOpen, since a locked
    // story or a story tour is not open whether or not it has ended.
    return !context.IsWithinPeriod(Time(), period ? period->second : Time());
}

List<Ref<const MstKeywordRecord>> GetKeywordList(const MstDramaChapterRecord* chapter, const MasterdataAccessor& master)
{
    auto keywords = List<Ref<const MstKeywordRecord>>::Empty();
    for (const auto& row : master.Get<MstKeywordSetRecord>())
    {
        if (!chapter || row.Id <= 0 || row.DramaChapter != chapter->Id)
            continue;
        auto keyword = master.Get<MstKeywordRecord>().Get(row.KeywordId);
        // Several rows may name the same keyword; the search keeps it from being listed twice, and
        // the order is that of the first mention.
        if (keyword && std::find(keywords.begin(), keywords.end(), keyword) == keywords.end())
            keywords.push_back(std::move(keyword));
    }
    return keywords;
}

List<Ref<const MstDramaSceneConditionBondStepRecord>> GetBondStepRecords(
    const MasterdataAccessor& master, int64_t worldLayerId)
{
    const auto chapter =
        FindBy(master.Get<MstDramaChapterRecord>(), &MstDramaChapterRecord::WorldLayerId, worldLayerId);
    // The braces give the absent list that the header promises, not an Empty() one, so callers can
    // tell a missing chapter from a chapter without steps.
    if (!chapter)
        return {};
    return Sorted(master.Get<MstDramaSceneConditionBondStepRecord>().GetSet(chapter->BondStepId),
        &MstDramaSceneConditionBondStepRecord::Bond);
}

int32_t GetConditionClearNum(const BondSteps& table, int64_t id, int64_t totalBondPoint)
{
    const auto steps = table.Each(id);
    // Counts by points alone, so row order does not matter. With steps at 10, 30 and 50, a total
    // of 30 gives 2.
    return int32_t(
        std::count_if(steps.begin(), steps.end(), [&](const auto& step) { return step.Bond <= totalBondPoint; }));
}

int64_t GetMoreThanShresholdBondNum(const BondSteps& table, int64_t id, int64_t totalBondPoint)
{
    // Strictly above: with steps at 10, 30 and 50, a total of 30 gives 50, where
    // GetMoreShresholdBondNum gives 30. From 50 on, this one stays at 50.
    return Threshold(table, id, [&](int64_t bond) { return bond > totalBondPoint; });
}

int64_t GetMoreShresholdBondNum(const BondSteps& table, int64_t id, int64_t totalBondPoint)
{
    return Threshold(table, id, [&](int64_t bond) { return bond >= totalBondPoint; });
}

List<int64_t> GetBondStepList(const BondSteps& table, int64_t id)
{
    List<int64_t> bonds = List<int64_t>::Empty();
    for (const auto& step : table.Each(id))
        bonds.push_back(step.Bond);
    return bonds;
}

float GetCurrentPointCollectRate(const BondSteps& table, int64_t id, int64_t totalBondPoint)
{
    const auto steps = Sorted(table.GetSet(id), &MstDramaSceneConditionBondStepRecord::StepNo);
    // A count used as an index below, which works only if Bond rises together with StepNo.
    const size_t reached = size_t(GetConditionClearNum(table, id, totalBondPoint));
    const bool isExact =
        std::any_of(steps.begin(), steps.end(), [&](const auto& step) { return step->Bond == totalBondPoint; });
    // Landing exactly on a step shows a full gauge; one point more starts the next stretch. The
    // size check also covers an empty set and keeps steps[reached] within bounds.
    if (isExact || reached == steps.size())
        return 1;

    // The stretch runs from the last step reached, or from 0 before the first. With steps at 10,
    // 30 and 50, a total of 40 gives (40 - 30) / 20 = 0.5.
    const int64_t before = reached > 0 ? steps[reached - 1]->Bond : 0;
    const int64_t span = steps[reached]->Bond - before;
    // Steps that do not rise leave a span below 1, which must not be divided by.
    return span < 1 ? 0 : std::clamp(float(totalBondPoint - before) / float(span), 0.0f, 1.0f);
}

Ref<const MstCharaBondRewardSetRecord> GetRecord(const MasterTable<MstCharaBondRewardSetRecord>& table, int64_t charaId)
{
    return FindBy(table, &MstCharaBondRewardSetRecord::CharaId, charaId);
}

} // namespace App
