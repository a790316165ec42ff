#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

class BurstSlashMain;

// One stroke: a ring closes over the target, and the tap belongs where both meet. What is late or early by a little is
// still good.
class BurstSlashNotes final : public QelComponent
{
public:
    enum class State
    {
        Idle,
        Pre, // not shown yet
        Wait,
        Action,
        Miss,
        Finish
    };
    enum class Result : int32_t
    {
        None,
        Great,
        Good,
        Miss
    };
    static constexpr float ANIMATION_JUST_FRAME = 68.0f / 77; // of the ring's clip: it has closed

    void Initialize(BurstSlashMain* burstSlashMain, float duration); // seconds until the blow lands
    void Action(); // the tap; lost when nothing is shown yet
    bool IsAction() const { return _action; }
    Result GetResult() const { return _result; }
    bool IsFinish() const { return _stateMachine.IsState(State::Finish); }
    void SetForceFinish(); // it is never judged

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void SetTime(float time) const; // closes the ring
    Routine UpdatePre();
    Routine UpdateWait();
    Routine UpdateAction();
    Routine UpdateMiss();
    void Grade(Result result);
    void Leave() const;
    Routine WaitForFinish();

    Handle<SceneObject> _root, _nullNotes; // all of it; the ring
    Handle<ClipPlayer> _clipPlayer, _clipPlayerNotes, _clipPlayerResult;

    Handle<BurstSlashMain> _burstSlashMain;
    Result _result = Result::None;
    float _time = 0; // seconds until the perfect moment; below 0 after it
    bool _action = false; // it had its tap, or is past having one
    StateMachine<State> _stateMachine{State::Idle};
};

} // namespace App

ENUM_MEMBERS(App::BurstSlashNotes::Result, {"None", 0}, {"Great", 1}, {"Good", 2}, {"Miss", 3});
