/*
 * Resolves which prize box of an event gacha applies, what it contains and how drawn items relate
 * to its prizes. The number of boxes opened selects a box id, and that id selects the prize rows,
 * which are put in display order. GetGachaLotSetRewards is the common step: the remaining stock,
 * the lookup by item and the comparison all build on its list. Only the remaining stock reads the
 * user's data; the others take the box count from the caller.
 */
#include "data/rules/event/EventGachas.hpp"

#include "data/rules/common/CompareUtil.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/story_tour.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace Shared
{

namespace
{

int64_t BoxIdOf(const MstEventGachaRecord* gacha, const MasterdataAccessor& master, int64_t boxCount)
{
    int64_t boxId = 0;
    // The rows ascend by Count, so the last one not above boxCount wins. With rows for 0, 1 and 3,
    // a count of 2 uses the row of 1, and 3 or more stays on the row of 3. Without the sort an
    // earlier box could overwrite a later one.
    if (gacha)
        for (const auto& pattern : Sorted(master.Get<MstEventGachaBoxPatternRecord>().GetSet(gacha->GachaPattern),
                 &MstEventGachaBoxPatternRecord::Count))
            if (pattern->Count <= boxCount)
                boxId = pattern->BoxId;
    return boxId;
}

} // namespace

Ref<const MstStoryTourRecord> GetStoryTourRecord(const MstEventGachaRecord* gacha, const MasterdataAccessor& master)
{
    // The link is stored on the tour, not on the gacha, so the tour is searched by the gacha's id.
    if (!gacha || gacha->EventType != MstEventTypeEnum::StoryTour)
        return nullptr;
    return FindSingle(
        master.Get<MstStoryTourRecord>(), [&](const auto& tour) { return tour.EventGachaId == gacha->Id; });
}

EventPrizes GetGachaLotSetRewards(const MstEventGachaRecord* gacha, const MasterdataAccessor& master, int64_t boxCount)
{
    const int64_t boxId = BoxIdOf(gacha, master, boxCount);
    if (boxId <= 0)
        return EventPrizes::Empty();
    auto prizes = Sorted(master.Get<MstEventGachaLotSetRecord>().GetSet(boxId), &MstEventGachaLotSetRecord::SubId);
    // The sort has to be stable to keep the SubId order among prizes of equal PickupFlag. SubIds
    // 1, 2 and 3 with flags 0, 1 and 0 come out as 2, 1, 3.
    std::stable_sort(
        prizes.begin(), prizes.end(), [](const auto& a, const auto& b) { return a->PickupFlag > b->PickupFlag; });
    return prizes;
}

// The result follows the order of the player's box lines, not the display order of the prizes.
// Lines that are used up or match no prize are left out, and a user without data for this gacha
// gets an empty list.
std::vector<std::pair<Ref<const MstEventGachaLotSetRecord>, int32_t>> GetRemainLotSetRewards(
    const MstEventGachaRecord* gacha, const QueryContext& context)
{
    std::vector<std::pair<Ref<const MstEventGachaLotSetRecord>, int32_t>> remaining;
    const auto state = gacha ? GetEventGachaData(context.User(), gacha->Id) : nullptr;
    if (!state)
        return remaining;
    const auto prizes = GetGachaLotSetRewards(gacha, context, state->BoxCount);
    for (const auto& line : state->BoxStates)
    {
        const auto isOfLine = [&](const auto& prize) { return prize->SubId == line->BoxSubId; };
        const auto prize = std::find_if(prizes.begin(), prizes.end(), isOfLine);
        if (prize == prizes.end() || line->RemainLotCount < 1)
            continue;
        // The search goes on behind the first match, because the remaining count of a line can't
        // be split between two prizes.
        if (std::any_of(prize + 1, prizes.end(), isOfLine))
            throw RuleError("two prizes on one line of a box");
        remaining.emplace_back(*prize, line->RemainLotCount);
    }
    return remaining;
}

Ref<const MstEventGachaLotSetRecord> GetLotSetRecordByItemModel(
    const MstEventGachaRecord* gacha, const MasterdataAccessor& master, int64_t boxCount, const ItemModel* item)
{
    // The count must match as well, so the same item in another amount is a different prize. Among
    // equal rewards the first in display order is returned.
    if (item)
        for (auto& prize : GetGachaLotSetRewards(gacha, master, boxCount))
            if (const auto reward = GetRewardId(prize, master); reward && reward->ItemType == item->ItemType
                && reward->ItemId == item->ItemId && reward->ItemCnt == item->ItemCount)
                return prize;
    return nullptr;
}

// Unlike the lookup above, this ignores the item count: each item takes the place of the first
// prize with its type and id. PickupFlag decides first, then the lower SubId. An item that is no
// prize ties with every other item.
int32_t CompareReward(const MstEventGachaRecord* gacha, const MasterdataAccessor& master, int64_t boxCount,
    const ItemModel* a, const ItemModel* b)
{
    const auto prizes = GetGachaLotSetRewards(gacha, master, boxCount);
    const auto placeOf = [&](const ItemModel* item)
    {
        return std::find_if(prizes.begin(), prizes.end(),
            [&](const auto& prize)
            {
                const auto reward = GetRewardId(prize, master);
                return item && reward && reward->ItemType == item->ItemType && reward->ItemId == item->ItemId;
            });
    };
    const auto placeA = placeOf(a), placeB = placeOf(b);
    if (placeA == prizes.end() || placeB == prizes.end())
        return 0;
    const int32_t byPickup = CompareUtil::ToDescending((*placeA)->PickupFlag, (*placeB)->PickupFlag);
    return byPickup != 0 ? byPickup : CompareUtil::ToAscending((*placeA)->SubId, (*placeB)->SubId);
}

} // namespace Shared
