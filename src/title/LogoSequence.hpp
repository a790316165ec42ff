#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// The maker's logo, a warning that waits for a tap and, the first time, the intro movie. Meanwhile the design data and
// the list of downloads are fetched.
class LogoSequence final : public QelComponent
{
private:
    enum class State
    {
        Init,
        DrellLogo,
        Warning,
        Introduction,
        Wait
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }

    Routine UpdateInit();
    static Routine PrepareBundleList();
    Routine UpdateDrellLogo();
    Routine UpdateWarning();
    Routine UpdateIntroduction();
    Routine UpdateWait();
    Routine WaitInOut(bool isIn);

    void OnClickScreen() { _screenTaped = true; }

    Handle<CanvasGroup> _canvasGroup;
    Handle<SceneObject> _drellLogo, _warning;
    Handle<Label> _warningText;
    Handle<Button> _screenTouch;

    StateMachine<State> _stateMachine{State::Init};
    bool _screenTaped = false; // since it was last cleared
};

} // namespace App
