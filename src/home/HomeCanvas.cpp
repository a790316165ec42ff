#include "home/HomeCanvas.hpp"

#include "home/HomeSequence.hpp"

namespace App
{

HOVRA_COMPONENT(HomeCanvas)

void HomeCanvas::Bind(SceneFields& fields) { fields.Bind(NAMED(_root, _nullWindow, _mainButtonSet, _subButtonSet)); }

void HomeCanvas::WhenCreated() {} // to come

void HomeCanvas::Initialize(const Handle<HomeSequence>& parent) { _parent = parent; } // to come

void HomeCanvas::ToIdle()
{
    if (IsReady())
        _stateMachine.Next(State::Idle);
}

bool HomeCanvas::IsIdle() const { return _stateMachine.IsState(State::Idle) && _parent && _parent->IsIdle(); }

bool HomeCanvas::IsEnableTranslate() const
{
    return _stateMachine.IsState(State::Idle) || _stateMachine.IsState(State::Menu)
        || _stateMachine.IsState(State::InformationTranslation) || _stateMachine.IsState(State::Upgrade);
}

void HomeCanvas::SetBadge(bool) {} // to come
void HomeCanvas::RefreshHomeHeader() {} // to come
void HomeCanvas::HideBanner() {} // to come
void HomeCanvas::ForceOpenUpgradeMenu() {} // to come
void HomeCanvas::SetUpContributionEventBanner() {} // to come

} // namespace App
