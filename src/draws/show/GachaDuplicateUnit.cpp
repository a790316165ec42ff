/*
 * Presents a unit that the player already has, with the items given in its place. Prepare first
 * mutes the tracks that do not fit the kind and rank, then fills the item slots and last brings in
 * the figure. Only a style has items to show.
 */
#include "draws/show/GachaDuplicateUnit.hpp"

#include "records/master/common.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(GachaDuplicateItem)
HOVRA_COMPONENT(GachaDuplicateUnit)

void GachaDuplicateItem::Initialize(const Ref<ItemModel>& item)
{
    _item->ShowReward(item);
    UIUtil::Restart(_animation, item->ItemType == MstItemTypeEnum::StarOfFate ? "StarOfFate" : "Default");
}

void GachaDuplicateUnit::Bind(SceneFields& fields)
{
    GachaProduction::Bind(fields);
    fields.Bind(NAMED(_spineParent, _spiritParent, _duplicateItems));
}

void GachaDuplicateUnit::Prepare(const GachaOpenData& unit)
{
    _director->SetMute("Pat_SpiritOnly", unit.IsStyle());
    const int rank = unit.GetRank();
    // For ranks 0 to 2 one group stays audible and visible: rank 1 mutes Rarity01 and Rarity03 and
    // leaves Rarity02.
    _director->SetMuteTrackGroup("Rarity01", rank != 0);
    _director->SetMuteTrackGroup("Rarity02", rank != 1);
    _director->SetMuteTrackGroup("Rarity03", rank != 2);
    // A spirit passes an empty list, which hides the slots.
    ShowItems(unit.IsStyle() ? unit.DuplicateItemModels : List<Ref<ItemModel>>());
    if (unit.IsStyle())
        ShowPerson(unit.StyleId, _spineParent);
    else
        _spiritLoader.Load(unit.SpiritId, _spiritParent, false);
}

// None for a coat that came as a coat.
void GachaDuplicateUnit::ShowItems(const List<Ref<ItemModel>>& items)
{
    // all_of is true for an empty list, so that too counts as nothing to show. A mixed list is
    // shown whole, styles included.
    const bool isShown =
        !std::ranges::all_of(items, [](const auto& item) { return item->ItemType == MstItemTypeEnum::Style; });
    // Runs over the slots, not the items, so that unused slots are hidden. Items beyond the last
    // slot are not shown.
    for (size_t i = 0; i < _duplicateItems.size(); ++i)
    {
        const bool isFilled = isShown && i < items.size();
        UIUtil::SetDisplay(_duplicateItems[i], isFilled);
        if (isFilled)
            _duplicateItems[i]->Initialize(items[i]);
    }
}

} // namespace App
