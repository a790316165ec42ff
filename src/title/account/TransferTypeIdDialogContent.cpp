#include "title/account/TransferTypeIdDialogContent.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/session/AccountCommands.hpp"
#include "net/api/ResCode.hpp"
#include "net/NetworkManager.hpp"
#include "records/master/message_ids.hpp"
#include "title/account/RegisterTransferTypeIdDialogContent.hpp"
#include "title/TitleSequence.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TransferTypeIdDialogContent)

namespace
{

using Rule = RegisterTransferTypeIdDialogContent;

} // namespace

Routine TransferTypeIdDialogContent::Show()
{
    const auto dialog =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::DataTransfer), "title/TransferTypeIdDialogContent");
    dialog->SetYesNo(MstMessageTypeEnum::Transfer, MstMessageTypeEnum::Close);
    return DialogManager::OpenModal(dialog);
}

void TransferTypeIdDialogContent::WhenCreated()
{
    UIUtil::InitInputFieldValidate(_transferId, Rule::TransferIdMax, false);
    UIUtil::InitInputFieldValidate(_password, Rule::PasswordMax, false);
    UIUtil::AddListenerOnValueChanged(_transferId, {this, &TransferTypeIdDialogContent::OnValueChanged});
    UIUtil::AddListenerOnValueChanged(_password, {this, &TransferTypeIdDialogContent::OnValueChanged});
}

void TransferTypeIdDialogContent::Setup(Dialog* parentDialog)
{
    DialogContent::Setup(parentDialog);
    _parentDialog->SetAutoClose(false);
    UIUtil::SetText(_passwordLimitText, Rule::GetPasswordLimit(true));
    OnValueChanged({});
}

void TransferTypeIdDialogContent::OnValueChanged(std::string)
{
    _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes, IsFilled());
}

void TransferTypeIdDialogContent::SetInteractable(bool isOn)
{
    _transferId->Interactable = isOn;
    _password->Interactable = isOn;
}

void TransferTypeIdDialogContent::Click(Dialog::ButtonType type)
{
    if (type == Dialog::ButtonType::Yes)
        Do({this, &TransferTypeIdDialogContent::Send});
    else if (IsIdle())
        _parentDialog->ForceClose();
}

// The other device loses the account with the answer, so this one has to have room for it first.
Routine TransferTypeIdDialogContent::Send()
{
    if (!co_await TitleSequence::AskForRoom() || !IsFilled())
        co_return;
    SetInteractable(false);
    const Text transferId = _transferId->Text();
    // The account has moved when the answer comes: it is kept at once, whatever becomes of this dialog.
    const auto keepAccount = [transferId](const Ref<ProtocolCmdTransferResponse>& answer)
    {
        if (!IsSuccess(answer))
            return;
        NetworkManager::SaveIds(answer->AccountId, answer->Uuid, transferId, answer->FriendCode);
        TitleSequence::ClearAccountLog();
    };
    const auto answer =
        co_await Hub<AccountCommands>()->SendTransferRequest(transferId, _password->Text(), {Always, keepAccount});
    SetInteractable(true);
    if (!IsSuccess(answer))
    {
        co_yield DialogManager::OpenErrorModal(Message::GetByResCode(CodeOf(answer), true));
        co_return;
    }
    co_yield DialogManager::OpenNotice(
        Message::Get(MstMessageTypeEnum::DataTransfer), Message::Get(MstMessageTypeEnum::MsgTransferSuccess));
    TitleSequence::ReturnToTitle(true);
}

} // namespace App
