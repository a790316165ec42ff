/*
 * Lists the items held on a rescue, each with its name, its effect and its number. Setup copies
 * the stock and tells the endless grid how many rows there are; the grid then calls UpdateItem for
 * a cell, which looks its row up in _held. Closing hides the list first and then tells whoever
 * opened it.
 */
#include "dungeon/hud/RescueDungeonItem.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "records/master/ability.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RescueDungeonItemListItem)
HOVRA_COMPONENT(RescueDungeonItemList)
HOVRA_COMPONENT(RescueDungeonItem)

int64_t RescueDungeonItemList::CountAll(const DungeonItemStock& held)
{
    // Adds up pieces, not kinds: 2, 0 and 3 give 5, though the list would have two rows.
    int64_t count = 0;
    for (const auto& [item, num] : held)
        count += num;
    return count;
}

void RescueDungeonItemList::WhenCreated()
{
    UIUtil::AddListener(_closeButton, {this, &RescueDungeonItemList::OnTapBack});
    _endlessGrid->OnUpdateItem().AddListener({this, &RescueDungeonItemList::UpdateItem});
}

void RescueDungeonItemList::Setup(const DungeonItemStock& held, const Callback<void()>& onClose)
{
    _onClose = onClose;
    _held.clear();
    // Kinds that are used up are left out, and the others keep their order. This has to come
    // before the grid is updated, because its cells read _held.
    std::ranges::copy_if(held, std::back_inserter(_held), [](const auto& entry) { return entry.second >= 1; });
    UIUtil::SetDisplay(this, true);
    _endlessGrid->SetMaxItemCount(int(_held.size()));
    _endlessGrid->ForceUpdateItems();
}

void RescueDungeonItemList::OnTapBack()
{
    UIUtil::SetDisplay(this, false);
    _onClose();
}

void RescueDungeonItemList::UpdateItem(int index, SceneObject* cell)
{
    // A negative index turns into a huge size_t, so this one test covers both ends.
    if (size_t(index) < _held.size())
        cell->Get<RescueDungeonItemListItem>()->Setup(_held[size_t(index)].first, _held[size_t(index)].second);
}

void RescueDungeonItemListItem::Setup(MstDungeonItemEnum item, int64_t num)
{
    const auto& master = Master();
    const auto row = FindBy(master.Get<MstDungeonItemParamRecord>(), &MstDungeonItemParamRecord::ItemId, item);
    // An AbilityId of 0 or below means that there is no ability to look up, as does an item
    // without a row.
    const auto ability = row && row->AbilityId > 0 ? master.Get<MstAbilityRecord>().Get(row->AbilityId) : nullptr;
    UIUtil::SetText(_textName, FieldOf(row, &MstDungeonItemParamRecord::DisplayName));
    UIUtil::SetText(_textDetail, FieldOf(ability, &MstAbilityRecord::DisplayName));
    UIUtil::SetText(_textNum, Format("×{0}", {num}));
}

} // namespace App
