/*
 * Lists the operator's letters to the player and opens one at a tap. SetupList fetches the letters
 * and makes the grid ask OnUpdateItem for its rows, which hand their taps on to Read. Read shows
 * the whole letter, reports it as read if it was not yet, and then sets up the list again so that
 * its mark is up to date.
 */
#include "home/news/OperatorMessageListDialogContent.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/ScrollMessageDialogContent.hpp"
#include "hub/session/AccountCommands.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(OperatorMessageListItem)
HOVRA_COMPONENT(OperatorMessageListDialogContent)

// ---- one of them

void OperatorMessageListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _title, _date, _statusRead, _statusUnread));
}

void OperatorMessageListItem::Set(const LoginMessageInfo& letter, const Callback<void()>& onClick)
{
    const std::string& text = letter.Message;
    // Without a line break find_first_of gives npos, and substr then takes the whole text.
    // "Hello\r\nWorld" becomes "Hello"; a text that begins with a break gives an empty title.
    _title->Text = text.substr(0, text.find_first_of("\r\n"));
    _date->Text = AppTimeUtil::GetYmdHmsString(letter.Start);
    UIUtil::SetDisplay(_statusRead, letter.IsRead);
    UIUtil::SetDisplay(_statusUnread, !letter.IsRead);
    _button->RemoveAllListeners(); // the row may have been another one's
    UIUtil::AddListener(_button, onClick);
}

// ---- all

Routine OperatorMessageListDialogContent::Show()
{
    const auto dialog = MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::Message), "home/OperatorMessageList");
    dialog->EnableButtonTextOkToClose = true;
    return DialogManager::OpenModal(dialog);
}

void OperatorMessageListDialogContent::WhenCreated()
{
    // The listener comes first, because SetupList already makes the grid fill its rows.
    _grid->OnUpdateItem().AddListener({this, &OperatorMessageListDialogContent::OnUpdateItem});
    SetupList(true);
}

void OperatorMessageListDialogContent::SetupList(bool moveTop)
{
    _letters = Hub<AccountCommands>()->GetLoginMessageInfoList(UserMessageTypeEnum::Gm);
    _grid->SetMaxItemCount(int(_letters.size()), moveTop);
    _grid->ForceUpdateItems();
    UIUtil::SetDisplay(_noMessage, _letters.empty());
}

void OperatorMessageListDialogContent::OnUpdateItem(int index, SceneObject* cell)
{
    if (index >= int(_letters.size()))
        return;
    const auto& letter = _letters[size_t(index)];
    // The callbacks hold their own Ref to the letter, not its index, so a tap still means this
    // letter after SetupList has replaced _letters.
    cell->Get<OperatorMessageListItem>()->Set(
        *letter, {this, [this, letter] { Do({this, [this, letter] { return Read(letter); }}); }});
}

Routine OperatorMessageListDialogContent::Read(Ref<LoginMessageInfo> letter)
{
    co_yield ScrollMessageDialogContent::Show(Message::Get(MstMessageTypeEnum::Message), {.Message = letter->Message});
    if (!letter->IsRead)
        co_yield Hub<AccountCommands>()->SendUserReadLoginMessage({letter});
    // Done for letters read before as well; false keeps the player's place in the list.
    SetupList(false);
}

} // namespace App
