/*
 * Fills a window with an item's icon, name, count and description; a tap on the touch block only
 * calls onClose, so taking the window away is up to the caller.
 */
#include "kit/results/CommonItemInfoWindow.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonItemInfoWindow)

void CommonItemInfoWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_touchBlock, _itemIcon, _itemNameText, _itemNumText, _itemDescriptionText));
}

void CommonItemInfoWindow::Initialize(
    const Ref<ItemModel>& itemModel, const std::string& description, Callback<void()> onClose)
{
    _onClose = std::move(onClose);
    _itemIcon->Initialize(itemModel, false);
    UIUtil::SetText(_itemNameText, GetItemName(itemModel, Master()));
    UIUtil::SetText(_itemNumText, std::to_string(itemModel->ItemCount));
    UIUtil::SetText(_itemDescriptionText, description);
    // Without this, a second Initialize would add to the listeners, and one tap would also call
    // the earlier onClose.
    UIUtil::RemoveAllListeners(_touchBlock);
    UIUtil::AddListener(_touchBlock, _onClose);
}

} // namespace App
