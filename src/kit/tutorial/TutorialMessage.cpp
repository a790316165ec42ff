/*
 * Shows a message page by page in a window, and takes the window away again. StartIn and StartOut
 * only pick a state; the state machine then runs UpdateIn or UpdateOut, which end by moving on to
 * InFinish or OutFinish. WaitFinish watches for that, so it is called after one of the two.
 */
#include "kit/tutorial/TutorialMessage.hpp"

#include "audio/AudioManager.hpp"
#include "engine/Clock.hpp"
#include "hub/item/Belongings.hpp"
#include "ui/input/TouchUtil.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TutorialMessage)

namespace
{

constexpr float FadeSeconds = 0.5f;

bool IsTapped() { return TouchUtil::IsExistTouch(Touch::Phase::Began); }

} // namespace

void TutorialMessage::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_root, _simpleAnim, _rootCanvasGroup, _windowCanvasGroup, _charaIcon, _unknowIcon, _message, _tapIcon));
}

void TutorialMessage::WhenCreated()
{
    _stateMachine.Register(State::In, {this, &TutorialMessage::UpdateIn});
    _stateMachine.Register(State::Out, {this, &TutorialMessage::UpdateOut});
    UIUtil::SetDisplay(_tapIcon, false);
}

void TutorialMessage::StartIn(Setting setting)
{
    _setting = std::move(setting);
    _tagResolver.SetHeroName(Hub<Belongings>()->GetHeroName());
    // With _root off, UpdateIn doesn't fade out an old text that nobody sees.
    if (!GetSceneObject()->IsActive())
        UIUtil::SetDisplay(_root, false);
    UIUtil::SetDisplay(this, true);
    // A message still under way starts over with the new setting.
    if (_stateMachine.IsState(State::In))
        return _stateMachine.Restart();
    _rootCanvasGroup->Opacity = 0;
    _stateMachine.Next(State::In);
}

void TutorialMessage::StartOut()
{
    if (!IsIn())
        return;
    UIUtil::SetDisplay(this, true);
    _windowCanvasGroup->Opacity = 1;
    _stateMachine.Next(State::Out);
}

Routine TutorialMessage::WaitFinish()
{
    // A window hidden by itself or by a parent ends the wait too, or the caller might never go on.
    while (UIUtil::IsDisplayHierarchy(this) && (_stateMachine.IsState(State::In) || _stateMachine.IsState(State::Out)))
        co_yield Frame();
}

Routine TutorialMessage::Fade(float opacity)
{
    _alphaTweener = Tween::Go(_windowCanvasGroup->Opacity, opacity, FadeSeconds,
        {_windowCanvasGroup, [group = _windowCanvasGroup](float value) { group->Opacity = value; }});
    while (_alphaTweener)
        co_yield Frame();
}

Routine TutorialMessage::UpdateIn()
{
    // A restart can leave a fade running, which would work against the new one.
    if (_alphaTweener)
        _alphaTweener->Kill();
    if (_root->IsActive() && _windowCanvasGroup->Opacity > 0)
        co_yield Fade(0); // what was said before

    UIUtil::SetDisplay(_root, true);
    UIUtil::SetDisplay(_tapIcon, false);
    UIUtil::SetDisplay(_charaIcon, _setting.CharaId > 0);
    UIUtil::SetDisplay(_unknowIcon, _setting.CharaId < 1);
    if (_setting.CharaId > 0)
        _charaIcon->InitializeByCharaId({}, _setting.CharaId);
    UIUtil::SetText(_message, Text::Empty());
    GetTransform()->SetPosition(_setting.Position);

    const auto* coming = _simpleAnim->Find("Default");
    if (coming && coming->IsPlaying)
        co_yield Fade(1);
    else
        co_yield UIUtil::WaitForPlayAnimation(_simpleAnim, "Default");
    for (const std::string& page : _setting.Messages)
        co_yield ShowPage(page);
    _stateMachine.Next(State::InFinish);
}

Routine TutorialMessage::ShowPage(std::string page)
{
    UIUtil::SetDisplay(_tapIcon, false);
    _tagResolver.SetMessage(page, false);
    const std::vector<std::string> steps = _tagResolver.ReadMessage();
    size_t shown = 0;
    for (double next = Clock::GameTime(); _setting.OneWaitSec > 0 && shown < steps.size() && !IsTapped();)
    {
        // The first pass always shows something, so shown - 1 is a valid index. Slow frames catch
        // up: at 0.1 seconds and 2 a time, 2 steps show at once and 6 after 0.25 seconds. A wait
        // of 0 would never leave this loop; the outer condition keeps it out, and the whole text
        // shows at once.
        for (; next <= Clock::GameTime(); next += double(_setting.OneWaitSec))
            shown = std::min(shown + size_t(std::max(_setting.OneDisplayNum, 1)), steps.size());
        UIUtil::SetText(_message, Text(steps[shown - 1]));
        co_yield Frame();
    }
    UIUtil::SetText(_message, Text(_tagResolver.Message()));

    // Taps during this pause are ignored, so the one that completed the text doesn't turn the page
    // as well.
    co_yield Seconds(0.3f);
    UIUtil::SetDisplay(_tapIcon, true);
    const double since = Clock::GameTime();
    // Below 0 only a tap goes on; 0 goes on at once.
    while (!IsTapped() && (_setting.LastWaitSec < 0 || Clock::GameTime() - since < double(_setting.LastWaitSec)))
        co_yield Frame();
    if (!IsTapped())
        co_return;
    AudioManager::PlaySe(SeMap::SystemType::Tap);
    co_yield Frame(); // the tap that turns a page doesn't complete the next one
}

Routine TutorialMessage::UpdateOut()
{
    co_yield UIUtil::WaitForPlayAnimation(_simpleAnim, "Out");
    // The icon is still seen during the animation, so it is unloaded only now.
    _charaIcon->UnloadIcon();
    _stateMachine.Next(State::OutFinish);
    UIUtil::StopSafe(_simpleAnim);
    UIUtil::SetDisplay(this, false);
}

} // namespace App
