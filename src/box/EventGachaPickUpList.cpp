/*
 * Shows the pickup prizes of a box in a fixed row of slots. The list takes the box's contents from
 * the player's data, keeps those flagged as pickup and hands each to an item, which greys itself
 * and shows its mark once none remain.
 */
#include "box/EventGachaPickUpList.hpp"

#include "box/BoxItem.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "hub/HubBase.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EventGachaPickUpListItem)
HOVRA_COMPONENT(EventGachaPickUpList)

void EventGachaPickUpListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_itemModelIcon, _itemNumText, _canvasGroupColor, _completeMark, _enableColor, _disableColor));
}

void EventGachaPickUpListItem::Initialize(const Ref<ItemModel>& itemModel, int64_t remainNum)
{
    _itemModelIcon->Initialize(itemModel);
    UIUtil::SetText(_itemNumText, std::to_string(remainNum));
    UIUtil::SetDisplay(_completeMark, remainNum < 1);
    _canvasGroupColor->color = remainNum < 1 ? _disableColor : _enableColor;
}

void EventGachaPickUpList::Initialize(const MstEventGachaRecord* gacha)
{
    // No gacha, or no player data for it, gives an empty list, which hides the whole component.
    const auto box = gacha ? GetEventGachaData(&Hub()->User(), gacha->Id) : nullptr;
    auto prizes = box ? GetBoxItems(gacha, *box) : std::vector<BoxItem>();
    std::erase_if(prizes, [](const BoxItem& prize) { return prize.LotSetRecord->PickupFlag != 1; });
    UIUtil::SetDisplay(this, !prizes.empty());
    // The slots come from the scene and are not added to: with 2 prizes and 4 slots the last two
    // are hidden, and prizes beyond the last slot are not shown.
    for (size_t i = 0; i < _pickUpListItem.size(); ++i)
    {
        UIUtil::SetDisplay(_pickUpListItem[i], i < prizes.size());
        if (i < prizes.size())
            _pickUpListItem[i]->Initialize(prizes[i].ItemModel, prizes[i].RemainCount);
    }
}

} // namespace App
