/*
 * Runs the dialog that asks how many units of a shop row to trade, sends the trade and shows its
 * outcome. Make builds the dialog around one master row, and Initialize fills in what stays the
 * same while ShowCount rewrites what depends on the chosen amount. For stars of fate, a second
 * panel tells how far the purchase brings a style towards its next step. A press on Yes leads into
 * Exchange, which checks for room, sends the request, shows the result dialog and closes this one.
 * The smaller contents at the end show the price steps and the before and after counts, and keep
 * no link back to the confirm dialog.
 */
#include "shop/exchange/ShopExchangeConfirmDialogContent.hpp"

#include "base/Format.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/player/StockDef.hpp"
#include "data/rules/shop/MstShopExchangeExtensions.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/user/ItemSubParams.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/ItemCountCautionDialogContent.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/shop.hpp"
#include "shop/exchange/ShopRefreshManager.hpp"
#include "shop/exchange/ShopSequence.hpp"
#include "shop/ShopUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ShopExchangeConfirmDialogContent)
HOVRA_COMPONENT(ShopExchangeRate)
HOVRA_COMPONENT(ShopExchangeRateDialogContent)
HOVRA_COMPONENT(ShopExchangeResultDialogContent)

Ref<Dialog::Setting> ShopExchangeConfirmDialogContent::Make(const Ref<const MstShopExchangeItemRecord>& record)
{
    const auto dialog = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::ShopExchangeTitle), "shop/ShopExchangeConfirmDialogContent");
    dialog->SetYesNo(MstMessageTypeEnum::ShopExchange, MstMessageTypeEnum::Cancel);
    // With auto close off, a press on Yes leaves the dialog standing while Exchange runs; Click
    // and Exchange close it themselves through ForceClose.
    dialog->EnableAutoClose = false;
    dialog->InitializeContent<ShopExchangeConfirmDialogContent>(record);
    return dialog;
}

void ShopExchangeConfirmDialogContent::Bind(SceneFields& fields)
{
    // The base binds its own fields first; this class adds only the ones it declares.
    ShopCountDialogContent::Bind(fields);
    fields.Bind(NAMED(_message, _needOriginalNum, _exchangeOriginalNum, _needNum, _exchangeNum, _needCurrentNum,
        _needTotalNum, _exchangeBeforeNum, _exchangeAfterNum, _rarityBreakTitle, _rarityBreakNum, _rateNum));
    fields.Bind(NAMED(_rateButton, _exchangeNumRoot, _rarityBreakRoot, _needItemModelIcon, _exchangeItemModelIcon,
        _restItemModelIcon));
}

void ShopExchangeConfirmDialogContent::WhenCreated()
{
    ShopCountDialogContent::WhenCreated();
    OnTap(_rateButton, {this, &ShopExchangeConfirmDialogContent::ShowRates});
}

void ShopExchangeConfirmDialogContent::Initialize(Ref<const MstShopExchangeItemRecord> record)
{
    // The record has to be stored before anything else here, since ShowStarOfFate and
    // GetRarityBreakText read it through _record.
    _record = std::move(record);
    const auto& master = Master();
    // Worked out for a single unit, which is enough for names, icons, present counts and the price
    // of the first trade.
    const ShopExchangeData data(_record, 1);
    UIUtil::SetText(_message,
        Message::Get(MstMessageTypeEnum::ShopExchangeConfirm, {data.Need.OneLineName, data.Exchange.OneLineName}));
    UIUtil::SetText(_needOriginalNum, Format("{0:#,0}", {data.Need.BeforeCount}));
    UIUtil::SetText(_exchangeOriginalNum, Format("{0:#,0}", {data.Exchange.BeforeCount}));
    UIUtil::SetText(_exchangeBeforeNum, data.ExchangeNoLimit ? "-" : std::to_string(data.BeforeExchangeCount));
    // This must come before the counter is updated: GetRarityBreakText, which ShowCount calls,
    // reads the target and the star count that are set here.
    ShowStarOfFate();
    UpdateCounter();
    _needItemModelIcon->Initialize(data.Need.ItemModel, false);
    for (const auto& icon : {_exchangeItemModelIcon, _restItemModelIcon})
        icon->Initialize(data.Exchange.ItemModel, false);
    // The Id of an item row is the id of the exchange it belongs to, so it can look up the shop
    // record. The price steps are offered only for the stardust exchange.
    UIUtil::SetDisplay(
        _rateButton, ShopUtil::IsStarDustExchange(master.Get<MstShopExchangeRecord>().Get(_record->Id).get(), master));
    // Yes can be pressed only if the player holds at least the price of one unit; with a price of
    // 30, a holding of 29 disables it and 30 enables it.
    _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes, data.Need.BeforeCount >= data.CurrentRate);
}

