/*
 * Asks the player whether a picture may be posted: Ask builds a yes/no dialog around this content,
 * passes the picture on to it, and returns the dialog manager's reply, which carries the button
 * chosen.
 */
#include "sns/CaptureConfirmDialogContent.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(CaptureConfirmDialogContent)

Reply<Dialog::ButtonType> CaptureConfirmDialogContent::Ask(std::shared_ptr<const Picture> picture)
{
    const auto dialog = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::MsgSnsPostConfirm), "sns/CaptureConfirmDialogContent");
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    dialog->InitializeContent<CaptureConfirmDialogContent>(std::move(picture));
    return DialogManager::Ask(dialog);
}

} // namespace App
