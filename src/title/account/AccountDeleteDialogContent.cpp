#include "title/account/AccountDeleteDialogContent.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "core/util/StringDefine.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/FrameLoop.hpp"
#include "hub/session/AccountCommands.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "title/account/RegisterTransferTypeIdDialogContent.hpp"
#include "title/TitleSequence.hpp"

namespace App
{

HOVRA_COMPONENT(AccountDeleteDialogContent)

using Button = Dialog::ButtonType;
using Words = MstMessageTypeEnum;
using Rule = RegisterTransferTypeIdDialogContent;

Routine AccountDeleteDialogContent::ShowAccountDelete()
{
    const auto dialog =
        MakeRef<Dialog::Setting>(Message::Get(Words::TitleAccountDelete), "title/AccountDeleteDialogContent");
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    dialog->SetButtonText(Button::Yes, Words::Delete);
    dialog->SetButtonText(Button::No, Words::Close);
    co_yield DialogManager::OpenModal(dialog);
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(false);
}

void AccountDeleteDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_explanationSteps, _inputTop, _explanationDeleteLimitText, _passwordLimitText, _password));
}

void AccountDeleteDialogContent::WhenCreated()
{
    UIUtil::InitInputFieldValidate(_password, Rule::PasswordMax, false);
    UIUtil::AddListenerOnValueChanged(_password,
        {this, [this](const std::string& text) { _parentDialog->SetButtonInteractable(Button::Yes, !text.empty()); }});
    UIUtil::SetText(_passwordLimitText, Rule::GetPasswordLimit(true));
}

void AccountDeleteDialogContent::Setup(Dialog* parentDialog)
{
    DialogContent::Setup(parentDialog);
    _parentDialog->SetAutoClose(false);
    ShowPage(0);
}

void AccountDeleteDialogContent::EachFrame()
{
    DialogContent::EachFrame();
    const Time deleted = SharedAppTimeUtil(TimeUtil::ServerTime()).GetAccountDeleteTime(); // the day may change
    UIUtil::SetText(_explanationDeleteLimitText,
        Message::Get(Words::MsgAccountDeleteCancelLimitDate, {AppTimeUtil::GetYmdString(deleted - Span{TicksPerDay})}));
}

void AccountDeleteDialogContent::Click(Button type)
{
    constexpr double LeastTime = 0.5; // nobody taps through unread
    if (!IsIdle() || (!IsExplained() && Clock::RealTime() < _shownSince + LeastTime))
        return;
    if (type != Button::Yes)
        _parentDialog->ForceClose();
    else if (IsExplained())
        Do({this, &AccountDeleteDialogContent::Send});
    else
        ShowPage(_page + 1);
}

void AccountDeleteDialogContent::ShowPage(size_t page)
{
    _page = page;
    _shownSince = Clock::RealTime();
    for (size_t i = 0; i < _explanationSteps.size(); ++i)
        UIUtil::SetDisplay(_explanationSteps[i], i == page);
    UIUtil::SetDisplay(_inputTop, IsExplained());
    if (IsExplained())
    {
        SetDialog(Words::FinalConfirmation, Words::Delete);
        _parentDialog->SetButtonInteractable(Button::Yes, !_password->Text().empty());
    }
    else if (page == 1)
        SetDialog(Words::TitleAccountDeleteCaution, Words::Ok);
}

void AccountDeleteDialogContent::SetDialog(Words title, Words yes)
{
    _parentDialog->SetTitle(Message::Get(title));
    _parentDialog->SetButtonInfo(Button::Yes, {Message::Get(yes)});
    _parentDialog->SetButtonInfo(Button::No, {Message::Get(Words::Cancel)});
}

Routine AccountDeleteDialogContent::Send()
{
    const Text password = _password->Text();
    if (!Rule::IsValidPassword(password))
    {
        co_yield DialogManager::OpenErrorModal(Rule::GetPasswordLimit(false));
        co_return;
    }
    _password->Interactable = false;
    const auto answer = co_await Hub<AccountCommands>()->SendAccountDeleteRequest(password);
    _password->Interactable = true;
    const int32_t code = CodeOf(answer);
    if (IsSuccess(code))
        co_yield TellAndQuit(answer->DeleteDateTime);
    else if (code == int32_t(SystemResCode::TransferPasswordNoExist))
        co_yield DialogManager::OpenErrorModal(Message::Get(Words::MsgAccountDeleteNotRegisterPassword));
    else
        co_yield DialogManager::OpenErrorModal(
            StringDefine::WithNote(Message::Get(Words::MsgPasswordWrongInput), std::to_string(code)));
}

Routine AccountDeleteDialogContent::TellAndQuit(Time deleteTime)
{
    TitleSequence::ClearAccountAll();
    AssetUpkeep::DeleteShaderCache(MstCommonSettingTypeEnum::ShaderCacheClearByAccountDelete);
    co_yield DialogManager::OpenNotice(Message::Get(Words::TitleAccountDelete),
        Message::Get(Words::MsgAccountDeleted, {AppTimeUtil::GetYmdString(deleteTime)}));
    FrameLoop::Quit();
}

} // namespace App
