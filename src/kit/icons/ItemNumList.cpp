/*
 * Adds up item counts by type and keeps one icon for each type in a grid. SetNum finds or makes
 * the entry, then sorts and redraws them all; Clear destroys the icons and empties the list. The
 * size queries work from the number of entries, so ask them after the last SetNum.
 */
#include "kit/icons/ItemNumList.hpp"

#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ItemNumList)

void ItemNumList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_layoutRect, _layoutGroup, _srcItem));
    fields.BindOptional(NAMED(_noItem));
}

void ItemNumList::SetNum(int64_t num, MstItemTypeEnum itemType, int64_t itemId)
{
    if (!_layoutRect || !_srcItem)
        return;
    UIUtil::SetDisplay(_noItem, num <= 0);
    // Only the type is compared: 3 of id 5 and then 2 of id 9, both of one type, make one entry
    // with Num 5 and ItemId 5.
    const auto found = std::ranges::find(_infos, itemType, &ItemInfo::ItemType);
    if (found == _infos.end())
        _infos.push_back({num, itemId, itemType, Instantiate<CommonItemIcon>(_srcItem, _layoutRect)});
    else
        found->Num += num;

    std::ranges::stable_sort(_infos, {}, &ItemInfo::ItemType);
    for (const ItemInfo& info : _infos)
    {
        if (!info.Icon)
            continue;
        UIUtil::SetDisplay(info.Icon, true);
        // Moving each icon to the end in turn leaves them in the order of the sorted list.
        info.Icon->GetSceneObject()->SetSiblingIndex(int(_layoutRect->Children().size()) - 1);
        info.Icon->SetType(info.ItemType, info.ItemId, info.Num);
    }
}

void ItemNumList::Clear()
{
    for (const ItemInfo& info : _infos)
        if (info.Icon)
            info.Icon->GetSceneObject()->Destroy();
    _infos.clear();
}

void ItemNumList::SetEmptyString(const Text& text)
{
    if (_noItem)
        UIUtil::SetText(_noItem->GetInChildren<Label>(true), text);
}

// Rounds up: 7 icons in 3 columns give 6 / 3 + 1 = 3 lines. The lower bound of 1 prevents a
// division by zero.
int ItemNumList::GetColumnNum() const { return (int(_infos.size()) - 1) / std::max(_layoutGroup->Columns, 1) + 1; }

Vector2 ItemNumList::GetLayoutCellSize() const { return {_layoutGroup->CellSize.X, float(GetColumnNum()) * 100}; }

} // namespace App
