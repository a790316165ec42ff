/*
 * Draws one row of goods and one tab button for the exchange list. Both hold a callback that their
 * Initialize replaces, while the tap listener is added once at creation, so the same object can be
 * filled again for other content. The row also updates its remaining time on each frame.
 */
#include "shop/exchange/ShopExchangeListItem.hpp"

#include "base/Format.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "engine/SceneFields.hpp"
#include "hub/shop/ShopExchangeData.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/shop.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ShopExchangeListItem)
HOVRA_COMPONENT(ShopExchangeTabButton)

void ShopExchangeListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_title, _needNum, _ownNum, _nowCount, _saleNum, _firstBonusNum, _button, _itemModelIcon,
        _needItemModelIcon, _sale, _firstBonus, _soldOut, _limitDate));
}

void ShopExchangeListItem::WhenCreated()
{
    // The action is looked up at the moment of the tap, so refilling the cell changes what it does
    // without adding a second listener.
    UIUtil::AddListener(_button, {this, [this] { _exchangeAction(); }});
}

void ShopExchangeListItem::Initialize(Ref<const MstShopExchangeItemRecord> record, Callback<void()> exchangeAction)
{
    _record = std::move(record);
    _exchangeAction = std::move(exchangeAction);
    // One unit gives the price of the next single trade.
    const ShopExchangeData data(_record, 1);
    UIUtil::SetText(_title, data.Exchange.Name);
    _itemModelIcon->Initialize(data.Exchange.ItemModel);
    _needItemModelIcon->Initialize(data.Need.ItemModel, false);
    _needItemModelIcon->SetIconBase(false);
    UIUtil::SetText(_needNum, Format("{0:#,0}", {data.CurrentRate}));
    UIUtil::SetText(_ownNum, Format("{0:#,0}", {data.Exchange.BeforeCount}));
    UIUtil::SetText(_nowCount,
        data.ExchangeNoLimit ? "-" : Message::Get(MstMessageTypeEnum::ShopRuleCount, {data.BeforeExchangeCount}));
    UIUtil::SetDisplay(_sale, _record->Sale > 0);
    UIUtil::SetText(_saleNum, std::to_string(_record->Sale));
    // The bonus mark is only for a row that hasn't been traded yet and has a bonus to give.
    UIUtil::SetDisplay(_firstBonus, !data.ExchangeCount && _record->FirstExchangeBonusCount > 0);
    UIUtil::SetText(_firstBonusNum, "+" + std::to_string(_record->FirstExchangeBonusCount));
    // An unlimited row is never sold out, whatever has been traded; with a limit of 5, the fifth
    // trade disables the button.
    const bool isSoldOut = !data.ExchangeNoLimit && data.ExchangeCount >= _record->ExchangeLimit;
    UIUtil::SetButtonInteractable(_button, !isSoldOut);
    UIUtil::SetDisplay(_soldOut, isSoldOut);
    ShowLimitDate();
}

void ShopExchangeListItem::ShowLimitDate()
{
    // The record is null until Initialize has run, and EachFrame may call this earlier. An
    // infinite end hides the time as well.
    const bool hasEnd = _record && !DateTimeDef::IsInfinity(_record->End);
    UIUtil::SetDisplay(_limitDate, hasEnd);
    const Time now = TimeUtil::ServerTime();
    // The shown end is never less than a minute ahead: with an end at 12:00:00 and the time at
    // 12:00:30, it becomes 12:01:30.
    if (hasEnd) // its last minute lasts until the shop is refreshed
        _limitDate->SetTime(now, std::max(_record->End, now + Span{TicksPerMinute}));
}

// ---- tabs

void ShopExchangeTabButton::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { _callback(); }});
}

void ShopExchangeTabButton::Initialize(const std::string& text, Callback<void()> callback)
{
    _callback = std::move(callback);
    // The same text goes into each label, so it reads the same whichever state of the tab is
    // displayed.
    for (Label* label : _texts)
        UIUtil::SetText(label, text);
}

void ShopExchangeTabButton::SetActiveTab(bool isActive)
{
    UIUtil::SetDisplay(_on, isActive);
    UIUtil::SetDisplay(_off, !isActive);
    // The tab in front can't be tapped, so it doesn't reload its own shelf.
    UIUtil::SetButtonInteractable(_button, !isActive);
}

} // namespace App
