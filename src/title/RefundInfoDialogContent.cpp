#include "title/RefundInfoDialogContent.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "hub/session/ServiceEnd.hpp"
#include "net/NetworkManager.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/web.hpp"
#include "records/user/item.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RefundInfoDialogContent)

void RefundInfoDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_playerNameText, _transferIdText, _payGemText, _cautionText, _copyButton, _refundButton,
        _infoButton, _closeButton));
}

Routine RefundInfoDialogContent::ShowRefundDialog()
{
    const auto setting =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::UserInfo), "title/RefundInfoDialogContent");
    setting->ButtonSet = Dialog::ButtonSetType::None;
    return DialogManager::OpenModal(setting);
}

int64_t RefundInfoDialogContent::GetPayGemNum()
{
    for (const auto& item : Hub()->User().BasicItems)
        if (item->ItemId == MstBasicItemIdEnum::PayGem)
            return item->ItemCount;
    return 0;
}

void RefundInfoDialogContent::WhenCreated()
{
    _stateMachine.Register(State::Wait, {this, &RefundInfoDialogContent::UpdateWait});
    _stateMachine.Register(State::Copy, {this, &RefundInfoDialogContent::UpdateCopy});
    _stateMachine.Register(State::Info, {this, &RefundInfoDialogContent::UpdateInfo});
    _stateMachine.Register(State::Refund, {this, &RefundInfoDialogContent::UpdateRefund});
    _stateMachine.Register(State::Close, {this, &RefundInfoDialogContent::UpdateClose});
    const auto go = [this](State state) { return Callback<void()>(this, [this, state] { Go(state); }); };
    UIUtil::AddListener(_copyButton, go(State::Copy));
    UIUtil::AddListener(_infoButton, go(State::Info));
    UIUtil::AddListener(_refundButton, go(State::Refund));
    UIUtil::AddListener(_closeButton, go(State::Close));
}

void RefundInfoDialogContent::Setup(Dialog* parentDialog)
{
    _parentDialog = parentDialog;
    _parentDialog->SetAutoClose(false);
    const auto hub = Hub<ServiceEnd>();
    UIUtil::SetText(_playerNameText, GetUserName(&hub->User()));
    UIUtil::SetText(_transferIdText, NetworkManager::TransferId);
    UIUtil::SetText(_payGemText, std::to_string(GetPayGemNum()));
    const auto period = hub->GetRefundPeriod();
    UIUtil::SetText(_cautionText,
        period
            ? Message::Get(MstMessageTypeEnum::MsgRefundWarning,
                  {AppTimeUtil::GetYmdHmStringJP(period->RfDispOnlySt), AppTimeUtil::GetYmdHmStringJP(period->RfEnd)})
            : "");
    _stateMachine.Next(State::Wait);
}

void RefundInfoDialogContent::Go(State state)
{
    if (_stateMachine.IsState(State::Idle))
        _stateMachine.Next(state);
}

Routine RefundInfoDialogContent::UpdateWait()
{
    co_yield _parentDialog->WaitAllowUserInput();
    _stateMachine.Next(State::Idle);
}

Routine RefundInfoDialogContent::UpdateCopy()
{
    if (!NetworkManager::TransferId.empty())
    {
        SetClipboardText(NetworkManager::TransferId);
        co_yield DialogManager::OpenNotice(
            Message::Get(MstMessageTypeEnum::TitleCopyCompleted), Message::Get(MstMessageTypeEnum::MsgCopyClipboard));
    }
    _stateMachine.Next(State::Idle);
}

Routine RefundInfoDialogContent::UpdateInfo()
{
    co_yield WebViewManager::Open(MstWebTypeEnum::InfoUpdate);
    _stateMachine.Next(State::Idle);
}

Routine RefundInfoDialogContent::UpdateRefund()
{
    co_yield WebViewManager::Open(MstWebTypeEnum::Refund);
    _stateMachine.Next(State::Close);
}

Routine RefundInfoDialogContent::UpdateClose()
{
    _parentDialog->ForceClose();
    co_return;
}

} // namespace App
