/*
 * Lists what can be bought in two tabs and carries each purchase through to the end. The first
 * idle frame starts Download, which fills both lists, and UpdateItemList builds cards from the
 * list of the chosen tab. A tap on a card leads to Purchase, which renews outdated lists or goes
 * on to payment with money or gems. After a successful purchase the lists are loaded again.
 */
#include "shop/pearls/ShopGemListDialogContent.hpp"

#include "core/time/TimeUtil.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/settings/MstCommonSettingParamRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "net/api/ResCode.hpp"
#include "net/protocol/StoreReceipt.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/settings.hpp"
#include "records/master/web.hpp"
#include "shop/pearls/ShopGemPurchaseDialogs.hpp"
#include "shop/ShopManager.hpp"
#include "shop/ShopQuestion.hpp"

namespace App
{

HOVRA_COMPONENT(ShopGemListDialogContent)

namespace
{

using Words = MstMessageTypeEnum;

} // namespace

void ShopGemListDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_specialShopTab, _scrollViewContent, _emptyMessage, _itemNormal, _itemLarge, _lawButton));
}

void ShopGemListDialogContent::WhenCreated()
{
    UIUtil::SetDisplay(_emptyMessage, false);
    // Changing tabs only redraws from the lists already held; nothing is downloaded.
    _specialShopTab->OnValueChanged.Add({this, [this](bool) { UpdateItemList(); }});
    OnTap(_lawButton, {Always, [] { return WebViewManager::Open(MstWebTypeEnum::PaymentServicesAct); }});
}

void ShopGemListDialogContent::EachFrame()
{
    // A zero time means that loading hasn't begun. It is set before Do, so this branch isn't taken
    // again on the next frame.
    if (!_setupTime.Ticks && IsIdle()) // the dialog has opened
    {
        _setupTime = TimeUtil::ServerTime();
        Do({this, &ShopGemListDialogContent::Download});
    }
    DialogContent::EachFrame();
}

void ShopGemListDialogContent::Click(Dialog::ButtonType)
{
    if (IsIdle())
        _parentDialog->ForceClose();
}

// ---- what there is

Routine ShopGemListDialogContent::Download()
{
    const auto purchase = AppPurchase::Instance();
    // If the store isn't ready, the gem shop stays empty, but the special shop is still loaded.
    if (purchase->IsInitialized)
        co_yield purchase->DownloadAllProducts();
    _gemShop = purchase->IsInitialized ? ShopGemSaleList::LoadGemShopSaleList(purchase->Products)
                                       : ShopGemSaleList::SaleList();
    _specialShop = ShopGemSaleList::LoadSpecialShopSaleList();
    UpdateItemList();
}

void ShopGemListDialogContent::UpdateItemList()
{
    // Walks a copy of the children, since destroying a card may change the list it hangs in.
    for (SceneObject* card : std::vector(_scrollViewContent->Children()))
        card->Destroy();
    const auto& list = _specialShopTab->IsOn() ? _specialShop : _gemShop;
    for (const auto& goods : list)
    {
        const auto card =
            Instantiate<ShopGemListItem>(goods.IsBundleSale ? _itemLarge : _itemNormal, _scrollViewContent);
        card->Initialize(goods);
        // The goods are captured by value, because a purchase can outlast the list entry: both
        // RenewMasterData and Download replace the lists while it is running.
        card->OnTapBuyButton = {this, [this, goods] { Do({this, [this, goods] { return Purchase(goods); }}); }};
        card->OnTapInfoButton = {
            this, [this, goods] { Do({this, [this, goods] { return ShowInformation(goods.PurchaseRecord); }}); }};
    }
    UIUtil::SetDisplay(_emptyMessage, list.empty());
}

bool ShopGemListDialogContent::NeedsRenewal() const
{
    constexpr int64_t TicksPerMillisecond = TicksPerSecond / 1000;
    const int64_t interval = GetLongParam(Master(), MstCommonSettingTypeEnum::ShopRenewMasterDataIntervalMsec, 1, 0);
    // The setting is in milliseconds and the clock in ticks. An interval of 60000 makes the lists
    // outdated a minute after _setupTime; zero or less turns renewal off.
    return interval > 0 && (TimeUtil::ServerTime() - _setupTime).Ticks >= interval * TicksPerMillisecond;
}