void ShopExchangeConfirmDialogContent::ShowCount(const ShopExchangeData& data)
{
    // The same price stands in two places of the layout, so both labels are written together and
    // can't drift apart.
    for (const auto& price : {_needNum, _rateNum})
        UIUtil::SetText(price, Format("{0:#,0}", {data.CurrentRate}));
    // A row without a limit has no remaining count, so a dash stands in, as it does for the count
    // before the trade.
    UIUtil::SetText(_exchangeAfterNum, data.ExchangeNoLimit ? "-" : std::to_string(data.AfterExchangeCount));
    UIUtil::SetText(_exchangeNum, Format("{0:#,0}", {data.ExchangeItemCount()}));
    UIUtil::SetText(_needCurrentNum, Format("{0:#,0}", {data.NeedItemCount()}));
    UIUtil::SetText(_needTotalNum, Format("/{0:#,0}", {data.NeedItemMaxCount}));
    // The text is built again on each call because it depends on _requestCount.
    UIUtil::SetText(_rarityBreakNum, GetRarityBreakText());
}

// ---- stars of fate: what they are for

void ShopExchangeConfirmDialogContent::ShowStarOfFate()
{
    const auto& master = Master();
    // Goods of other types get style id 0, which keeps the star panel hidden further down.
    const int64_t styleId = _record->ItemType == MstItemTypeEnum::StarOfFate ? _record->ItemId : 0;
    const auto style = GetStyleData(&Hub()->User(), styleId);
    _starOfFateCount = GetCurrentStarOfFate(styleId);
    auto title = MstMessageTypeEnum::ShopJoinOrder;
    // The player has the style and can still pay stars into it: the target is the step after the
    // current one. At step 3 the next is 4 and takes the normal title; at step 4 the next is 5 and
    // takes the other one.
    if (style && !IsPayMaxStarOfFate(style, master))
    {
        const int64_t next = GetUseStarOfFateStepRarityId(style, master) + 1;
        _targetOpenRarityNeedNum = GetNeedStarOfFate(style, master, next);
        title = next > 4 ? MstMessageTypeEnum::ShopRarityBreakQuestMaxOpen
                         : MstMessageTypeEnum::ShopRarityBreakQuestNormalOpen;
    }
    else if (!style && GetJoinOrderShopRecord(master, styleId, TimeUtil::ServerTime()))
    {
        // Without the style, the target is what joining takes, and the title keeps its initial
        // value. _joinOrder also selects the closing words in GetRarityBreakText.
        _targetOpenRarityNeedNum = GetNeedJoinOrderStarOfFate(styleId);
        _joinOrder = true;
    }
    // The star panel and the plain exchange count share the dialog, and exactly one of them is
    // displayed. A style that has taken all its stars falls back to the plain count.
    const bool isShown = styleId > 0 && (_joinOrder || (style && !IsPayMaxStarOfFate(style, master)));
    UIUtil::SetDisplay(_rarityBreakRoot, isShown);
    UIUtil::SetDisplay(_exchangeNumRoot, !isShown);
    UIUtil::SetText(_rarityBreakTitle, Message::Get(title));
}

std::string ShopExchangeConfirmDialogContent::GetRarityBreakText() const
{
    // No target was set, because the goods aren't stars or the style needs no more of them.
    if (_targetOpenRarityNeedNum < 1)
        return "-";
    // Stars still missing after this trade. With a target of 100, 50 held and 10 per unit, 3 units
    // leave 100 - 30 - 50 = 20; 5 units leave 0, and the text changes to say that the step can be
    // taken.
    const int64_t rest = _targetOpenRarityNeedNum - _record->ItemCount * _requestCount - _starOfFateCount;
    if (rest > 0)
        return Message::Get(MstMessageTypeEnum::RemainingCount, {rest});
    return "<color=onPaperAccent>"
        + Message::Get(_joinOrder ? MstMessageTypeEnum::ShopCanJoin : MstMessageTypeEnum::CanOpen) + "</color>";
}

