// The escape: timed courses on three layers, graded by how long they took.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/battle_names.hpp"
#include "records/master/escape_names.hpp"
#include "records/master/item_names.hpp"

#include <utility>

namespace App
{

// The first run that is played now, and the first that is announced or still gives rewards.
Ref<const MstEscapeRecord> GetOpenEscapeRecord(const QueryContext& context = {});
Ref<const MstEscapeRecord> GetInfoOpenEscapeRecord(const QueryContext& context = {});
Ref<const MstEscapeSpiritBonusRecord> GetEscapeSpiritBonusFirst(
    const MstEscapeRecord* escape, const MasterdataAccessor& master);

// ---- courses

Ref<const MstEscapeDungeonSetRecord> GetRecord(
    const MasterTable<MstEscapeDungeonSetRecord>& table, int64_t setId, MstEscapeLayerTypeEnum layer);
Ref<const MstEscapeDungeonSetRecord> GetEscapeDungeon(
    const MstEscapeRecord* escape, const MasterdataAccessor& master, MstEscapeLayerTypeEnum layer);
Ref<const MstEscapeDungeonSetRecord> GetEscapeDungeonByDungeonId(
    const MstEscapeRecord* escape, const MasterdataAccessor& master, int64_t dungeonId);
std::string GetLevelText(const MstEscapeDungeonSetRecord* course, const QueryContext& context = {});
// An element, and a kind of blow.
std::pair<MstAttributionEnum, MstAttributionEnum> GetRecommendAttributions(
    const MstEscapeDungeonSetRecord* course, const MasterdataAccessor& master);
List<Ref<const MstRewardRecord>> GetQuestRewardAll(
    const MstEscapeDungeonSetRecord* course, const MasterdataAccessor& master); // of the first clear

// ---- grades

int32_t GetTargetTime(const MstEscapeDungeonSetRecord* course, MstEscapeClearRankTypeEnum rank); // seconds; 0: any
bool IsOverSRank(MstEscapeClearRankTypeEnum rank); // S and better
std::string GetRankName(MstEscapeClearRankTypeEnum rank);
List<Ref<const MstRewardRecord>> GetRankRewardList(const MstEscapeRecord* escape, const MasterdataAccessor& master,
    int64_t dungeonId, MstEscapeClearRankTypeEnum rank);
int64_t GetRankRewardFeatherNum(const MstEscapeRecord* escape, const MasterdataAccessor& master, int64_t dungeonId,
    MstEscapeClearRankTypeEnum rank);

// ---- final ranking

List<Ref<const MstEscapeLastRankingRewardRecord>> GetSortedRankingRewardList(
    const MstEscapeRecord* escape, const MasterdataAccessor& master);
List<Ref<const MstEscapeRewardSetRecord>> GetRewardSetList(
    const MstEscapeRecord* escape, int64_t place, const MasterdataAccessor& master);

} // namespace App