// Any answer of the server brings new design data along, if there are any.
Routine ShopGemListDialogContent::RenewMasterData()
{
    co_yield DialogManager::OpenNotice("", Message::Get(Words::ShopRenewMasterData));
    // The old cards go before the server is asked, so nothing outdated can be tapped in the
    // meantime.
    _gemShop.clear();
    _specialShop.clear();
    UpdateItemList();
    // The history itself isn't used here; the request is made for the data that comes with the
    // answer. The clock restarts only on success, and a failure closes the dialog.
    if (IsSuccess(co_await Hub<ShopAndFriends>()->SendShopGemHistory()))
    {
        _setupTime = TimeUtil::ServerTime();
        co_yield Download();
        co_return;
    }
    co_yield DialogManager::OpenErrorModal(Message::Get(Words::ShopRenewMasterDataError));
    _parentDialog->ForceClose();
}

// ---- buying

Routine ShopGemListDialogContent::Purchase(ShopGemListItem::InitParameter goods)
{
    // Renewal takes the place of the purchase, so the player has to choose again from the new
    // cards.
    if (NeedsRenewal())
        return RenewMasterData();
    return goods.PurchaseRecord ? PurchaseForMoney(goods.PurchaseRecord) : PurchaseForGems(goods.ExchangeRecord);
}

Routine ShopGemListDialogContent::PurchaseForMoney(Ref<const MstPurchaseRecord> product)
{
    // The callback holds a copy of this Answer that shares its value, so what it writes can be
    // read here once Buy has ended. If it isn't called, the lists stay as they are.
    const Answer<bool> isBought;
    const auto purchase = AppPurchase::Instance();
    purchase->BuyCallback = {Always, [isBought](const List<Ref<ItemModel>>&, int64_t) { *isBought = true; }};
    co_yield purchase->Buy(GetStoreProductId(product->ProductId));
    if (*isBought)
        co_yield Download();
}

Routine ShopGemListDialogContent::PurchaseForGems(Ref<const MstShopExchangeItemRecord> goods)
{
    // The count lives outside the loop's body, so a player who turns back at the confirmation
    // finds the last chosen quantity again.
    for (int64_t count = 1;;)
    {
        const Answer<int64_t> chosen;
        const auto question =
            MakeShopQuestion(Message::Get(Words::ShopConfirmTitle), "shop/ShopGemQuantityConfirmDialogContent");
        question->OnSetupCustomContent = {Always, [goods, count, chosen](SceneObject* object)
            {
                const auto content = object->Get<ShopGemQuantityConfirmDialogContent>();
                content->OnClickAction = chosen;
                content->Initialize(goods, count);
            }};
        co_yield DialogManager::OpenModal(question);
        count = *chosen;
        // A count below one means that no quantity was chosen, which ends the purchase.
        if (count < 1)
            co_return;

        const ShopExchangeData data(goods, count);
        // Shows single items and not sets: 3 sets of 10 read as 30.
        const std::string itemInfo = Message::Get(Words::ShopNameAndCount,
            {GetItemName(data.Exchange.ItemModel, Master()), StringExtensions::WithComma(count * goods->ItemCount)});
        // Confirm also gives something other than Yes when the gems don't suffice, and that leads
        // back to the quantity too.
        if (co_await Confirm(data, itemInfo) != Dialog::ButtonType::Yes)
            continue;
        const auto answer = co_await Hub<ShopAndFriends>()->SendShopExchange(data);
        co_yield DialogManager::TellFailure(answer);
        if (!IsSuccess(answer))
            co_return;
        co_yield ShopManager::ShowPurchaseSuccessDialog(itemInfo);
        co_yield Download();
        co_return;
    }
}

Reply<Dialog::ButtonType> ShopGemListDialogContent::Confirm(ShopExchangeData data, std::string itemInfo)
{
    const GemPurse held = GemPurse::Held();
    const GemPurse left =
        held.After(data.NeedItemCount(), data.Record->NeedItemId == int64_t(MstBasicItemIdEnum::FreeGem));
    // Answers without opening a dialog; PurchaseForGems treats None like a refusal.
    if (!left.IsEnough())
        return Dialog::ButtonType::None;
    const auto question = MakeShopQuestion(Message::Get(Words::ShopConfirmTitle), "shop/ShopGemPurchaseDialogContent");
    question->ButtonInfos[Dialog::ButtonType::Yes] = {.Text = Message::Get(Words::ShopConfirmYesButton), .Mute = true};
    question->InitializeContent<ShopGemPurchaseDialogContent>(itemInfo, held, left);
    return DialogManager::Ask(question);
}

Routine ShopGemListDialogContent::ShowInformation(Ref<const MstPurchaseRecord> product)
{
    const auto dialog = MakeRef<Dialog::Setting>(
        Message::Get(Words::AboutInfoTitle, {product->StoreName}), "shop/ShopGemMatterDialogContent");
    // There is nothing to decide here, so the dialog's one button closes it.
    dialog->EnableButtonTextOkToClose = true;
    dialog->InitializeContent<ShopGemMatterDialogContent>(product);
    return DialogManager::OpenModal(dialog);
}

} // namespace App
