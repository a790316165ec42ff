/*
 * Fills one row for a present, both in the box and in its history. The two differ by the receive
 * button, which the scene may leave out; Initialize goes by it to choose the date, and a tap hands
 * the present in _present to OnTapReceive.
 */
#include "home/present/PresentBoxListItem.hpp"

#include "core/time/AppTimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(PresentBoxListItem)

void PresentBoxListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_icon, _itemName, _itemNum, _message, _date));
    fields.BindOptional(NAMED(_receiveButton));
}

void PresentBoxListItem::WhenCreated()
{
    // _present is read at the tap, so a reused row hands over the present it shows now.
    UIUtil::AddListener(_receiveButton, {this, [this] { OnTapReceive(_present); }});
}

void PresentBoxListItem::Initialize(const Ref<PresentInfo>& present)
{
    _present = present;
    // A present without an item shows no icon and no number; its message and date are still set.
    UIUtil::SetDisplay(_icon, bool(present->Item));
    if (present->Item)
        _icon->Initialize(present->Item, false);
    _itemName->Text = GetItemName(present->Item, Master());
    _itemNum->Text = present->Item ? std::to_string(present->Item->ItemCount) : "";
    _message->Text = present->Message;
    const bool isWaiting = bool(_receiveButton);
    const auto date = isWaiting ? present->ExpirationDate : present->ReceiveDate;
    _date->Text = date ? AppTimeUtil::GetYmdHmString(*date) : "";
}

} // namespace App
