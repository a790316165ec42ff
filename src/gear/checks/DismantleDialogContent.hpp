#pragma once
#include "gear/checks/CheckDialogContent.hpp"
#include "gear/checks/DismantleYield.hpp"
#include "kit/cells/SpiritListItem.hpp"
#include "kit/lists/ItemListEntry.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

#include <array>

namespace App
{

// Base of the questions before gear is taken apart: what it is, and what it gives.
class DismantleDialogContent : public CheckDialogContent
{
protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_endlessGrid, _yield)); }
    void ShowItems(List<ItemListEntry> items);
    // What spirits leave, by size: small, medium, large, extra large.
    static void ShowSpiritMaterials(const List<Ref<SpiritData>>& spirits, const std::array<Handle<Label>, 4>& nums);
    const List<ItemListEntry>& GetItems() const { return _items; }
    bool IsHighRarity() const; // one of them, at least

    SpiritListItem::DispParam _spiritParam = SpiritListItem::DispParam::Level; // stands below spirits

private:
    bool IsEmpty() const override { return _items.empty(); }
    std::string GetCaution() const override;
    void OnUpdateItem(int index, SceneObject* cell) const;

    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<DismantleYieldView> _yield;
    List<ItemListEntry> _items;
};

} // namespace App
