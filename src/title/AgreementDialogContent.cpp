#include "title/AgreementDialogContent.hpp"

#include "engine/ComponentClass.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/web.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AgreementDialogContent)

void AgreementDialogContent::Page::Bind(SceneFields& fields) { fields.Bind(NAMED(Button, Type)); }

void AgreementDialogContent::Bind(SceneFields& fields) { fields.Bind(NAMED(_pages)); }

void AgreementDialogContent::WhenCreated()
{
    _stateMachine.Register(State::Wait, {this, &AgreementDialogContent::UpdateWait});
    _stateMachine.Register(State::ShowPage, {this, &AgreementDialogContent::UpdateShowPage});
    for (const Page& page : _pages)
    {
        const auto open = [this, type = page.Type]
        {
            if (!IsIdle())
                return;
            _page = type;
            _stateMachine.Next(State::ShowPage);
        };
        UIUtil::AddListener(page.Button, {this, open});
    }
}

Routine AgreementDialogContent::UpdateWait()
{
    co_yield _parentDialog->WaitAllowUserInput();
    _stateMachine.Next(State::Idle);
}

Routine AgreementDialogContent::UpdateShowPage()
{
    co_yield WebViewManager::Open(_page);
    _stateMachine.Next(State::Idle);
}

} // namespace App
