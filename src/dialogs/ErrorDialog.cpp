/*
 * Shows an error box of its own, without the dialog manager, and waits frame by frame for an
 * answer. Ask and Tell both run Open and differ in whether the retry button is shown. The buttons
 * only set flags on the component; Open reads them, hands on the answer and destroys the box.
 */
#include "dialogs/ErrorDialog.hpp"

#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Scene.hpp"
#include "engine/Template.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(ErrorDialog)

void ErrorDialog::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_title, _message, _retryLabel, _toTitleLabel, _retryButton, _toTitleButton));
    fields.BindOperations(this, NAMED(&ErrorDialog::OnTapRetry, &ErrorDialog::OnTapTitle));
}

void ErrorDialog::OnTapRetry() { _isAnswered = _isRetry = true; }

Routine ErrorDialog::Ask(std::string message, Answer<bool> isRetry) { return Open(std::move(message), true, isRetry); }
Routine ErrorDialog::Tell(std::string message) { return Open(std::move(message), false, {}); }

Routine ErrorDialog::Open(std::string message, bool canRetry, Answer<bool> isRetry)
{
    *isRetry = false;
    const auto dialog = Instantiate<ErrorDialog>(Template::Find("dialogs/ErrorDialog"));
    Scene::KeepForever(dialog->GetSceneObject());
    dialog->_title->Text = Message::Get(MstMessageTypeEnum::TitleError);
    dialog->_message->Text = std::move(message);
    dialog->_retryLabel->Text = Message::Get(MstMessageTypeEnum::Retry);
    dialog->_toTitleLabel->Text = Message::Get(MstMessageTypeEnum::ToTitle);
    dialog->_retryButton->GetSceneObject()->SetActive(canRetry);

    // The handle is tested too, since the box can be destroyed from elsewhere. The answer then
    // stays false, which means the title.
    while (dialog && !dialog->_isAnswered)
        co_yield Frame{};
    if (!dialog)
        co_return;
    *isRetry = dialog->_isRetry;
    dialog->GetSceneObject()->Destroy();
}

} // namespace App
