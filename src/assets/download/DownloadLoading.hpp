#pragma once
#include "assets/LoadState.hpp"
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/Template.hpp"
#include "engine/ui/CanvasGroup.hpp"

namespace App
{

// What the loading screen shows during a long download: one tip after the other.
class DownloadLoading final : public QelComponent
{
public:
    static NowLoading::Setting Screen(); // the loading screen with this on it
    static Routine PreLoad(); // brings the tips to the device, before everything else

private:
    enum class State
    {
        Init,
        Display,
        Wait
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override { _stateMachine.Next(State::Display); }
    void EachFrame() override { _stateMachine.Update(); }
    void WhenDestroyed() override;

    Routine UpdateDisplay();
    Routine UpdateWait();
    Routine ShowTip(int number);
    Routine Fade(float from, float to);
    void UnloadTip();

    Handle<SceneObject> _attachTop;
    Handle<CanvasGroup> _canvasGroup; // a cover over the tip
    float _waitSec = 10;

    Ref<LoadState<Template>> _tip;
    StateMachine<State> _stateMachine{State::Init};
};

} // namespace App
