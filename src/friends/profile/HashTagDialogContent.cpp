/*
 * Checks the chosen tags, sends them and closes the dialog once the server has taken them. Derived
 * classes supply the tags through GetChosen and set _onComplete, which runs after a success alone.
 */
#include "friends/profile/HashTagDialogContent.hpp"

#include "core/Message.hpp"
#include "data/rules/player/ProfileDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "friends/profile/HashTags.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

Ref<Dialog::Setting> HashTagDialogContent::MakeSetting(const std::string& content, MstMessageTypeEnum yes)
{
    const auto dialog = MakeRef<Dialog::Setting>("", content);
    // The dialog has to stay while Send waits for the server, so Click and Send close it
    // themselves.
    dialog->EnableHeader = dialog->EnableAutoClose = false;
    dialog->SetYesNo(yes, MstMessageTypeEnum::Cancel);
    return dialog;
}

void HashTagDialogContent::Click(Dialog::ButtonType type)
{
    // The other buttons close the dialog only while nothing runs, so they cannot take it away
    // during Send.
    if (type == Dialog::ButtonType::Yes)
        Do({this, &HashTagDialogContent::Send});
    else if (IsIdle())
        _parentDialog->ForceClose();
}

Routine HashTagDialogContent::Send()
{
    // An otherwise unfilled profile, since IsValidHashTags takes one.
    ProfileDisplayData wanted;
    wanted.HashTags = GetChosen();
    if (!IsValidHashTags(&wanted, Master()))
    {
        co_yield DialogManager::OpenNotice(
            Message::Get(MstMessageTypeEnum::TitleError), Message::Get(MstMessageTypeEnum::MsgInvalidWord));
        co_return;
    }
    const auto answer = co_await SendHashTags(wanted.HashTags);
    co_yield DialogManager::TellFailure(answer);
    if (!IsSuccess(answer))
        co_return;
    _parentDialog->ForceClose();
    _onComplete();
}

} // namespace App
