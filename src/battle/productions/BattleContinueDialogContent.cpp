/*
 * Shows the price of going on after a lost fight and hands the player's answer back to whoever
 * made the offer. Ask opens the modal dialog and waits for it; Initialize splits the price into
 * free and paid gems and fills the labels; Click writes the choice and that split through the
 * offer's Result. The caller should therefore read Result only after Ask has ended.
 */
#include "battle/productions/BattleContinueDialogContent.hpp"

#include "battle/flow/BattleManager.hpp"
#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/web.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(BattleContinueDialogContent)

void BattleContinueDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_message, _messageSub, _beforePayNum, _afterPayNum, _beforeFreeNum, _afterFreeNum, _afterPayShort,
        _afterFreeShort, _buttonLaw));
}

void BattleContinueDialogContent::WhenCreated()
{
    OnTap(_buttonLaw,
        {Always,
            [] { return WebViewManager::Open(MstWebTypeEnum::SpecifiedCommercialTransactionsAct_12_6_Continue); }});
}

Routine BattleContinueDialogContent::Ask(ContinueOffer offer)
{
    const auto setting = MakeRef<Dialog::Setting>(
        Dialog::Setting(Message::Get(MstMessageTypeEnum::BattleContinueTitle), "battle/BattleContinueDialogContent"));
    setting->SetYesNo(MstMessageTypeEnum::Ok, MstMessageTypeEnum::Cancel);
    // A tap beside the dialog doesn't count as an answer; the player has to choose a button.
    setting->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
    setting->InitializeContent<BattleContinueDialogContent>(offer);
    co_yield DialogManager::OpenModal(setting);
}

void BattleContinueDialogContent::Initialize(ContinueOffer offer)
{
    _offer = std::move(offer);
    const int64_t price = _offer.Price;
    UIUtil::SetText(_message, Message::Get(MstMessageTypeEnum::ContinueMessage01, {price}));
    UIUtil::SetText(_messageSub, Message::Get(MstMessageTypeEnum::ContinueMessage02));

    const auto [free, paid] = BattleManager::Instance()->GetGemCount();
    // Free gems go first and paid ones cover the rest. At a price of 300 with 120 free and 500
    // paid, 120 and 180 are used, which leaves 0 and 320.
    _useFreeGem = std::min(price, free);
    _usePayGem = price - _useFreeGem;
    UIUtil::SetText(_beforeFreeNum, std::to_string(free));
    UIUtil::SetText(_beforePayNum, std::to_string(paid));
    UIUtil::SetText(_afterFreeNum, std::to_string(free - _useFreeGem));
    UIUtil::SetText(_afterPayNum, std::to_string(paid - _usePayGem));
    // When the gems don't suffice, the paid remainder can fall below zero, so both remainders are
    // hidden, the marks for a shortage take their place and Yes can't be pressed.
    for (const auto& left : {_afterFreeNum, _afterPayNum})
        UIUtil::SetDisplay(left, _offer.IsEnough);
    for (const auto& isShort : {_afterFreeShort, _afterPayShort})
        UIUtil::SetDisplay(isShort, !_offer.IsEnough);
    _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes, _offer.IsEnough);
}

// The split is written for a refusal too, so the first value has to be looked at before the
// amounts.
void BattleContinueDialogContent::Click(Dialog::ButtonType type)
{
    *_offer.Result = {type == Dialog::ButtonType::Yes, _useFreeGem, _usePayGem};
}

} // namespace App
