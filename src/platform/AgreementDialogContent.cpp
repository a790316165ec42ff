/*
 * Asks a question in a Yes/No dialog and gives the answer as a bool. Inside the dialog, the
 * content lets a toggle, if the scene has one, decide whether Yes can be pressed.
 */
#include "platform/AgreementDialogContent.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AgreementDialogContent)

Reply<bool> AgreementDialogContent::Ask(MstMessageTypeEnum title, const char* content)
{
    return Ask(title, content, MstMessageTypeEnum::Agree, MstMessageTypeEnum::Disagree);
}

Reply<bool> AgreementDialogContent::Ask(
    MstMessageTypeEnum title, const char* content, MstMessageTypeEnum yes, MstMessageTypeEnum no)
{
    const auto dialog = MakeRef<Dialog::Setting>(Message::Get(title), content);
    dialog->SetYesNo(yes, no);
    dialog->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
    // Whatever ends the dialog other than Yes counts as a refusal.
    co_return co_await DialogManager::Ask(dialog) == Dialog::ButtonType::Yes;
}

void AgreementDialogContent::Bind(SceneFields& fields)
{
    WebPagesDialogContent::Bind(fields);
    fields.BindOptional(NAMED(_agreeToggle));
}

void AgreementDialogContent::Setup(Dialog* parentDialog)
{
    WebPagesDialogContent::Setup(parentDialog);
    if (!_agreeToggle)
        return;
    const auto allow = [this](bool isOn) { _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes, isOn); };
    UIUtil::AddListener(_agreeToggle, {this, allow});
    // The listener only hears of later changes, so the first state is set by hand: Yes stays
    // disabled until the toggle is turned on.
    allow(false);
}

} // namespace App
