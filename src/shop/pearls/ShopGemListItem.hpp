#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "records/master/shop.hpp"

namespace App
{

// A picture that the shop has of its own, perhaps with a number, or the icon of whatever is for sale.
class ShopGemBuyIconItem final : public QelComponent
{
public:
    void Initialize(const std::string& iconName, int64_t purchaseId, const std::string& itemNum = {});
    void Initialize(const Ref<ItemModel>& itemModel);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_itemIconImage));
        fields.BindOptional(NAMED(_itemModelIcon, _numText));
    }

    Handle<Image> _itemIconImage;
    Handle<ItemModelIcon> _itemModelIcon;
    Handle<Label> _numText;
    SpriteManager::LoadInfo _loadInfo;
};

// What can be bought, as a card: shop/GemListItem.json, and shop/GemListItemLarge.json for several things in one.
class ShopGemListItem final : public QelComponent
{
public:
    static constexpr const char* PayGemIconName = "Shop_Gem01_001";

    struct InitParameter
    {
        enum class TimeLimit
        {
            NoLimit,
            SellByDate,
            UntilAvailable // it was bought a short while ago
        };

        Ref<const MstPurchaseRecord> PurchaseRecord; // for money; or
        Ref<const MstShopExchangeItemRecord> ExchangeRecord; // for gems
        Ref<Shared::ItemModel> ItemModel;
        std::string ProductName, Price, TimeLeft;
        bool IsRecommend = false, IsBundleSale = false, IsMonthly = false;
        int64_t StockMax = 0, StockCount = 0; // how many there are for each player, and how many are left; or no limit
        TimeLimit LimitType = TimeLimit::NoLimit;
        int64_t IncludePayGemNum = 0;
    };

    Callback<void()> OnTapBuyButton, OnTapInfoButton;

    void Initialize(const InitParameter& initParam);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowLimits(const InitParameter& initParam);

    Handle<Label> _itemName, _itemDescriptionText, _stockNumText, _stockNumMonthlyText, _limitTimeText, _periodText,
        _itemPrice;
    Handle<SceneObject> _normalBase, _recommendedBase, _recommendedBadge, _stockNumObj, _stockNumMonthlyObj,
        _limitTimeObj, _priceGemIcon;
    Handle<ShopGemBuyIconItem> _buyIconPrimary, _buyIconSecondary;
    Handle<AppButton> _infoButton, _purchaseButton;
};

} // namespace App
