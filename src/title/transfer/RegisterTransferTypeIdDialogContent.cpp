#include "title/transfer/RegisterTransferTypeIdDialogContent.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "hub/session/AccountCommands.hpp"
#include "net/api/ResCode.hpp"
#include "net/NetworkManager.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <cctype>

namespace App
{

HOVRA_COMPONENT(RegisterTransferTypeIdDialogContent)

namespace
{

constexpr int32_t PasswordInUse = 1006;

} // namespace

std::string RegisterTransferTypeIdDialogContent::GetPasswordLimit(bool deleteCr)
{
    std::string text = Message::Get(MstMessageTypeEnum::MsgTransferWrongPassword, {PasswordMin, PasswordMax});
    if (deleteCr)
        std::erase_if(text, [](char letter) { return letter == '\r' || letter == '\n'; });
    return text;
}

bool RegisterTransferTypeIdDialogContent::IsValidPassword(std::string_view password)
{
    const auto isPlain = [](char letter) { return uint8_t(letter) < 0x80 && std::isalnum(uint8_t(letter)); };
    return password.size() >= PasswordMin && password.size() <= PasswordMax && std::ranges::all_of(password, isPlain);
}

void RegisterTransferTypeIdDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_myIdText, _passwordLimitText, _password, _copyButton));
}

void RegisterTransferTypeIdDialogContent::WhenCreated()
{
    _stateMachine.RegisterActions(State::Input, {this, &RegisterTransferTypeIdDialogContent::EnterInput}, {});
    _stateMachine.Register(State::Connecting, {this, &RegisterTransferTypeIdDialogContent::UpdateConnecting});
    _stateMachine.Register(State::Copy, {this, &RegisterTransferTypeIdDialogContent::UpdateCopy});
    _stateMachine.Register(State::Close, {this, &RegisterTransferTypeIdDialogContent::UpdateClose});
    UIUtil::SetButtonInteractable(_copyButton, false);
    UIUtil::AddListener(_copyButton, {this, &RegisterTransferTypeIdDialogContent::OnTapCopy});
    UIUtil::InitInputFieldValidate(_password, PasswordMax, false);
    UIUtil::AddListenerOnValueChanged(_password, {this, &RegisterTransferTypeIdDialogContent::OnValueChanged});
}

void RegisterTransferTypeIdDialogContent::Setup(Dialog* parentDialog)
{
    _parentDialog = parentDialog;
    _parentDialog->SetAutoClose(false);
    _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes, false);
    UIUtil::SetText(_myIdText, NetworkManager::TransferId);
    UIUtil::SetText(_passwordLimitText, GetPasswordLimit(true));
    _stateMachine.Next(State::Input);
}

void RegisterTransferTypeIdDialogContent::OnValueChanged(std::string text)
{
    _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes, !text.empty());
    UIUtil::SetButtonInteractable(_copyButton, false); // another password isn't registered yet
}

void RegisterTransferTypeIdDialogContent::Click(Dialog::ButtonType type)
{
    if (_stateMachine.IsState(State::Input))
        _stateMachine.Next(type == Dialog::ButtonType::Yes ? State::Connecting : State::Close);
}

void RegisterTransferTypeIdDialogContent::OnTapCopy()
{
    if (_stateMachine.IsState(State::Input))
        _stateMachine.Next(State::Copy);
}

Routine RegisterTransferTypeIdDialogContent::UpdateConnecting()
{
    _password->Interactable = false;
    const Text password = _password->Text();
    if (!IsValidPassword(password))
    {
        co_yield DialogManager::OpenErrorModal(GetPasswordLimit(false));
        _stateMachine.Next(State::Input);
        co_return;
    }
    const Answer<Ref<ProtocolCmdRegisterTransferPasswordResponse>> answer;
    co_yield Hub<AccountCommands>()->SendRegisterTransferPasswordRequest(password, answer);
    const int32_t code = CodeOf(*answer);
    if (IsSuccess(code))
    {
        co_yield DialogManager::OpenNotice(Message::Get(MstMessageTypeEnum::TitleSettingsCompleted),
            Message::Get(MstMessageTypeEnum::MsgTransferSetPassword));
        UIUtil::SetButtonInteractable(_copyButton, true);
    }
    else if (code == PasswordInUse)
        co_yield DialogManager::OpenErrorModal(Message::GetByResCode(code, true));
    else
        co_yield DialogManager::OpenErrorModal(GetPasswordLimit(false) + "(" + std::to_string(code) + ")");
    _stateMachine.Next(State::Input);
}

Routine RegisterTransferTypeIdDialogContent::UpdateCopy()
{
    std::string text = "ID " + NetworkManager::TransferId;
    if (!_password->Text().empty())
        text += "\nPassword " + _password->Text();
    SetClipboardText(text);
    co_yield DialogManager::OpenNotice(Message::Get(MstMessageTypeEnum::TitleCopyCompleted),
        Message::Get(MstMessageTypeEnum::MsgTransferCopyPassword));
    _stateMachine.Next(State::Input);
}

Routine RegisterTransferTypeIdDialogContent::UpdateClose()
{
    _parentDialog->ForceClose();
    co_return;
}

} // namespace App
