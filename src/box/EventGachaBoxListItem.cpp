/*
 * Fills one row of a prize list from a BoxItem: icon, name, amount, stock, and a note for some
 * kinds. Initialize sets each of these parts anew and keeps the lot set record, so a row can be
 * given another prize later. The info button gets its listener once, in WhenCreated, and reads
 * that record at the tap, so it hands on the prize then in the row.
 */
#include "box/EventGachaBoxListItem.hpp"

#include "core/Message.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EventGachaBoxListItem)

void EventGachaBoxListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_pickUpBadge, _baseNum, _itemModelIcon, _itemNameText, _itemNumText, _totalNumText,
        _remainNumText, _cautionText, _comIButton, _rootCanvasGroupColor, _enableColor, _disableColor));
}

void EventGachaBoxListItem::WhenCreated()
{
    UIUtil::AddListener(_comIButton, {this, [this] { OnTapInfoButton(_eventGachaLotSetRecord); }});
}

void EventGachaBoxListItem::Initialize(const BoxItem& boxItem, bool isBox)
{
    const auto& item = boxItem.ItemModel;
    _eventGachaLotSetRecord = boxItem.LotSetRecord;
    UIUtil::SetDisplay(_baseNum, isBox);
    UIUtil::SetDisplay(_pickUpBadge, boxItem.LotSetRecord->PickupFlag == 1);
    UIUtil::SetDisplay(_comIButton, item->ItemType == MstItemTypeEnum::Weapon);
    _itemModelIcon->Initialize(item, false);
    UIUtil::SetText(_itemNameText, GetItemName(item, Master()));
    _itemNumText->SetText(std::to_string(item->ItemCount));
    // A prize with a LotCount of 20 of which 3 remain reads "3" in one label and "/20" in the
    // other.
    UIUtil::SetText(_totalNumText, "/" + std::to_string(boxItem.LotSetRecord->LotCount));
    UIUtil::SetText(_remainNumText, std::to_string(boxItem.RemainCount));
    _rootCanvasGroupColor->color = boxItem.RemainCount < 1 ? _disableColor : _enableColor;
    SetCautionText(item->ItemType);
}

void EventGachaBoxListItem::SetCautionText(MstItemTypeEnum type)
{
    const bool isWeapon = type == MstItemTypeEnum::Weapon;
    UIUtil::SetDisplay(_cautionText, isWeapon || type == MstItemTypeEnum::Style);
    // Anything but a weapon gets the style message here; for kinds other than Style it stays out
    // of sight, as the label was hidden just above.
    UIUtil::SetText(_cautionText,
        Message::Get(
            isWeapon ? MstMessageTypeEnum::MsgInfoWeaponLottery : MstMessageTypeEnum::MsgInfoJoinOrderSameStyle));
}

} // namespace App
