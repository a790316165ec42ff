/*
 * Shows a monolith with its count and passes taps on. Initialize keeps the item and requests the
 * picture, which LoadingIcon loads at once or on creation.
 */
#include "kit/icons/MonolithIcon.hpp"

#include "records/master/common.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(MonolithIcon)

void MonolithIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_iconImage));
    fields.BindOptional(NAMED(_button, _base, _textBase, _frame, _numText));
}

void MonolithIcon::WhenCreated()
{
    // OnTapItem is looked up at the tap, so it can be set after creation.
    UIUtil::AddListener(_button, {this, [this] { OnTapItem(this); }});
    // Without this call an id requested before creation would never be loaded.
    LoadingIcon::WhenCreated();
}

void MonolithIcon::Initialize(const Ref<ItemModel>& item, bool dispNum, bool buttonEnable)
{
    if (!item || item->ItemType != MstItemTypeEnum::Monolith)
        return;
    _monolithItem = item;
    Request(item->ItemId);
    // Lets the frame update leave Init and begin waiting for the picture.
    _isInit = true;
    UIUtil::SetButtonInteractable(_button, buttonEnable);
    UIUtil::SetDisplay(_textBase, dispNum);
    UIUtil::SetDisplay(_numText, dispNum);
    UIUtil::SetText(_numText, std::to_string(item->ItemCount));
}

void MonolithIcon::Load(int64_t monolithId)
{
    SpriteManager::SetMonolithIcon(_iconImage, monolithId, false, _loadInfo);
}

void MonolithIcon::SetBase(bool onOff)
{
    UIUtil::SetDisplay(_base, onOff);
    UIUtil::SetDisplay(_frame, onOff);
}

} // namespace App
