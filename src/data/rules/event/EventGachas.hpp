// The prize boxes of an event. Which box comes next depends on how many were opened.
#pragma once
#include "data/rules/QueryContext.hpp"
#include "records/master/event_names.hpp"
#include "records/master/story_tour_names.hpp"
#include "records/user/item_model_names.hpp"

#include <utility>
#include <vector>

namespace Shared
{

using EventPrizes = List<Ref<const MstEventGachaLotSetRecord>>;

Ref<const MstStoryTourRecord> GetStoryTourRecord(const MstEventGachaRecord* gacha, const MasterdataAccessor& master);
// What the box holds when it is full, the special prizes first.
EventPrizes GetGachaLotSetRewards(const MstEventGachaRecord* gacha, const MasterdataAccessor& master, int64_t boxCount);
// What is left in the player's box, and how many of each.
std::vector<std::pair<Ref<const MstEventGachaLotSetRecord>, int32_t>> GetRemainLotSetRewards(
    const MstEventGachaRecord* gacha, const QueryContext& context = {});

Ref<const MstEventGachaLotSetRecord> GetLotSetRecordByItemModel(
    const MstEventGachaRecord* gacha, const MasterdataAccessor& master, int64_t boxCount, const ItemModel* item);
// -1, 0 or 1: the order of two items drawn. 0 when one of them is no prize of the box.
int32_t CompareReward(const MstEventGachaRecord* gacha, const MasterdataAccessor& master, int64_t boxCount,
    const ItemModel* a, const ItemModel* b);

} // namespace Shared
