/*
 * Answers questions about an escape run, its courses, their grades and the rewards. A run leads to
 * its courses because MstEscapeDungeonSetRecord carries the Id of the run, with the layer or the
 * dungeon telling the courses apart. Grade rewards go from the course to a row for the grade, then
 * to a reward set, and at last to the reward records. The final ranking has its own path, from the
 * run straight to the sorted rows for the places.
 */
#include "data/queries/event/MstEscapeRecordExtensions.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/event/EventPeriods.hpp"
#include "data/rules/event/EventRanking.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/escape.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

namespace
{

// What a grade brings on a course.
List<Ref<const MstEscapeRewardSetRecord>> RewardsOfRank(
    const MstEscapeRecord* escape, const MasterdataAccessor& master, int64_t dungeonId, MstEscapeClearRankTypeEnum rank)
{
    // The course is looked up within this run, because the reward set id is stored on the course
    // and not on the dungeon.
    const auto course = GetEscapeDungeonByDungeonId(escape, master, dungeonId);
    const int64_t setId = FieldOf(course, &MstEscapeDungeonSetRecord::RankRewardSetId);
    // The grade must match exactly, so a better grade does not bring the rewards of the lower ones
    // along. An id of 0 or less means no set and is kept from matching a row whose Id happens to
    // be 0.
    const auto reward = master.Get<MstEscapeClearRankRewardRecord>().Find(
        [&](const auto& row) { return setId > 0 && row.Id == setId && row.BorderRank == rank; });
    return GetRewardSet(
        master.Get<MstEscapeRewardSetRecord>(), FieldOf(reward, &MstEscapeClearRankRewardRecord::RewardSet));
}

List<Ref<const MstRewardRecord>> RewardsOf(
    const List<Ref<const MstEscapeRewardSetRecord>>& set, const MasterdataAccessor& master)
{
    auto rewards = List<Ref<const MstRewardRecord>>::Empty();
    // Rows whose reward record is missing are skipped. The result can therefore be shorter than
    // the set, and its indexes must not be used to look back into it.
    for (const auto& row : set)
        if (auto reward = GetRewardId(row, master))
            rewards.push_back(std::move(reward));
    return rewards;
}

} // namespace

Ref<const MstEscapeRecord> GetOpenEscapeRecord(const QueryContext& context)
{
    return GetPeriodPlayable(context.Master.Get<MstEscapeRecord>(), context.Now());
}

Ref<const MstEscapeRecord> GetInfoOpenEscapeRecord(const QueryContext& context)
{
    return GetPeriodDisplayable(context.Master.Get<MstEscapeRecord>(), context.Now());
}

Ref<const MstEscapeSpiritBonusRecord> GetEscapeSpiritBonusFirst(
    const MstEscapeRecord* escape, const MasterdataAccessor& master)
{
    // The bonus table is keyed by the Id of the run itself, so no separate link is needed.
    return escape ? master.Get<MstEscapeSpiritBonusRecord>().Get(escape->Id) : nullptr;
}

Ref<const MstEscapeDungeonSetRecord> GetRecord(
    const MasterTable<MstEscapeDungeonSetRecord>& table, int64_t setId, MstEscapeLayerTypeEnum layer)
{
    // The Id is shared by all courses of a run, so it takes the layer as well to pick one.
    return table.Find([&](const auto& course) { return course.Id == setId && course.Level == layer; });
}

Ref<const MstEscapeDungeonSetRecord> GetEscapeDungeon(
    const MstEscapeRecord* escape, const MasterdataAccessor& master, MstEscapeLayerTypeEnum layer)
{
    return escape ? GetRecord(master.Get<MstEscapeDungeonSetRecord>(), escape->Id, layer) : nullptr;
}

Ref<const MstEscapeDungeonSetRecord> GetEscapeDungeonByDungeonId(
    const MstEscapeRecord* escape, const MasterdataAccessor& master, int64_t dungeonId)
{
    // The null test stands first in the condition, so a null escape matches no row and its Id is
    // never read. The run is compared too, since a dungeon id alone could also hit a course of
    // another run.
    return master.Get<MstEscapeDungeonSetRecord>().Find(
        [&](const auto& course) { return escape && course.Id == escape->Id && course.DungeonId == dungeonId; });
}

std::string GetLevelText(const MstEscapeDungeonSetRecord* course, const QueryContext& context)
{
    // A null course is treated as the upper layer and gets the surface text, whereas an unknown
    // layer gets an empty one.
    switch (course ? course->Level : MstEscapeLayerTypeEnum::UpperLayer)
    {
    case MstEscapeLayerTypeEnum::UpperLayer: return context.Message(MstMessageTypeEnum::EscapeSurface);
    case MstEscapeLayerTypeEnum::MiddleLayer: return context.Message(MstMessageTypeEnum::EscapeMiddle);
    case MstEscapeLayerTypeEnum::DeepLayer: return context.Message(MstMessageTypeEnum::EscapeDeep);
    default: return "";
    }
}

