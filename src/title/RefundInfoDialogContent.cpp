#include "title/RefundInfoDialogContent.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "home/news/OperatorInfoDialogContent.hpp"
#include "hub/session/ServiceEnd.hpp"
#include "net/NetworkManager.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/web.hpp"
#include "records/user/item.hpp"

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
    OnTap(_copyButton, {this, &RefundInfoDialogContent::CopyTransferId});
    OnTap(_infoButton, {Always, [] { return OperatorInfoDialogContent::Show({}); }});
    OnTap(_refundButton, {this, &RefundInfoDialogContent::AskForRefund});
    OnTap(_closeButton, {this, &RefundInfoDialogContent::Leave});
}

void RefundInfoDialogContent::Setup(Dialog* parentDialog)
{
    DialogContent::Setup(parentDialog);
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
}

Routine RefundInfoDialogContent::CopyTransferId()
{
    if (NetworkManager::TransferId.empty())
        return {};
    SetClipboardText(NetworkManager::TransferId);
    return DialogManager::OpenNotice(
        Message::Get(MstMessageTypeEnum::TitleCopyCompleted), Message::Get(MstMessageTypeEnum::MsgCopyClipboard));
}

Routine RefundInfoDialogContent::AskForRefund()
{
    if (!WebViewManager::GetUri(MstWebTypeEnum::Refund).empty())
        co_yield WebViewManager::Open(MstWebTypeEnum::Refund);
    _parentDialog->ForceClose();
}

Routine RefundInfoDialogContent::Leave()
{
    _parentDialog->ForceClose();
    return {};
}

} // namespace App
