#pragma once
#include "core/StateMachine.hpp"
#include "dialogs/Dialog.hpp"
#include "drama/stage/DramaPart.hpp"
#include "drama/talk/DramaMeatballMenu.hpp"
#include "ui/CaptureScreenButton.hpp"
#include "ui/QelUICanvasGroupColor.hpp"

namespace App
{

// The menu while a film plays, which stands still meanwhile.
class DramaOptionMovie final : public DramaPart
{
public:
    void Open(Handle<DramaMeatballMenu> meatball, bool isRecollection);
    bool IsClosed() const { return _stateMachine.IsState(State::Ready); }
    void SetSnsDisable(bool isDisabled); // nobody may share pictures of this story
    Routine ForceHide(bool immediately) override;

private:
    enum class State
    {
        Init,
        Ready,
        Show,
        Idle,
        Hide,
        Wait, // for the answer whether the film shall end
        Stop,
        Sns // a picture is taken
    };

    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void OnStart() override { OnUpdate.Add({this, &DramaOptionMovie::UpdateOwn}); }
    void UpdateOwn() { _stateMachine.Update(); }

    Routine UpdateInit();
    Routine UpdateShow();
    Routine UpdateWait();
    Routine UpdateStop();
    Routine UpdateHide();

    void OnClickStopButton();
    void OnCloseButton();
    void OnAnswer(Dialog::ButtonType button);
    void OnSnsClick() { _stateMachine.Next(State::Sns); }
    void OnSnsFinish();
    void SetShown(bool isShown);
    void SetButtonsInteractable(bool isInteractable);
    Routine Animate(std::string clip, float opacity); // the buttons, and what lies behind them
    void SetOpacity(float opacity) { _bgImage->Tint.A = opacity; }

    Handle<Image> _bgImage;
    Handle<AppButton> _stopButton, _closeButton;
    Handle<CaptureScreenButton> _snsButton;
    Handle<QelUICanvasGroupColor> _snsButtonColor;
    std::vector<Handle<ClipPlayer>> _animations;

    Handle<DramaMeatballMenu> _meatball; // that opened it
    bool _snsDisable = false, _isRecollection = false;
    float _bgOpacity = 0;
    BackKeyUtil _backKey;
    StateMachine<State> _stateMachine{State::Init};
};

} // namespace App
