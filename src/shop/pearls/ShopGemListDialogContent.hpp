#pragma once
#include "dialogs/DialogContent.hpp"
#include "hub/shop/ShopExchangeData.hpp"
#include "shop/pearls/ShopGemSaleList.hpp"
#include "ui/AppToggle.hpp"

namespace App
{

// Gems for money, and things for gems: shop/ShopGemListDialogContent.json
class ShopGemListDialogContent final : public DialogContent
{
private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void Click(Dialog::ButtonType type) override;

    Routine Download(); // what there is now
    void UpdateItemList();
    Routine RenewMasterData();
    bool NeedsRenewal() const;

    Routine Purchase(ShopGemListItem::InitParameter goods);
    Routine PurchaseForMoney(Ref<const MstPurchaseRecord> product);
    Routine PurchaseForGems(Ref<const MstShopExchangeItemRecord> goods);
    Reply<Dialog::ButtonType> Confirm(ShopExchangeData data, std::string itemInfo);
    Routine ShowInformation(Ref<const MstPurchaseRecord> product);

    Handle<AppToggle> _specialShopTab; // the other one is on when this one isn't
    Handle<SceneObject> _scrollViewContent, _emptyMessage;
    Ref<const Template> _itemNormal, _itemLarge;
    Handle<AppButton> _lawButton;

    ShopGemSaleList::SaleList _gemShop, _specialShop;
    Time _setupTime; // when the lists were made, on the server's clock; they don't hold for ever
};

} // namespace App