std::pair<MstAttributionEnum, MstAttributionEnum> GetRecommendAttributions(
    const MstEscapeDungeonSetRecord* course, const MasterdataAccessor& master)
{
    // This calls the overload that works on the attribution value itself, not this function again.
    return GetRecommendAttributions(FieldOf(course, &MstEscapeDungeonSetRecord::RecommendAttribution), master);
}

List<Ref<const MstRewardRecord>> GetQuestRewardAll(
    const MstEscapeDungeonSetRecord* course, const MasterdataAccessor& master)
{
    // First clear rewards hang on the course alone; the grade reached plays no part in them.
    const int64_t setId = FieldOf(course, &MstEscapeDungeonSetRecord::FirstRewardSetId);
    return RewardsOf(GetRewardSet(master.Get<MstEscapeRewardSetRecord>(), setId), master);
}

int32_t GetTargetTime(const MstEscapeDungeonSetRecord* course, MstEscapeClearRankTypeEnum rank)
{
    // A missing course gives the same 0 as a grade without a time of its own, such as B. Callers
    // that must tell the two apart have to check the course first.
    if (!course)
        return 0;
    switch (rank)
    {
    case MstEscapeClearRankTypeEnum::S3rank: return course->S3RankTime;
    case MstEscapeClearRankTypeEnum::S2rank: return course->S2RankTime;
    case MstEscapeClearRankTypeEnum::S1rank: return course->S1RankTime;
    case MstEscapeClearRankTypeEnum::Srank: return course->SRankTime;
    case MstEscapeClearRankTypeEnum::Arank: return course->ARankTime;
    default: return 0;
    }
}

bool IsOverSRank(MstEscapeClearRankTypeEnum rank)
{
    // This relies on the enum running from the best grade to the worst, with S3rank first and
    // Srank last of the S grades. Reordering the values, or putting another grade between them,
    // changes the result.
    return MstEscapeClearRankTypeEnum::S3rank <= rank && rank <= MstEscapeClearRankTypeEnum::Srank;
}

std::string GetRankName(MstEscapeClearRankTypeEnum rank)
{
    switch (rank)
    {
    case MstEscapeClearRankTypeEnum::S3rank: return "S+++";
    case MstEscapeClearRankTypeEnum::S2rank: return "S++";
    case MstEscapeClearRankTypeEnum::S1rank: return "S+";
    case MstEscapeClearRankTypeEnum::Srank: return "S";
    case MstEscapeClearRankTypeEnum::Arank: return "A";
    case MstEscapeClearRankTypeEnum::Brank: return "B";
    default: return "";
    }
}

List<Ref<const MstRewardRecord>> GetRankRewardList(
    const MstEscapeRecord* escape, const MasterdataAccessor& master, int64_t dungeonId, MstEscapeClearRankTypeEnum rank)
{
    return RewardsOf(RewardsOfRank(escape, master, dungeonId, rank), master);
}

int64_t GetRankRewardFeatherNum(
    const MstEscapeRecord* escape, const MasterdataAccessor& master, int64_t dungeonId, MstEscapeClearRankTypeEnum rank)
{
    // The first fitting reward is returned and nothing is added up: with rows of 30 and 20
    // feathers the result is 30. The item type is compared as well, because an item id has its
    // meaning only within its type.
    for (const auto& reward : GetRankRewardList(escape, master, dungeonId, rank))
        if (reward->ItemType == MstItemTypeEnum::DungeonItem
            && reward->ItemId == int64_t(MstDungeonItemEnum::JadeFeather) && reward->ItemCnt > 0)
            return reward->ItemCnt;
    return 0;
}

List<Ref<const MstEscapeLastRankingRewardRecord>> GetSortedRankingRewardList(
    const MstEscapeRecord* escape, const MasterdataAccessor& master)
{
    // Ranking rows are grouped under the Id of the run and put in their Order, the form in which
    // GetRewardSetList passes them on.
    return Sorted(master.Get<MstEscapeLastRankingRewardRecord>().GetSet(FieldOf(escape, &MstEscapeRecord::Id)),
        &MstEscapeLastRankingRewardRecord::Order);
}

List<Ref<const MstEscapeRewardSetRecord>> GetRewardSetList(
    const MstEscapeRecord* escape, int64_t place, const MasterdataAccessor& master)
{
    // The result holds rows of the reward set, not the reward records that GetQuestRewardAll and
    // GetRankRewardList return.
    return GetRewardSetOfPlace(master.Get<MstEscapeRewardSetRecord>(), GetSortedRankingRewardList(escape, master),
        &MstEscapeLastRankingRewardRecord::RewardSet, place);
}

} // namespace App
