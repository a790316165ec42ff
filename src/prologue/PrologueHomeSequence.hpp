#pragma once
#include "core/SingletonComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/Template.hpp"
#include "home/HomeSequence.hpp"
#include "party/PartyEdit.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

class TutorialManager;

// Leads through the two steps of the prologue that take place at home. It stands on the home's own object, which does
// nothing by itself until the prologue has ended.
class PrologueHomeSequence final : public SingletonComponent<PrologueHomeSequence>
{
public:
    static void Attach(HomeSequence* home); // as HomeHooks::StartPrologueHome
    void SetHomeSequence(HomeSequence* home) { _homeSequence = home; }

    void StartPrologue(MstPrologueStepEnum step, Ref<const Template> partyEditTemplate);
    bool IsFinish() const { return _stateMachine.IsState(State::Finish); }
    Routine WaitFinish();

private:
    enum class State
    {
        Init,
        Setup,
        ExplainGacha,
        ExplainPartyEdit,
        Finish
    };

    void OnSingletonAwake() override;
    void EachFrame() override { _stateMachine.Update(); }

    Routine UpdateSetup();
    Routine UpdateExplainGacha();
    Routine UpdateExplainPartyEdit();

    static TutorialManager* Begin(); // from now on only what the guide points at can be touched
    void End();
    Routine WaitForTap(Handle<AppButton> button, Vector2 size);
    Routine WaitForHomeButton(HomeSequence::TargetButtonType type);
    Routine TapPosition(MstPartyUnitPositionEnum position); // of the party on screen
    Routine SetStyle(MstPartyUnitPositionEnum position, int64_t styleId);
    void ShowHome(bool isShown);
    static Routine Fail(); // ends the prologue for now

    Handle<HomeSequence> _homeSequence;
    Handle<PartyEdit> _partyEdit;
    Ref<const Template> _partyEditTemplate;
    State _nextState = State::Finish;
    MstPrologueStepEnum _curStep{};
    StateMachine<State> _stateMachine{State::Init};
};

} // namespace App
