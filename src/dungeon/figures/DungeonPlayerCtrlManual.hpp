#pragma once
#include "art/actor/ActorController.hpp"
#include "core/StateMachine.hpp"
#include "dungeon/figures/IDungeonActorCtrl.hpp"
#include "dungeon/hud/MenuIcons.hpp"

namespace App
{

// The player's hand: stick, buttons, and the crew's own sense of where it is going.
class DungeonPlayerCtrlManual final : public IDungeonActorCtrl
{
public:
    enum class State
    {
        Init,
        Idle,
        Move,
        Attack
    };

    void Init(Handle<DungeonCharaActor> actor) override;
    void Clear() override { _actor = nullptr; }
    void Update() override { _stateMachine.Update(); }
    void Pause(bool isPaused) override;
    bool IsPause() const override { return _pause; }
    void Stop() override;

    bool IsMove() const { return _stateMachine.IsState(State::Move); }

private:
    Routine UpdateInit();
    Routine UpdateIdle();
    Routine UpdateMove();
    DungeonPlayerActor* GetPlayerActor() const;

    Handle<DungeonCharaActor> _actor;
    ActorController _actorController;
    StateMachine<State> _stateMachine{State::Init};
    bool _pause = false;
};

} // namespace App
