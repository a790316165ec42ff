/*
 * Opens the support dialog as a modal titled from the message table, with the OK text set to
 * close, and returns the routine that DialogManager gives for it.
 */
#include "menus/UserSupportMenuDialogContent.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(UserSupportMenuDialogContent)

Routine UserSupportMenuDialogContent::Show()
{
    const auto dialog =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::Support), "menus/UserSupportMenuDialogContent");
    dialog->EnableButtonTextOkToClose = true;
    return DialogManager::OpenModal(dialog);
}

} // namespace App
