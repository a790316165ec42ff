/*
 * Finds the line that tells what an item is for and puts the item's name into it; a null item or
 * one without an entry gives an empty string.
 */
#include "kit/rewards/ItemUses.hpp"

#include "base/Format.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/user/item_model.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ItemUses)

std::string ItemUses::Tell(const ItemModel* item) const
{
    // The first match wins, so an entry for a single id must stand before the entry with ItemId 0
    // of the same type.
    const auto use = std::ranges::find_if(_uses, [item](const Use& use)
        { return item && use.ItemType == item->ItemType && (use.ItemId == 0 || use.ItemId == item->ItemId); });
    return use != _uses.end() ? Format(use->Text, {GetItemName(item, Master())}) : "";
}

} // namespace App
