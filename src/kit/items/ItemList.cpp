/*
 * Fills one row for each item, either as a cost against what the player holds or as a reward. For
 * costs it keeps a running total per item, so that rows asking for the same item share one stock.
 */
#include "kit/items/ItemList.hpp"

#include "data/rules/item/Possession.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "records/master/common.hpp"

#include <map>
#include <tuple>

namespace App
{

HOVRA_COMPONENT(ItemList)

namespace
{

int64_t GetHeld(const ItemModel* item)
{
    // For Ap the item id is a stamina type, and the amount is the current stamina instead of a
    // possession.
    if (item && item->ItemType == MstItemTypeEnum::Ap)
        return GetCurrentStamina(MstStaminaTypeEnum(item->ItemId));
    return GetPossession(QueryContext().User(), item);
}

} // namespace

bool ItemList::ShowCosts(const List<Ref<ItemModel>>& costs)
{
    bool isPayable = true;
    std::map<std::tuple<MstItemTypeEnum, int64_t, int64_t>, int64_t> spent; // the same item may be asked for twice
    // The lambda works on the locals by reference, so it has to run for the costs in their order
    // before this method returns. An empty list counts as payable.
    _rows.Show(_row, GetSceneObject(), costs,
        [&](ItemView* row, const Ref<ItemModel>& cost)
        {
            // A new key starts at 0. Holding 10 with two costs of 6, the first row shows 10 held
            // and the second 4, so the whole isn't payable.
            int64_t& before = spent[{cost->ItemType, cost->ItemId, cost->EventId}];
            const int64_t held = GetHeld(cost) - before;
            before += cost->ItemCount;
            isPayable &= held >= cost->ItemCount;
            row->ShowCost(cost, held);
        });
    return isPayable;
}

void ItemList::ShowRewards(const List<Ref<ItemModel>>& rewards)
{
    _rows.Show(
        _row, GetSceneObject(), rewards, [](ItemView* row, const Ref<ItemModel>& reward) { row->ShowReward(reward); });
}

} // namespace App
