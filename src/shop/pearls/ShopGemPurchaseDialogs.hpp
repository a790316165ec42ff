/*
 * Declares the contents of the gem shop's dialogs for choosing a number, confirming a purchase and
 * looking at what it brings. Each is filled once through Initialize, and the two that ask
 * something override Click to act on the button.
 */
#pragma once
#include "hub/item/GemPurse.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "shop/ShopCountDialogContent.hpp"

namespace App
{

// How many to buy for gems: shop/ShopGemQuantityConfirmDialogContent.json
class ShopGemQuantityConfirmDialogContent final : public ShopCountDialogContent
{
public:
    Callback<void(int64_t count)> OnClickAction; // 0: none

    void Initialize(const Ref<const MstShopExchangeItemRecord>& record, int64_t requestCount);

private:
    void Bind(SceneFields& fields) override;
    // Refreshes the numbers only; the shortage signs and the Yes button stay as Initialize set
    // them.
    void ShowCount(const ShopExchangeData& data) override;
    void Click(Dialog::ButtonType type) override;

    Handle<Label> _currentNum, _selectNum, _maximumNum, _gemBeforeNum, _gemAfterNum;
    Handle<SceneObject> _shortageSign, _shortageMessage;
    Handle<ItemModelIcon> _itemIcon;
};

// The last question, with what is left of the gems: shop/ShopGemPurchaseDialogContent.json
class ShopGemPurchaseDialogContent final : public DialogContent
{
public:
    // Both purses come from the caller, and nothing is calculated or checked here.
    void Initialize(const std::string& itemInfo, GemPurse before, GemPurse after);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_infoMessage, _payGemBeforeNum, _payGemAfterNum, _freeGemBeforeNum, _freeGemAfterNum));
    }
    // Plays the buying sound on Yes; the purchase itself is not started here.
    void Click(Dialog::ButtonType type) override;

    Handle<Label> _infoMessage, _payGemBeforeNum, _payGemAfterNum, _freeGemBeforeNum, _freeGemAfterNum;
};

// Some of what a purchase brings, below a heading.
class ShopGemMatterDialogListItem final : public QelComponent
{
public:
    void Initialize(const std::string& title, const std::vector<Ref<ItemModel>>& items); // hidden without any

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_title, _detail)); }

    Handle<Label> _title, _detail;
};

// All that a purchase brings: shop/ShopGemMatterDialogContent.json
class ShopGemMatterDialogContent final : public DialogContent
{
public:
    // The record must not be null, as it is dereferenced at once.
    void Initialize(const Ref<const MstPurchaseRecord>& purchaseRecord);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_prompt, _bonus, _daily, _notesMessage)); }

    // Goods, extras and daily items, each hidden on its own when it has nothing to list.
    Handle<ShopGemMatterDialogListItem> _prompt, _bonus, _daily;
    Handle<Label> _notesMessage;
};

} // namespace App
