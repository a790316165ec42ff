#pragma once
#include "core/actor/SerializedSingletonActor.hpp"
#include "core/StateMachine.hpp"
#include "drama/destiny/DestinyChoiceManager.hpp"
#include "drama/destiny/DestinyChoicePlayParameter.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

class DestinyChoiceResource;

// Leads through the Question: both doors and their words, who speaks for each, the answer, and what it opens.
class DestinyChoiceSystem final : public SerializedSingletonActor<DestinyChoiceSystem>
{
public:
    using PlayParameter = DestinyChoicePlayParameter;
    enum class TimeScale
    {
        Default,
        Skip // 100 times as fast
    };

    DestinyChoiceSystem() : SerializedSingletonActor(ActorGroup::System) {}

    // ---- for DestinyChoiceManager

    void Setup(const DestinyChoiceManager::Setting& setting);
    void KeywordDataSet(const DestinyChoiceManager::Setting& setting);
    void StartSetup() { _stateMachine.Next(State::SetupWait); }
    void Play();
    void TearDown();
    bool IsReady() const { return _stateMachine.IsState(State::Ready); }
    bool IsError() const { return _stateMachine.IsState(State::Error); }
    bool IsFinish() const { return _stateMachine.IsState(State::Finish); }
    void HideCanvases();

    // ---- for what stands in the scene

    void SetChoiceType(MstDestinyRouteTypeFlags route);
    void SetActiveTapObject(bool onOff); // whether taps on the screen are caught
    void SetVisibleSkipButton(bool visible);
    static void SetTimeScale(TimeScale timeScale);
    void ShowSkipDialog() { Run(AskSkip()); }

private:
    enum class State
    {
        Init,
        SetupWait,
        Load,
        Ready, // and waits
        StartTransition,
        ExitTransition,
        TearDown,
        Finish,
        Error,
        Scene01, // both doors and their words
        Scene02, // who speaks for the first one
        Scene03, // what it leads to
        Scene04, // the same for the other
        Scene05,
        Scene06, // the answer
        Scene07 // the door opens
    };

    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void OnStart() override;
    void Update() { _stateMachine.Update(); }

    Routine UpdateInit();
    Routine UpdateSetupWait();
    Routine UpdateLoad();
    Routine UpdateStartTransition();
    Routine UpdateIntroduction();
    Routine UpdateSpeechA();
    Routine UpdateMonologueA();
    Routine UpdateSpeechB();
    Routine UpdateMonologueB();
    Routine UpdateDecision();
    Routine UpdateConclusion();
    Routine UpdateExitTransition();
    Routine UpdateTearDown();
    Routine UpdateError();
    Routine PlayMonologue(MstDestinyRouteTypeFlags route);
    Routine AskSkip();
    bool IsSkippable() const;
    void SkipCurrent();
    void SetReturnActiveScene() const;

    Handle<DestinyChoiceResource> _resource;
    StateMachine<State> _stateMachine{State::Init};
    Ref<const PlayParameter> _playParameter; // none until it is played
    MstDestinyRouteTypeFlags _decidedRoute{};
    std::string _returnActiveSceneName;
    bool _isReplyReadPlayMode = false, _isDisplayNoSpoilersIcon = false;
    bool _isSkipRetry = false; // it was answered before, and the town not yet finished
    bool _isSkip = false; // whatever comes next is skipped, too
};

} // namespace App
