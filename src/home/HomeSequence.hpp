#pragma once
#include "core/StateMachine.hpp"
#include "engine/Template.hpp"
#include "home/HomeCanvas.hpp"
#include "home/HomeCharacter.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

// The home screen, from the arrival to the way out: news from the server, login bonuses, what somebody has to tell,
// results, a greeting, and then the player's turn.
class HomeSequence final : public QelComponent
{
public:
    enum class TargetButtonType // where a lesson can lead
    {
        Gacha,
        PartyEdit,
        MainStory,
        WorldMap
    };

    // ---- for all screens

    static inline bool ForceOpenUpgradeMenu = false; // the home opens it when it comes, and takes this back

    static bool CheckRelogin(); // true: the day has changed, and the player is on the way to the title
    static Routine CheckReloginAndWait(); // then it never ends
    static void PlayHomeBgm();

    // ---- for lessons, and for whoever leads through the first play

    bool IsIdle() const { return _stateMachine.IsState(State::Idle); }
    void SetDisplay(bool isShown);
    void SetCanvasCamera(bool isShown);
    Handle<SceneObject> GetCanvasNode() const { return _nullCanvas; } // for windows that fill the screen
    Handle<HomeCanvas> GetHomeCanvas() const { return _homeCanvas; }

    Routine ForceInitialize(); // only who lives here, without badges and banners
    Handle<HomeButton> GetHomeButton(TargetButtonType type) const;
    Routine FocusButton(TargetButtonType type, Callback<void()> onClick); // nothing else can be tapped

    Routine WaitUpdateHomeCharacter(bool isChange, bool playVoice); // after the player has chosen who is here
    Routine WaitUpdateHomeCharacterForStyleEffect(); // after somebody may have got another look

private:
    enum class State
    {
        Init,
        Wait,
        Idle,
        Translate,
        TranslateToDungeonSelect,
        LoginBonus,
        HomeEvent
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }

    Handle<SceneObject> _root, _nullCanvas;
    Handle<HomeCanvas> _homeCanvas;
    Handle<HomeCharacter> _homeCharacter;

    StateMachine<State> _stateMachine{State::Init};
};

} // namespace App
