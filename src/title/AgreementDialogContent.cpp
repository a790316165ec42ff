#include "title/AgreementDialogContent.hpp"

#include "platform/WebViewManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

void AgreementDialogContent::WhenCreated()
{
    _stateMachine.Register(State::Wait, {this, &AgreementDialogContent::UpdateWait});
    _stateMachine.Register(State::Page, {this, &AgreementDialogContent::UpdatePage});
}

void AgreementDialogContent::AddPage(AppButton* button, MstWebTypeEnum page)
{
    const auto open = [this, page]
    {
        if (!IsIdle())
            return;
        _page = page;
        _stateMachine.Next(State::Page);
    };
    UIUtil::AddListener(button, {this, open});
}

void AgreementDialogContent::Initialize(Setting setting)
{
    _setting = std::move(setting);
    UIUtil::SetText(_confirmText, Question());
    _stateMachine.Next(State::Wait);
}

Routine AgreementDialogContent::UpdateWait()
{
    co_yield _parentDialog->WaitAllowUserInput();
    _stateMachine.Next(State::Idle);
}

Routine AgreementDialogContent::UpdatePage()
{
    co_yield WebViewManager::Open(_page);
    _stateMachine.Next(State::Idle);
}

} // namespace App