// ---- the exchange

void ShopExchangeConfirmDialogContent::Click(Dialog::ButtonType type)
{
    // Presses are dropped unless the content is idle, so Exchange starts only from the idle state.
    if (!IsIdle())
        return;
    if (type == Dialog::ButtonType::Yes)
        Do({this, &ShopExchangeConfirmDialogContent::Exchange});
    else
        _parentDialog->ForceClose();
}

Routine ShopExchangeConfirmDialogContent::Exchange()
{
    const UserData& user = Hub()->User();
    const auto& master = Master();
    const int32_t level = Hub()->GetUserLv();
    const MstItemTypeEnum type = _record->ItemType;
    // Only weapons, spirits and accessories are checked for room, and this happens before any
    // request is sent. The check takes the present stock and not the requested amount, so a trade
    // that passes may still put items in the present box.
    if ((type == MstItemTypeEnum::Weapon && StockDef::IsWeaponStockOver(master, level, int32_t(user.Weapons.size())))
        || (type == MstItemTypeEnum::Spirit && StockDef::IsSpiritStockOver(master, level, int32_t(user.Spirits.size())))
        || (type == MstItemTypeEnum::Accessory
            && StockDef::IsAccessoryStockOver(master, level, int32_t(user.Accessorys.size()))))
    {
        // If the player goes off to make room, this dialog closes; if not, it stays open with
        // nothing traded.
        if (co_await AskToMakeRoom())
            _parentDialog->ForceClose();
        co_return;
    }

    // Built before the request so that the result dialog can set the counts from before the trade
    // against those after it.
    const ShopExchangeData data(_record, _requestCount);
    const auto answer = co_await Hub<ShopAndFriends>()->SendShopExchange(data);
    if (IsSuccess(answer))
    {
        // The result comes first, and the screen for a new spirit opens only after this step. One
        // item in the present box is enough to show the no-room note.
        co_yield ShowResultDialog(data, std::ranges::any_of(answer->AddItemList, IsInPresentBox));
        // Matches only the spirit that was traded for, and only if it is new; other items in the
        // answer don't count.
        const auto isNewcomer = [&](const Ref<ItemModel>& item)
        {
            return type == MstItemTypeEnum::Spirit && item->ItemType == type && item->ItemId == _record->ItemId
                && IsNew(item);
        };
        const auto& items = answer->AddItemList;
        // Only the first match is used, so several copies of a new spirit open its screen once.
        const auto found = std::ranges::find_if(items, isNewcomer);
        if (found != items.end())
            ShopSequence::OpenSpiritNewGet(*found);
    }
    else
        co_yield DialogManager::TellFailure(answer);
    // Reached after success and failure alike. Only the branch for missing room can leave the
    // dialog open.
    _parentDialog->ForceClose();
}

Reply<bool> ShopExchangeConfirmDialogContent::AskToMakeRoom()
{
    const MstItemTypeEnum type = _record->ItemType;
    // Any answer but Yes means staying, and no other screen is opened.
    if (co_await DialogManager::Ask(ItemCountCautionDialogContent::Make(type)) != Dialog::ButtonType::Yes)
        co_return false;
    // Each type leads to the screen where its stock can be reduced. The last branch stands for
    // weapons, as Exchange asks only for the three types it checks.
    if (type == MstItemTypeEnum::Spirit)
        ShopSequence::OpenSpiritCustom();
    else if (type == MstItemTypeEnum::Accessory)
        ShopSequence::OpenAccessoryDismantle();
    else
        ShopSequence::OpenWeaponCustom();
    co_return true;
}

