/*
 * Shows one picture over the whole screen, with buttons that come and go by a state machine.
 * ButtonIn, Idle and ButtonOut follow one another by their routines and end in FullScreen, where a
 * tap starts again at ButtonIn. From Idle the menu leads to Option, where the look is changed or
 * the picture shared; sharing passes through Sns and returns to Idle. EachFrame derives from the
 * state which controls are visible, so the other methods just move the state on.
 */
#include "friends/profile/PlayerProfilePrivateFullScreen.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/profile.hpp"
#include "records/user/progress.hpp"
#include "sns/SnsManager.hpp"
#include "ui/input/TouchEffectArea.hpp"

namespace App
{

HOVRA_COMPONENT(PlayerProfilePrivateFullScreen)

void PlayerProfilePrivateFullScreen::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_fullScreenStillImage, _gradationMap, _uiDecorator, _optionLayout, _noSpoilerIcon, _messageWindow,
        _fullScreenCommentChara, _fullScreenComment, _dateTimeText, _fullScreenBackButton, _buttons,
        _meatBallMenuButton, _backButton, _sepiaButton, _monochroButton, _timeButton, _closeButton,
        _captureScreenButton));
}

void PlayerProfilePrivateFullScreen::WhenCreated()
{
    // FullScreen, Option and Sns have no routine here: they last until a tap or the end of Share
    // moves on.
    _stateMachine.Register(State::ButtonIn, {this, &PlayerProfilePrivateFullScreen::UpdateButtonIn});
    _stateMachine.Register(State::Idle, {this, &PlayerProfilePrivateFullScreen::UpdateIdle});
    _stateMachine.Register(State::ButtonOut, {this, &PlayerProfilePrivateFullScreen::UpdateButtonOut});
    const auto leadOn = [this](AppButton* button, State from, State to)
    {
        const auto go = [this, from, to]
        {
            // A tap counts in one state alone. Without this check, a tap on the menu while the
            // buttons slide out would still open the options.
            if (_stateMachine.IsState(from))
                _stateMachine.Next(to);
        };
        UIUtil::AddListener(button, {this, go});
    };
    leadOn(_fullScreenBackButton, State::FullScreen, State::ButtonIn);
    leadOn(_meatBallMenuButton, State::Idle, State::Option);
    leadOn(_closeButton, State::Option, State::Idle);
    UIUtil::AddListener(_backButton, {this, &PlayerProfilePrivateFullScreen::OnTapBack});
    UIUtil::AddListener(_sepiaButton, {this, [this] { OnTapCustomize(CustomizeMode::Sepia); }});
    UIUtil::AddListener(_monochroButton, {this, [this] { OnTapCustomize(CustomizeMode::Monochrome); }});
    UIUtil::AddListener(_timeButton, {this, [this] { OnTapCustomize(CustomizeMode::Time); }});
    _captureScreenButton->Setup({.CaptureRenderRoot = GetSceneObject(),
        .OnParentReady = {this, [this] { return _stateMachine.IsState(State::Option); }},
        .OnClickCallback = {this, [this] { _stateMachine.Next(State::Sns); }},
        .PreExec = SimpleInformation::Clear,
        .OnFinishCallback = {this, [this] { Run(Share()); }}});
}

void PlayerProfilePrivateFullScreen::Initialize(const ProfileData& profile, const StillData& still, bool isShareable)
{
    SpriteManager::SetDramaOverlayImage(_fullScreenStillImage, still.StillId, _loadInfo);
    // Hides a label without text and reports whether there was any, so the message window goes
    // only when both speaker and words are empty.
    const auto show = [](Label* label, const std::string& text)
    {
        UIUtil::SetText(label, text);
        UIUtil::SetDisplay(label, !text.empty());
        return !text.empty();
    };
    const bool isSpoken = show(_fullScreenCommentChara, profile.PrivateCommentChara);
    const bool isWritten = show(_fullScreenComment, profile.PrivateComment);
    UIUtil::SetDisplay(_messageWindow, isSpoken || isWritten);
    UIUtil::SetText(_dateTimeText, AppTimeUtil::GetYmdString(still.GetDateTime));
    // Icon and capture button are opposites: a picture not to be shared shows the icon and offers
    // no way to capture it.
    UIUtil::SetDisplay(_noSpoilerIcon, !isShareable);
    UIUtil::SetDisplay(_captureScreenButton, isShareable);
}

