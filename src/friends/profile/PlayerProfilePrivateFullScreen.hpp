#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/StateMachine.hpp"
#include "dialogs/Screen.hpp"
#include "records/user/profile_names.hpp"
#include "records/user/progress_names.hpp"
#include "ui/CaptureScreenButton.hpp"
#include "ui/effects/QelUIDecorator.hpp"
#include "ui/effects/QelUIGradationMap.hpp"

namespace App
{

// The player's picture alone, as old paper, in ink or with its date, and from here to others. Its buttons go by
// themselves; a tap on the picture brings them back.
class PlayerProfilePrivateFullScreen final : public Screen
{
public:
    void Initialize(const ProfileData& profile, const StillData& still, bool isShareable);

private:
    enum class State
    {
        ButtonIn,
        Idle,
        ButtonOut,
        FullScreen,
        Option,
        Sns // the picture is on its way to others
    };
    enum class CustomizeMode
    {
        Normal,
        Sepia,
        Monochrome,
        Time
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachFrame() override;
    void OnTapBack() override;

    Routine UpdateButtonIn();
    Routine UpdateIdle();
    Routine UpdateButtonOut();
    void OnTapCustomize(CustomizeMode mode);
    void SetCustomImage(CustomizeMode mode);
    Routine Share();

    Handle<Image> _fullScreenStillImage;
    Handle<QelUIGradationMap> _gradationMap; // old paper
    Handle<QelUIDecorator> _uiDecorator; // ink
    Handle<SceneObject> _optionLayout, _noSpoilerIcon, _messageWindow;
    Handle<Label> _fullScreenCommentChara, _fullScreenComment, _dateTimeText;
    Handle<AppButton> _fullScreenBackButton; // the picture
    Handle<ClipPlayer> _buttons; // "In" and "Out"
    Handle<AppButton> _meatBallMenuButton, _backButton, _sepiaButton, _monochroButton, _timeButton, _closeButton;
    Handle<CaptureScreenButton> _captureScreenButton;

    StateMachine<State> _stateMachine{State::ButtonIn};
    CustomizeMode _customizeMode{};
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
