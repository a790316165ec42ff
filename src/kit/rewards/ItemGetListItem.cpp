/*
 * Fills one row with an item's icon, name and count; for a null item the icon is hidden and the
 * count blanked, so nothing of an earlier item stays there.
 */
#include "kit/rewards/ItemGetListItem.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ItemGetListItem)

void ItemGetListItem::Initialize(const Ref<ItemModel>& item)
{
    UIUtil::SetDisplay(_icon, bool(item));
    if (item)
        _icon->Initialize(item, false, false, false);
    UIUtil::SetText(_itemName, GetItemName(item, Master()));
    UIUtil::SetText(_itemNum, item ? std::to_string(item->ItemCount) : "");
}

} // namespace App