// The data is taken by value because a coroutine keeps only a reference to a reference parameter,
// which could dangle once it is suspended.
Routine ShopExchangeConfirmDialogContent::ShowResultDialog(ShopExchangeData data, bool isBoxed)
{
    const auto dialog = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::ShopExchangeFinishedTitle), "shop/ShopExchangeResultDialogContent");
    dialog->InitializeContent<ShopExchangeResultDialogContent>(std::move(data), isBoxed);
    co_yield DialogManager::OpenModal(dialog);
    // Done after the result dialog, and only if a manager exists. ShopExchangeList registers its
    // OnRefresh there, which rebuilds tabs and shelves.
    if (const auto shop = ShopRefreshManager::Instance())
        shop->Execute();
}

// This isn't a coroutine itself: it prepares the dialog at once and hands on the routine that
// opens it.
Routine ShopExchangeConfirmDialogContent::ShowRates()
{
    const auto dialog = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::ShopExchangeRateTitle), "shop/ShopExchangeRateDialogContent");
    dialog->InitializeContent<ShopExchangeRateDialogContent>(_record);
    return DialogManager::OpenModal(dialog);
}

// ---- the dialogs behind it

void ShopExchangeRate::Initialize(int64_t exchangeBegin, int64_t exchangeEnd, int64_t need)
{
    // An end below 1 marks a step without an upper bound and leaves its place in the text empty:
    // begin 11 and end 0 pass "11" and nothing after it.
    UIUtil::SetText(_exchangeNum,
        Message::Get(MstMessageTypeEnum::ShopExchangeRate,
            {exchangeBegin, exchangeEnd < 1 ? std::string() : std::to_string(exchangeEnd)}));
    UIUtil::SetText(_needNum, Format("{0:#,0}", {need}));
}

void ShopExchangeRateDialogContent::Initialize(Ref<const MstShopExchangeItemRecord> record)
{
    const auto& master = Master();
    // A model with just type and id is enough here, since only a name and an icon are drawn from
    // it.
    const auto item = MakeRef<ItemModel>(ItemModel{.ItemType = record->ItemType, .ItemId = record->ItemId});
    UIUtil::SetText(_name, GetItemName(item, master));
    _itemModelIcon->Initialize(item, false);
    // Rows wants a list to pair with its row objects, so the steps under this RateId are gathered
    // first. The pointers refer to the master records and own nothing.
    std::vector<const MstShopExchangeRateRecord*> steps;
    for (const auto& step : master.Get<MstShopExchangeRateRecord>().Each(record->RateId))
        steps.push_back(&step);
    _rates.Show(_rateTemplate, _rows, steps, [](ShopExchangeRate* row, const MstShopExchangeRateRecord* step)
        { row->Initialize(step->BeginCount, step->EndCount, step->NeedCount); });
}

void ShopExchangeResultDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_message, _beforeNeedNum, _afterNeedNum, _beforeExchangeNum, _afterExchangeNum, _needItemName,
        _exchangeItemName, _needItemModelIcon, _exchangeItemModelIcon, _noRoom));
}

void ShopExchangeResultDialogContent::Initialize(ShopExchangeData data, bool isBoxed)
{
    UIUtil::SetText(_message,
        Message::Get(MstMessageTypeEnum::ShopExchangeResult,
            {data.Need.OneLineName, Format("{0:#,0}", {data.NeedItemCount()}), data.Exchange.OneLineName,
                Format("{0:#,0}", {data.ExchangeItemCount()})}));
    // Shown when at least one received item went to the present box.
    UIUtil::SetDisplay(_noRoom, isBoxed);
    // Both sides have the same layout, so one helper fills the paid side and the received side
    // from their own ItemData.
    const auto show =
        [](const ShopExchangeData::ItemData& item, Label* name, Label* before, Label* after, ItemModelIcon* icon)
    {
        UIUtil::SetText(name, item.Name);
        UIUtil::SetText(before, Format("{0:#,0}", {item.BeforeCount}));
        UIUtil::SetText(after, Format("{0:#,0}", {item.AfterCount}));
        icon->Initialize(item.ItemModel, false);
        icon->SetIconBase(false);
    };
    show(data.Need, _needItemName, _beforeNeedNum, _afterNeedNum, _needItemModelIcon);
    show(data.Exchange, _exchangeItemName, _beforeExchangeNum, _afterExchangeNum, _exchangeItemModelIcon);
}

} // namespace App
