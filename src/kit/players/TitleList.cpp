/*
 * Gathers the titles that the player may wear and shows them in a grid whose rows are filled by
 * index. A tapped row passes its id to the list, which remembers it, marks the matching row and
 * tells its owner. The selection is kept in the list as an id, not in the rows, since a row can be
 * filled with another title later.
 */
#include "kit/players/TitleList.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/player/ProfileDataExtensions.hpp"
#include "hub/HubBase.hpp"
#include "records/master/item.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(TitleListItem)
HOVRA_COMPONENT(TitleList)

// ---- one of them

void TitleListItem::WhenCreated()
{
    UIUtil::AddListener(_button,
        {this, [this]
            {
                // The record is read at the moment of the tap; a row whose icon has none passes
                // nothing on.
                if (const auto& title = _titleIcon->TitleRecord())
                    OnTapAction(title->Id);
            }});
    SetSelected(false);
}

bool TitleListItem::IsEnable(int64_t titleId) { return CanWearTitle(Hub()->User(), Master(), titleId); }

void TitleListItem::SetTitle(int64_t titleId)
{
    if (titleId == _titleId)
        return;
    _titleId = titleId;
    const bool isOwned = IsEnable(titleId);
    // A title that can't be worn isn't given to the icon; _nullNone is shown for it.
    if (isOwned)
        _titleIcon->SetTitleAnyChanged(titleId);
    UIUtil::SetDisplay(_nullNone, !isOwned);
}

void TitleListItem::SetSelected(bool isSelected) { UIUtil::SetDisplay(_nullSelector, isSelected); }
void TitleListItem::SetInteractive(bool isOn) { UIUtil::SetButtonInteractable(_button, isOn); }

// ---- all of them

void TitleList::Initialize()
{
    _titleIds.clear();
    for (const MstTitleRecord& title : Master().Get<MstTitleRecord>())
        if (title.Id > 0 && TitleListItem::IsEnable(title.Id))
            _titleIds.push_back(title.Id);
    // By ascending id, whatever the order in the master data.
    std::ranges::sort(_titleIds);
    UIUtil::SetDisplay(_nullEmpty, _titleIds.empty());
    UIUtil::SetDisplay(_endlessGrid, !_titleIds.empty());
    _endlessGrid->SetMaxItemCount(int(_titleIds.size()), false);
}

void TitleList::OnTap(int64_t titleId)
{
    // Stored before the rows are marked, so that UpdateItem can mark rows that are filled later.
    // An id that isn't in the list is still passed to the owner.
    SelectedTitleId = titleId;
    for (const auto& row : _endlessGrid->GetItemList())
        if (const auto item = row->Get<TitleListItem>())
            item->SetSelected(item->TitleId() == titleId);
    OnSelect(titleId);
}

void TitleList::UpdateItem(int index, SceneObject* row)
{
    const auto item = row->Get<TitleListItem>();
    // The cast makes a negative index huge, so one comparison guards both ends: with 3 titles, -1
    // and 3 are both turned away.
    if (!item || size_t(index) >= _titleIds.size())
        return;
    const int64_t titleId = _titleIds[size_t(index)];
    item->SetTitle(titleId);
    item->SetSelected(titleId == SelectedTitleId);
    item->OnTapAction = {this, &TitleList::OnTap};
}

} // namespace App
