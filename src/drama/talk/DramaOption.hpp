#pragma once
#include "core/StateMachine.hpp"
#include "dialogs/Dialog.hpp"
#include "drama/stage/DramaPart.hpp"
#include "drama/talk/DramaMeatballMenu.hpp"
#include "drama/talk/DramaSkipCheckDialogContent.hpp"
#include "ui/CaptureScreenButton.hpp"
#include "ui/QelUICanvasGroupColor.hpp"

#include <array>

namespace App
{

// The menu of a story: speed, log, skip, auto, a picture of the screen. The next story begins with it as it was left,
// open or closed.
class DramaOption final : public DramaPart
{
public:
    void Open(Handle<DramaMeatballMenu> meatball, bool isRecollection); // as soon as it can
    bool IsClosed() const { return _stateMachine.IsState(State::Ready); }
    Routine ForceHide(bool immediately) override; // the player didn't ask for it, so that isn't remembered

    void SetSkipDisableConstant(bool isDisabled); // for the whole story
    void SetSnsDisableConstant(bool isDisabled);
    void SetSkipDisable(bool isDisabled); // for now
    void SetSnsDisable(bool isDisabled);

private:
    enum class State
    {
        Init,
        Ready,
        Show,
        Idle,
        Hide,
        Skip, // the player is asked
        Sns // a picture is taken
    };

    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void WhenDisabled() override { _backKey.Pop(this); }
    void Update();

    Routine UpdateInit();
    Routine UpdateShow();
    Routine UpdateHide();
    Routine UpdateSkip();

    void OnClickSpeedButton();
    void OnClickLogButton();
    void OnClickSkipButton();
    void OnClickAutoButton();
    void OnCloseButton();
    void OnSkipAnswer(Dialog::ButtonType button);
    void RequestSkip(bool isAll);

    bool IsSnsReady() const;
    void OnSnsClick();
    void OnSnsFinish();

    std::array<Handle<AppButton>, 5> AllButtons() const
    {
        return {_speedButton, _logButton, _skipButton, _autoButton, _closeButton};
    }
    void SetDisplayButtons(bool isShown);
    void SetInteractable(bool isInteractable);
    Routine PlayAll(std::string clip);
    void ShowSpeed();
    void ShowAuto();
    void ToggleAuto();

    Handle<AppButton> _speedButton, _logButton, _skipButton, _autoButton, _closeButton;
    Handle<Label> _speedText, _autoText;
    Handle<SceneObject> _speedActiveObj, _autoActiveObj; // while they do something other than usual
    Handle<SceneObject> _snsButtonObj, _captureRenderRoot;
    Handle<CaptureScreenButton> _snsButton;
    Handle<QelUICanvasGroupColor> _skipButtonColor, _snsButtonColor;
    Ref<const Template> _dramaSkipCheckDialogContent;
    std::string _skipRefusal;
    std::vector<Handle<ClipPlayer>> _animations; // "In", "Loop", "Out"

    Handle<DramaMeatballMenu> _meatball;
    Handle<DramaSkipCheckDialogContent> _skipCheck;
    bool _skipDisableConstant = false, _skipDisable = false, _snsDisableConstant = false, _snsDisable = false;
    bool _isRequestOpen = false, _isRecollection = false;
    bool _isForced = false; // it closes because a film comes
    StateMachine<State> _stateMachine{State::Init};
    BackKeyUtil _backKey;
};

} // namespace App
