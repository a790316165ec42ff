/*
 * Sorts the draws on offer and answers which one to show. The constructor joins each draw with its
 * display record, orders them by importance and spreads their ids over the tabs. The choosing
 * methods then only read that list, and the first of them relies on its order. Whether a draw is
 * open or fits the player's route is asked anew at each call, through the context passed in.
 */
#include "draws/menu/GachaShelf.hpp"

#include "data/rules/shop/GachaUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/gacha.hpp"
#include "records/master/map.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace App
{

GachaShelf::GachaShelf(const List<int64_t>& gachaIds, const QueryContext& context)
{
    const MasterdataAccessor& master = context;
    for (const int64_t id : gachaIds)
        if (const auto gacha = master.Get<MstGachaRecord>().Get(id))
            _items.push_back({gacha, master.Get<MstGachaDisplayRecord>().Get(gacha->DisplayId)});
    // Has to come before the sort, which reads the display record of each item.
    std::erase_if(_items, [](const SortItem& item) { return !item.DisplayRecord; });
    // Highest priority first, and within one priority the highest id first: (2, 7), (2, 5), (1,
    // 9).
    std::ranges::sort(_items, std::greater(),
        [](const SortItem& item) { return std::pair(item.DisplayRecord->Priority, item.GachaRecord->Id); });
    // The tabs take over the sorted order. A draw of a type without a tab stays in the item list
    // but gets no page.
    for (const SortItem& item : _items)
        if (const auto tab = _ids.find(item.DisplayRecord->DisplayType); tab != _ids.end())
            tab->second.push_back(item.GachaRecord->Id);
}

int64_t GachaShelf::ChoiceDisplayGachaId(const QueryContext& context) const
{
    using enum MstGachaDisplayTypeEnum;
    const auto isOpen = [&](const SortItem& item)
    { return GachaUtil::ContainsAvailableGachaSet(item.GachaRecord, context); };
    for (auto first = _items.begin(); first != _items.end();)
    {
        const int32_t priority = first->DisplayRecord->Priority;
        // Finds the end of the run that shares this priority. This works because the sort has put
        // equal priorities side by side.
        const auto last = std::find_if(
            first, _items.end(), [&](const SortItem& item) { return item.DisplayRecord->Priority != priority; });
        // The tab order counts only within one priority: an open Spirit draw of priority 2 beats
        // an Event draw of priority 1.
        for (const auto tab : {Event, Story, Spirit})
            for (auto item = first; item != last; ++item)
                if (item->DisplayRecord->DisplayType == tab && isOpen(*item))
                    return item->GachaRecord->Id;
        first = last;
    }
    return 0;
}

int64_t GachaShelf::GetOldestGachaId() const
{
    // The smallest id stands for the oldest. Whether anything can still be drawn from it isn't
    // asked.
    const auto oldest = std::ranges::min_element(_items, {}, [](const SortItem& item) { return item.GachaRecord->Id; });
    return oldest == _items.end() ? 0 : oldest->GachaRecord->Id;
}

int64_t GachaShelf::ChoiceValidConditionGachaId(int64_t gachaId, const QueryContext& context) const
{
    const MasterdataAccessor& master = context;
    const auto conditionOf = [&](const SortItem& item)
    {
        const int64_t id = item.GachaRecord->ConditionId;
        return id != 0 ? master.Get<MstGachaConditionRecord>().Get(id) : nullptr;
    };
    const auto wanted = std::ranges::find(_items, gachaId, [](const SortItem& item) { return item.GachaRecord->Id; });
    const auto condition = wanted == _items.end() ? nullptr : conditionOf(*wanted);
    // Only a draw refused because of the chosen route is swapped. One that isn't listed, has no
    // condition or fails for another reason is returned as it came.
    if (!condition
        || Shared::GachaUtil::GetGachaConditionResult(master, gachaId, context.User())
            != GachaConditionResult::InvalidDestinyChoiceRoute)
        return gachaId;
    const auto layer = master.Get<MstWorldLayerRecord>().Get(condition->WorldLayerId);
    // The way to the player's choice leads from the condition's layer to its destiny, and from
    // there to the route stored in the user data.
    const auto route = FieldOf(
        GetDestinyData(context.User(), FieldOf(layer, &MstWorldLayerRecord::DestinyId)), &DestinyData::SelectRouteType);
    // Looks for a sibling on the same layer whose route is the chosen one. The first in list order
    // wins, and without one the original id is kept.
    for (const SortItem& item : _items)
        if (const auto other = conditionOf(item); other && item.GachaRecord->Id != gachaId
            && other->WorldLayerId == condition->WorldLayerId && other->DestinyRouteType == route)
            return item.GachaRecord->Id;
    return gachaId;
}

} // namespace App
