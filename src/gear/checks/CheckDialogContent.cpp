/*
 * Opens a Yes/No dialog and turns the player's clicks into one bool for the caller. AskAbout gives
 * the content its Answer, Click decides whether to leave or ask again, and Leave writes the answer
 * before it closes the dialog.
 */
#include "gear/checks/CheckDialogContent.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

Reply<bool> CheckDialogContent::AskAbout(std::string content, Callback<void(SceneObject*)> setup)
{
    const Answer<bool> isYes;
    const auto dialog = MakeRef<Dialog::Setting>("", content);
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    dialog->EnableAutoClose = false;
    dialog->OnSetupCustomContent = {Always, [isYes, setup](SceneObject* object)
        {
            // Handed over before the setup runs, so the content can answer from then on.
            object->Get<CheckDialogContent>()->_isYes = isYes;
            setup(object);
        }};
    co_yield DialogManager::OpenModal(dialog);
    co_return *isYes;
}

void CheckDialogContent::SetTitle(MstMessageTypeEnum title) const
{
    if (_parentDialog)
        _parentDialog->SetTitle(Message::Get(title));
}

void CheckDialogContent::Click(Dialog::ButtonType type)
{
    // Clicks are dropped while the second question is open and once an answer has been given.
    if (_isLeaving || !TaskComponent::IsIdle())
        return;
    // With nothing to act on, even a Yes answers false.
    if (type == Dialog::ButtonType::No || IsEmpty())
        Leave(false);
    else if (type == Dialog::ButtonType::Yes && GetCaution().empty())
        Leave(true);
    else if (type == Dialog::ButtonType::Yes)
        Do({this, &CheckDialogContent::AskAgain});
}

Routine CheckDialogContent::AskAgain()
{
    // A refusal here only ends the second question; the first dialog stays open.
    if (co_await DialogManager::OpenQuestion(Message::Get(MstMessageTypeEnum::TitleCaution), GetCaution()))
        Leave(true);
}

void CheckDialogContent::Leave(bool isYes)
{
    _isLeaving = true;
    *_isYes = isYes;
    if (_parentDialog)
        _parentDialog->ForceClose();
}

} // namespace App
