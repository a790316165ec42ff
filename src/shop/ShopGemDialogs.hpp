/*
 * Declares the dialog with the gem totals, the dialog with the gem history, and the row component
 * that the history's grid fills in for each visible entry.
 */
#pragma once
#include "dialogs/DialogContent.hpp"
#include "records/user/item.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// How many Pearls there are, bought and found: shop/ShopGemInventoryDialogContent.json
class ShopGemInventoryDialogContent final : public DialogContent
{
public:
    void Setup(Dialog* parentDialog) override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_sumGemText, _payGemText, _freeGemText)); }

    Handle<Label> _sumGemText, _payGemText, _freeGemText;
};

// One row of the history: when, what for, and how many paid and free gems.
class ShopGemHistoryItem final : public QelComponent
{
public:
    void Initialize(const GemHistoryData& data);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_time, _message, _paidGem, _freeGem)); }

    Handle<Label> _time, _message, _paidGem, _freeGem;
};

// Where they came from and went, the latest first: shop/ShopGemHistoryDialogContent.json
class ShopGemHistoryDialogContent final : public DialogContent
{
public:
    void Setup(Dialog* parentDialog) override;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void Click(Dialog::ButtonType type) override;
    Routine Download();
    // Called by the grid for a cell it wants filled; the index is a position in _histories.
    void OnUpdateItem(int index, SceneObject* cell);

    Handle<Label> _paidGemText, _freeGemText;
    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<SceneObject> _emptyMessage;
    Handle<AppButton> _reloadButton, _contactButton;
    // Sorted by Download(); its size must match the item count given to the grid.
    List<Ref<GemHistoryData>> _histories;
    // Set with the first download, so that EachFrame() doesn't start another.
    bool _hasAsked = false;
};

} // namespace App
