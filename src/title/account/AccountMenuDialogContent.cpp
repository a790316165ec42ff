#include "title/account/AccountMenuDialogContent.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "title/account/AccountDeleteDialogContent.hpp"
#include "title/account/RegisterTransferTypeIdDialogContent.hpp"

namespace App
{

HOVRA_COMPONENT(AccountMenuDialogContent)

Routine AccountMenuDialogContent::Show()
{
    const Answer<SelectMenuType> choice;
    const auto menu = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::TitleAccountSetting), "title/AccountMenuDialogContent");
    menu->EnableButtonTextOkToClose = true;
    menu->InitializeContent<AccountMenuDialogContent>(Setting{choice});
    co_yield DialogManager::OpenModal(menu);
    if (*choice == SelectMenuType::Id)
        co_yield RegisterTransferTypeIdDialogContent::Show();
    else if (*choice == SelectMenuType::AccountDelete)
        co_yield AccountDeleteDialogContent::ShowAccountDelete();
}

void AccountMenuDialogContent::WhenCreated()
{
    OnTap(_idButton, {this, [this] { return Select(SelectMenuType::Id); }});
    OnTap(_accountDeleteButton, {this, [this] { return Select(SelectMenuType::AccountDelete); }});
}

Routine AccountMenuDialogContent::Select(SelectMenuType type)
{
    _setting.OnSelected(type);
    _parentDialog->ForceClose();
    return {};
}

} // namespace App