void PlayerProfilePrivateFullScreen::WhenEnabled()
{
    Screen::WhenEnabled();
    // Each opening starts with the plain picture and the buttons sliding in, whatever look and
    // state the last one ended with.
    SetCustomImage(CustomizeMode::Normal);
    _stateMachine.Next(State::ButtonIn);
    if (const auto effects = TouchEffectArea::Instance())
        effects->PushEnableEffect(false);
}

void PlayerProfilePrivateFullScreen::WhenDisabled()
{
    if (const auto effects = TouchEffectArea::Instance())
        effects->PopEnableEffect();
    Screen::WhenDisabled();
}

void PlayerProfilePrivateFullScreen::EachFrame()
{
    Screen::EachFrame();
    _stateMachine.Update();
    UIUtil::SetDisplay(_optionLayout, _stateMachine.IsState(State::Option));
    // Relies on the order of State: ButtonIn, Idle and ButtonOut stand before FullScreen, Option
    // and Sns after it. A new state's place in the enum decides whether the buttons show.
    UIUtil::SetDisplay(_buttons, _stateMachine.Current() < State::FullScreen);
}

void PlayerProfilePrivateFullScreen::OnTapBack()
{
    // Going back works while the buttons rest. In Option the close button has to be used first.
    if (_stateMachine.IsState(State::Idle))
        GetSceneObject()->SetActive(false);
}

// ---- its buttons

Routine PlayerProfilePrivateFullScreen::UpdateButtonIn()
{
    co_yield UIUtil::WaitForPlayAnimation(_buttons, "In");
    _stateMachine.Next(State::Idle);
}

Routine PlayerProfilePrivateFullScreen::UpdateIdle()
{
    constexpr float buttonDispTime = 2;
    co_yield Seconds(buttonDispTime);
    _stateMachine.Next(State::ButtonOut);
}

Routine PlayerProfilePrivateFullScreen::UpdateButtonOut()
{
    co_yield UIUtil::WaitForPlayAnimation(_buttons, "Out");
    // Waits for "Out" to end, since EachFrame hides the buttons from FullScreen on and would cut
    // the animation short.
    _stateMachine.Next(State::FullScreen);
}

// ---- how the picture looks

void PlayerProfilePrivateFullScreen::OnTapCustomize(CustomizeMode mode)
{
    // A second tap on the look in use takes it off: Sepia, then Sepia again, gives Normal.
    if (_stateMachine.IsState(State::Option))
        SetCustomImage(mode == _customizeMode ? CustomizeMode::Normal : mode);
}

void PlayerProfilePrivateFullScreen::SetCustomImage(CustomizeMode mode)
{
    using Words = MstMessageTypeEnum;
    // Sets all three effects each time, so one look replaces another. The button of the look in
    // use offers the default instead: in Time, the time button reads PrivateCustomDefault and the
    // other two keep their names.
    _customizeMode = mode;
    _gradationMap->SetEnabled(mode == CustomizeMode::Sepia);
    _uiDecorator->Saturate(mode == CustomizeMode::Monochrome ? 1 : 0);
    UIUtil::SetDisplay(_dateTimeText, mode == CustomizeMode::Time);
    const auto name = [mode](AppButton* button, CustomizeMode its, Words words)
    { UIUtil::SetText(button, Message::Get(mode == its ? Words::PrivateCustomDefault : words)); };
    name(_sepiaButton, CustomizeMode::Sepia, Words::PrivateCustomSepia);
    name(_monochroButton, CustomizeMode::Monochrome, Words::PrivateCustomMonochro);
    name(_timeButton, CustomizeMode::Time, Words::PrivateCustomTime);
}

Routine PlayerProfilePrivateFullScreen::Share()
{
    co_yield SnsManager::ShareFor(_captureScreenButton, SnsContents::GetProfileMyPhoto());
    // Back to Idle whatever came of the sharing, which also starts the two seconds before the
    // buttons leave anew.
    _stateMachine.Next(State::Idle);
}

} // namespace App
