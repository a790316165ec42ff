#include "gear/checks/CheckDialogContent.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

Routine CheckDialogContent::AskAbout(const std::string& content, Callback<void(SceneObject*)> setup)
{
    const auto dialog = MakeRef<Dialog::Setting>("", content);
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    dialog->EnableAutoClose = false;
    dialog->OnSetupCustomContent = std::move(setup);
    return DialogManager::OpenModal(dialog);
}

void CheckDialogContent::SetTitle(MstMessageTypeEnum title) const
{
    if (_parentDialog)
        _parentDialog->SetTitle(Message::Get(title));
}

void CheckDialogContent::Click(Dialog::ButtonType type)
{
    if (_isLeaving || !TaskComponent::IsIdle())
        return;
    if (type == Dialog::ButtonType::No || IsEmpty())
        Leave(OnTapNo);
    else if (type == Dialog::ButtonType::Yes && GetCaution().empty())
        Leave(OnTapYes);
    else if (type == Dialog::ButtonType::Yes)
        Do({this, &CheckDialogContent::AskAgain});
}

Routine CheckDialogContent::AskAgain()
{
    const Answer<bool> isYes;
    co_yield DialogManager::OpenQuestion(
        Message::Get(MstMessageTypeEnum::TitleCaution), "<color=red>" + GetCaution() + "</color>", isYes);
    if (*isYes)
        Leave(OnTapYes);
}

void CheckDialogContent::Leave(const Callback<void()>& tell)
{
    _isLeaving = true;
    tell();
    if (_parentDialog)
        _parentDialog->ForceClose();
}

} // namespace App
