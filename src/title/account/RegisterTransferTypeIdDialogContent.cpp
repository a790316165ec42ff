#include "title/account/RegisterTransferTypeIdDialogContent.hpp"

#include "core/Message.hpp"
#include "core/util/StringDefine.hpp"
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

Routine RegisterTransferTypeIdDialogContent::Show()
{
    const auto dialog = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::TitleAccountSetting), "title/RegisterTransferTypeIdDialogContent");
    dialog->SetYesNo(MstMessageTypeEnum::Set, MstMessageTypeEnum::Close);
    return DialogManager::OpenModal(dialog);
}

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
    UIUtil::SetButtonInteractable(_copyButton, false);
    OnTap(_copyButton, {this, &RegisterTransferTypeIdDialogContent::Copy});
    UIUtil::InitInputFieldValidate(_password, PasswordMax, false);
    UIUtil::AddListenerOnValueChanged(_password, {this, &RegisterTransferTypeIdDialogContent::OnValueChanged});
}

void RegisterTransferTypeIdDialogContent::Setup(Dialog* parentDialog)
{
    DialogContent::Setup(parentDialog);
    _parentDialog->SetAutoClose(false);
    _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes, false);
    UIUtil::SetText(_myIdText, NetworkManager::TransferId);
    UIUtil::SetText(_passwordLimitText, GetPasswordLimit(true));
}

void RegisterTransferTypeIdDialogContent::OnValueChanged(std::string text)
{
    _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes, !text.empty());
    UIUtil::SetButtonInteractable(_copyButton, false); // another password isn't registered yet
}

void RegisterTransferTypeIdDialogContent::Click(Dialog::ButtonType type)
{
    if (type == Dialog::ButtonType::Yes)
        Do({this, &RegisterTransferTypeIdDialogContent::Send});
    else if (IsIdle())
        _parentDialog->ForceClose();
}

Routine RegisterTransferTypeIdDialogContent::Send()
{
    const Text password = _password->Text();
    if (!IsValidPassword(password))
    {
        co_yield DialogManager::OpenErrorModal(GetPasswordLimit(false));
        co_return;
    }
    _password->Interactable = false;
    const auto answer = co_await Hub<AccountCommands>()->SendRegisterTransferPasswordRequest(password);
    _password->Interactable = true;
    UIUtil::SetButtonInteractable(_copyButton, IsSuccess(answer));
    co_yield TellResult(CodeOf(answer));
}

Routine RegisterTransferTypeIdDialogContent::TellResult(int32_t code)
{
    if (IsSuccess(code))
        return DialogManager::OpenNotice(Message::Get(MstMessageTypeEnum::TitleSettingsCompleted),
            Message::Get(MstMessageTypeEnum::MsgTransferSetPassword));
    return DialogManager::OpenErrorModal(code == PasswordInUse
            ? Message::GetByResCode(code, true)
            : StringDefine::WithNote(GetPasswordLimit(false), std::to_string(code)));
}

Routine RegisterTransferTypeIdDialogContent::Copy()
{
    std::string text = "ID " + NetworkManager::TransferId;
    if (!_password->Text().empty())
        text += "\nPassword " + _password->Text();
    SetClipboardText(text);
    return DialogManager::OpenNotice(Message::Get(MstMessageTypeEnum::TitleCopyCompleted),
        Message::Get(MstMessageTypeEnum::MsgTransferCopyPassword));
}

} // namespace App
