/*
 * Draws one card of the gem shop from the data it is given. Initialize fills in name, price and
 * icons, telling goods for money from goods for gems by whether there is a purchase record, and
 * leaves stock and time limits to ShowLimits. Taps are passed to callbacks that the owner of the
 * card sets.
 */
#include "shop/pearls/ShopGemListItem.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ShopGemBuyIconItem)
HOVRA_COMPONENT(ShopGemListItem)

void ShopGemBuyIconItem::Initialize(const std::string& iconName, int64_t purchaseId, const std::string& itemNum)
{
    // Each overload hides what the other one draws, so a picture and an item model don't overlap.
    UIUtil::SetDisplay(_itemModelIcon, false);
    SpriteManager::SetShopItemIcon(_itemIconImage, purchaseId, SpriteManager::GetShopItemIconPath(iconName), _loadInfo);
    UIUtil::SetDisplay(_numText, !itemNum.empty());
    UIUtil::SetText(_numText, itemNum);
}

void ShopGemBuyIconItem::Initialize(const Ref<ItemModel>& itemModel)
{
    UIUtil::SetDisplay(_itemIconImage, false);
    UIUtil::SetDisplay(_numText, false);
    _itemModelIcon->Initialize(itemModel, false);
}

// ---- the card

void ShopGemListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_itemName, _itemDescriptionText, _stockNumText, _stockNumMonthlyText, _limitTimeText, _periodText,
        _itemPrice, _normalBase, _recommendedBase, _recommendedBadge, _stockNumObj, _stockNumMonthlyObj, _limitTimeObj,
        _priceGemIcon));
    fields.Bind(NAMED(_buyIconPrimary, _infoButton, _purchaseButton));
    // Optional, so a template without a second icon still binds. Initialize fills it only for
    // bundles.
    fields.BindOptional(NAMED(_buyIconSecondary));
}

void ShopGemListItem::WhenCreated()
{
    // The callbacks are read at the tap, since the owner can set them only after the card has been
    // created.
    UIUtil::AddListener(_purchaseButton, {this, [this] { OnTapBuyButton(); }});
    UIUtil::AddListener(_infoButton, {this, [this] { OnTapInfoButton(); }});
}

void ShopGemListItem::Initialize(const InitParameter& initParam)
{
    const auto& purchase = initParam.PurchaseRecord;
    UIUtil::SetDisplay(_recommendedBase, initParam.IsRecommend);
    UIUtil::SetDisplay(_normalBase, !initParam.IsRecommend);
    UIUtil::SetText(_itemName, initParam.ProductName);
    UIUtil::SetText(_itemPrice, initParam.Price);
    UIUtil::SetDisplay(_priceGemIcon, !purchase);
    UIUtil::SetDisplay(_infoButton, purchase);
    ShowLimits(initParam);

    // A purchase without an icon of its own falls back to the item model, as goods for gems do.
    if (purchase && !purchase->IconName.empty())
        _buyIconPrimary->Initialize(purchase->IconName, purchase->Id);
    else
        _buyIconPrimary->Initialize(initParam.ItemModel);
    // Paid gems in a bundle get the second icon. Such a bundle must come with a purchase record,
    // because its id is read below.
    const bool hasGems = initParam.IsBundleSale && initParam.IncludePayGemNum > 0;
    UIUtil::SetDisplay(_buyIconSecondary, hasGems);
    if (hasGems)
        _buyIconSecondary->Initialize(
            PayGemIconName, purchase->Id, StringExtensions::WithComma(initParam.IncludePayGemNum));
}

void ShopGemListItem::ShowLimits(const InitParameter& initParam)
{
    using enum InitParameter::TimeLimit;
    // A StockMax of zero means unlimited. A stock display takes the badge's place: recommended
    // goods with a monthly stock of 3 show the monthly counter and no badge, but keep the
    // recommended background.
    const bool isLimited = initParam.StockMax > 0;
    UIUtil::SetDisplay(_recommendedBadge, initParam.IsRecommend && !isLimited);
    UIUtil::SetDisplay(_stockNumObj, isLimited && !initParam.IsMonthly);
    UIUtil::SetDisplay(_stockNumMonthlyObj, isLimited && initParam.IsMonthly);
    // The counter shows StockMax, while StockCount goes into the rule text below.
    UIUtil::SetText(initParam.IsMonthly ? _stockNumMonthlyText : _stockNumText, std::to_string(initParam.StockMax));
    UIUtil::SetDisplay(_itemDescriptionText, isLimited);
    UIUtil::SetText(_itemDescriptionText, Message::Get(MstMessageTypeEnum::ShopRuleCount, {initParam.StockCount}));

    // Goods that are still to come show the time left and a note, and can't be bought yet. Other
    // time limits show the time but leave the button usable.
    const bool isWaiting = initParam.LimitType == UntilAvailable;
    UIUtil::SetDisplay(_limitTimeObj, initParam.LimitType != NoLimit);
    UIUtil::SetText(_limitTimeText, initParam.TimeLeft);
    UIUtil::SetDisplay(_periodText, isWaiting);
    UIUtil::SetText(_periodText, Message::Get(MstMessageTypeEnum::ShopUntilAvailablePurchase));
    UIUtil::SetButtonInteractable(_purchaseButton, !isWaiting);
}

} // namespace App
