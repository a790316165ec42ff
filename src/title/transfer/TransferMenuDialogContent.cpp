#include "title/transfer/TransferMenuDialogContent.hpp"

#include "engine/ComponentClass.hpp"
#include "title/TitleSequence.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TransferMenuDialogContent)

void TransferMenuDialogContent::WhenCreated()
{
    _stateMachine.Register(State::Idle, {this, &TransferMenuDialogContent::UpdateIdle});
    _stateMachine.Register(State::AccountCheck, {this, &TransferMenuDialogContent::UpdateAccountCheck});
    UIUtil::AddListener(_registerButton, {this, &TransferMenuDialogContent::OnTapRegister});
    UIUtil::AddListener(_transferButton, {this, &TransferMenuDialogContent::OnTapTransfer});
}

bool TransferMenuDialogContent::IsTapable() const
{
    return _parentDialog && _parentDialog->IsAllowUserInput() && _stateMachine.IsState(State::Idle) && !_closeRequest
        && _selectedMenuType == SelectMenuType::None;
}

void TransferMenuDialogContent::OnTapRegister()
{
    if (IsTapable())
        _stateMachine.Next(State::AccountCheck);
}

void TransferMenuDialogContent::OnTapTransfer()
{
    if (IsTapable())
        _selectedMenuType = SelectMenuType::TransferAccount;
}

Routine TransferMenuDialogContent::UpdateAccountCheck()
{
    if (TitleSequence::IsAccountEmpty())
        co_yield TitleSequence::ShowAccountNotFound();
    else
        _selectedMenuType = SelectMenuType::RegisterTransfer;
    _stateMachine.Next(State::Idle);
}

Routine TransferMenuDialogContent::UpdateIdle()
{
    while (!_closeRequest && _selectedMenuType == SelectMenuType::None)
        co_yield Frame{};
    _setting.OnSelected(_selectedMenuType);
    _parentDialog->ForceClose();
    _stateMachine.Next(State::Finish);
}

} // namespace App
