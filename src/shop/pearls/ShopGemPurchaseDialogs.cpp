/*
 * Fills three dialogs of the gem shop: one asks how many to buy, one shows the free and paid gems
 * before and after, and one lists what a purchase contains. The first two take the player's answer
 * in Click, and the quantity dialog passes it on as a count. The contents dialog reads a purchase
 * row and hands the items of its three sections to list items, which hide themselves when empty.
 */
#include "shop/pearls/ShopGemPurchaseDialogs.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "records/master/message_ids.hpp"
#include "shop/pearls/ShopGemSaleList.hpp"

namespace App
{

HOVRA_COMPONENT(ShopGemQuantityConfirmDialogContent)
HOVRA_COMPONENT(ShopGemPurchaseDialogContent)
HOVRA_COMPONENT(ShopGemMatterDialogListItem)
HOVRA_COMPONENT(ShopGemMatterDialogContent)

using StringExtensions::WithComma;

// ---- how many

void ShopGemQuantityConfirmDialogContent::Bind(SceneFields& fields)
{
    // This override replaces the base class's Bind, so the base fields stay unbound unless it is
    // called here.
    ShopCountDialogContent::Bind(fields);
    fields.Bind(NAMED(
        _currentNum, _selectNum, _maximumNum, _gemBeforeNum, _gemAfterNum, _shortageSign, _shortageMessage, _itemIcon));
}

void ShopGemQuantityConfirmDialogContent::Initialize(
    const Ref<const MstShopExchangeItemRecord>& record, int64_t requestCount)
{
    // Worked out for a single item, so a shortage means that not even one can be paid for. With 50
    // gems and a price of 80, AfterCount is -30: the Yes button is off and the gems left are
    // hidden.
    const ShopExchangeData data(record, 1);
    const bool isShort = data.Need.AfterCount < 0;
    UIUtil::SetText(_currentNum, std::to_string(data.Exchange.BeforeCount));
    _itemIcon->Initialize(data.Exchange.ItemModel, false);
    UIUtil::SetText(_maximumNum, "/" + std::to_string(data.ExchangeLimit));
    UIUtil::SetDisplay(_shortageSign, isShort);
    UIUtil::SetDisplay(_shortageMessage, isShort);
    UIUtil::SetDisplay(_gemAfterNum, !isShort);
    _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes, !isShort);
    // The record and the count must be in place before UpdateCounter, because ShowCount prints
    // _requestCount.
    _record = record;
    _requestCount = requestCount;
    UpdateCounter();
}

void ShopGemQuantityConfirmDialogContent::ShowCount(const ShopExchangeData& data)
{
    UIUtil::SetText(_selectNum, std::to_string(_requestCount));
    UIUtil::SetText(_gemBeforeNum, std::to_string(data.Need.BeforeCount));
    UIUtil::SetText(_gemAfterNum, std::to_string(data.Need.AfterCount));
}

void ShopGemQuantityConfirmDialogContent::Click(Dialog::ButtonType type)
{
    // Every button but Yes reports 0, so the receiver must take 0 as a refusal.
    OnClickAction(type == Dialog::ButtonType::Yes ? _requestCount : 0);
}

// ---- the last question

void ShopGemPurchaseDialogContent::Initialize(const std::string& itemInfo, GemPurse before, GemPurse after)
{
    UIUtil::SetText(_infoMessage, Message::Get(MstMessageTypeEnum::ShopConfirmMessage, {itemInfo}));
    UIUtil::SetText(_freeGemBeforeNum, std::to_string(before.Free));
    UIUtil::SetText(_freeGemAfterNum, std::to_string(after.Free));
    UIUtil::SetText(_payGemBeforeNum, std::to_string(before.Paid));
    UIUtil::SetText(_payGemAfterNum, std::to_string(after.Paid));
}

void ShopGemPurchaseDialogContent::Click(Dialog::ButtonType type)
{
    if (type == Dialog::ButtonType::Yes)
        AudioManager::PlaySe(SeMap::BundleCue::Se_Buy);
}

// ---- what is in it

void ShopGemMatterDialogListItem::Initialize(const std::string& title, const std::vector<Ref<ItemModel>>& items)
{
    std::string detail;
    // The line break goes before every entry but the first, so three items give three lines and no
    // empty one at the end.
    for (const auto& item : items)
        detail += (detail.empty() ? "" : "\n")
            + Message::Get(
                MstMessageTypeEnum::ShopNameAndCount, {GetShopName(item, Master()), WithComma(item->ItemCount)});
    UIUtil::SetText(_title, title);
    UIUtil::SetText(_detail, detail);
    UIUtil::SetDisplay(this, !items.empty());
}

void ShopGemMatterDialogContent::Initialize(const Ref<const MstPurchaseRecord>& purchaseRecord)
{
    using enum MstMessageTypeEnum;
    using ShopGemSaleList::GetProductItems;
    const auto& master = Master();
    const MstPurchaseRecord& row = *purchaseRecord;
    _prompt->Initialize(Message::Get(ShopMatterPromptTitle), GetProductItems(row.ProductItemId, 0, master));
    _bonus->Initialize(Message::Get(ShopMatterBonusTitle), GetProductItems(row.ProductItemId, 1, master));
    // A DailiyBonusItemId of 0 means no daily bonus: the empty list makes the section hide itself.
    // Otherwise all its items are taken, whatever their flag.
    _daily->Initialize(Message::Get(ShopMatterDailyTitle, {row.PurchaseConditionParam}),
        row.DailiyBonusItemId ? GetProductItems(row.DailiyBonusItemId, {}, master) : std::vector<Ref<ItemModel>>());
    UIUtil::SetDisplay(_notesMessage, !row.NotesMessage.empty());
    UIUtil::SetText(_notesMessage, row.NotesMessage);
}

} // namespace App
