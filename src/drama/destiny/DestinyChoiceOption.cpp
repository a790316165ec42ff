/*
 * Runs a small menu with a skip and a close button as a state machine that the frame update
 * drives. Opening only leaves a request, which is taken up once the state is Ready; showing leads
 * to Idle, the one state in which clicks count. From there a skip runs the callback and returns to
 * Idle, while closing plays the way out and ends in Ready. The dots button passed in on opening is
 * hidden meanwhile and shown again on leaving.
 */
#include "drama/destiny/DestinyChoiceOption.hpp"

#include "drama/talk/DramaMeatballMenu.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DestinyChoiceOption)

void DestinyChoiceOption::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_skipButton, _closeButton, _skipButtonColor, _animations));
    fields.BindOptional(NAMED(_bgImage));
}

void DestinyChoiceOption::WhenCreated()
{
    UIUtil::AddListener(_skipButton, {this, &DestinyChoiceOption::OnClickSkipButton});
    UIUtil::AddListener(_closeButton, {this, &DestinyChoiceOption::OnClickCloseButton});
    _stateMachine.Register(State::Init, {this, &DestinyChoiceOption::UpdateInit});
    _stateMachine.Register(State::Show, {this, &DestinyChoiceOption::UpdateShow});
    _stateMachine.Register(State::Hide, {this, &DestinyChoiceOption::UpdateHide});
    _stateMachine.Register(State::Skip, {this, &DestinyChoiceOption::UpdateSkip});
}

void DestinyChoiceOption::EachFrame()
{
    // A request made during Init or Hide waits here until Ready, and is cleared so that it opens
    // the menu just once.
    if (_isRequestOpen && _stateMachine.IsState(State::Ready))
    {
        _isRequestOpen = false;
        _stateMachine.Next(State::Show);
    }
    _stateMachine.Update();
}

void DestinyChoiceOption::Open(Handle<DramaMeatballMenu> meatballMenu)
{
    _meatball = meatballMenu;
    if (_meatball)
        _meatball->Hide();
    _isRequestOpen = true;
}

// Cuts the way short from whatever state it is in: no "Out" is played.
void DestinyChoiceOption::Close()
{
    ShowButtons(false);
    ShowMeatball();
    _stateMachine.Next(State::Ready);
}

void DestinyChoiceOption::SetSkipDisable(bool skipDisable)
{
    _skipDisable = skipDisable;
    // In other states the flag is only kept; UpdateShow reads it when the buttons next come up.
    if (_stateMachine.IsState(State::Idle))
        ShowSkipState();
}

// ---- states

Routine DestinyChoiceOption::UpdateInit()
{
    UIUtil::SetDisplay(_bgImage, false);
    ShowButtons(false);
    _stateMachine.ReserveNext(State::Ready);
    co_return;
}

Routine DestinyChoiceOption::UpdateShow()
{
    ShowButtons(true);
    // Comes after ShowButtons, which makes both buttons clickable and would undo a disabled skip.
    ShowSkipState();
    co_yield PlayAll("In");
    for (const auto& animation : _animations)
        UIUtil::PlaySafe(animation, "Loop");
    _stateMachine.ReserveNext(State::Idle);
}

Routine DestinyChoiceOption::UpdateHide()
{
    // The buttons go dead before "Out" starts but stay in sight until it is over.
    UIUtil::SetButtonInteractable(_skipButton, false);
    UIUtil::SetButtonInteractable(_closeButton, false);
    co_yield PlayAll("Out");
    ShowButtons(false);
    ShowMeatball();
    _stateMachine.ReserveNext(State::Ready);
}

Routine DestinyChoiceOption::UpdateSkip()
{
    _onClickSkip();
    _stateMachine.ReserveNext(State::Idle);
    co_return;
}

void DestinyChoiceOption::OnClickSkipButton()
{
    if (_stateMachine.IsState(State::Idle))
        _stateMachine.Next(State::Skip);
}

void DestinyChoiceOption::OnClickCloseButton()
{
    if (_stateMachine.IsState(State::Idle))
        _stateMachine.Next(State::Hide);
}

// ---- what is seen

void DestinyChoiceOption::ShowButtons(bool isShown)
{
    for (AppButton* button : std::initializer_list<AppButton*>{_skipButton, _closeButton})
    {
        UIUtil::SetDisplay(button, isShown);
        UIUtil::SetButtonInteractable(button, isShown);
    }
}

void DestinyChoiceOption::ShowSkipState()
{
    constexpr Colour off{0.5f, 0.5f, 0.5f, 1}, on{1, 1, 1, 1};
    UIUtil::SetButtonInteractable(_skipButton, !_skipDisable);
    if (_skipButtonColor)
        _skipButtonColor->color = _skipDisable ? off : on;
}

void DestinyChoiceOption::ShowMeatball()
{
    if (_meatball)
        _meatball->Show();
}

Routine DestinyChoiceOption::PlayAll(std::string clip)
{
    for (const auto& animation : _animations)
        UIUtil::Restart(animation, clip);
    // A missing animation counts as over, otherwise the wait below would never end; an empty list
    // is over at once.
    const auto isOver = [clip](const auto& animation) { return !animation || animation->IsFinished(clip); };
    while (!std::ranges::all_of(_animations, isOver))
        co_yield Frame{};
}

} // namespace App
