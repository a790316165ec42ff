#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/SceneFields.hpp"
#include "ui/QelUICanvasGroupColor.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

class DramaMeatballMenu;

// The menu of the Question, behind the three dots: skip, or close it again.
class DestinyChoiceOption final : public QelComponent
{
public:
    void Init(const Callback<void()>& onClickSkip) { _onClickSkip = onClickSkip; }
    void Open(Handle<DramaMeatballMenu> meatballMenu); // as soon as it rests
    void Close(); // at once
    void SetSkipDisable(bool skipDisable);

private:
    enum class State
    {
        Init,
        Ready,
        Show,
        Idle,
        Hide,
        Skip
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    Routine UpdateInit();
    Routine UpdateShow();
    Routine UpdateHide();
    Routine UpdateSkip();
    void OnClickSkipButton();
    void OnClickCloseButton();
    void ShowButtons(bool isShown);
    void ShowSkipState();
    void ShowMeatball();
    Routine PlayAll(std::string clip);

    Handle<Image> _bgImage;
    Handle<AppButton> _skipButton, _closeButton;
    Handle<QelUICanvasGroupColor> _skipButtonColor;
    std::vector<Handle<ClipPlayer>> _animations; // "In", "Loop" and "Out"
    Handle<DramaMeatballMenu> _meatball;
    bool _skipDisable = false, _isRequestOpen = false;
    Callback<void()> _onClickSkip;
    StateMachine<State> _stateMachine{State::Init};
};

} // namespace App
