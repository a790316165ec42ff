#include "title/account/TransferMenuDialogContent.hpp"

#include "engine/ComponentClass.hpp"
#include "title/TitleSequence.hpp"

namespace App
{

HOVRA_COMPONENT(TransferMenuDialogContent)

void TransferMenuDialogContent::WhenCreated()
{
    OnTap(_registerButton, {this, &TransferMenuDialogContent::Register});
    OnTap(_transferButton, {this, &TransferMenuDialogContent::Transfer});
}

Routine TransferMenuDialogContent::Register()
{
    if (TitleSequence::IsAccountEmpty())
        return TitleSequence::ShowAccountNotFound();
    Select(SelectMenuType::RegisterTransfer);
    return {};
}

Routine TransferMenuDialogContent::Transfer()
{
    Select(SelectMenuType::TransferAccount);
    return {};
}

void TransferMenuDialogContent::Select(SelectMenuType type)
{
    _setting.OnSelected(type);
    _parentDialog->ForceClose();
}

} // namespace App
