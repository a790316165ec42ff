#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"

#include "art/actor/ScreenJoystickInput.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"

namespace App
{

void DungeonPlayerCtrlManual::Init(Handle<DungeonCharaActor> actor)
{
    _actor = actor;
    const auto views = Dungeon<FieldViews>();
    if (auto* stick = views ? views->GetScreenJoystickInput() : nullptr)
        stick->AddController(&_actorController);
    if (_actor)
        _actor->OnSetup = {this, [this] { _stateMachine.Next(State::Init); }};
    _stateMachine.Register(State::Init, {this, &DungeonPlayerCtrlManual::UpdateInit});
    _stateMachine.Register(State::Idle, {this, &DungeonPlayerCtrlManual::UpdateIdle});
    _stateMachine.Register(State::Move, {this, &DungeonPlayerCtrlManual::UpdateMove});
}

DungeonPlayerActor* DungeonPlayerCtrlManual::GetPlayerActor() const
{
    return dynamic_cast<DungeonPlayerActor*>(static_cast<DungeonCharaActor*>(_actor));
}

Routine DungeonPlayerCtrlManual::UpdateInit()
{
    while (!_actor || !_actor->SetupFinished)
        co_yield Frame();
    _stateMachine.Next(State::Idle);
}

Routine DungeonPlayerCtrlManual::UpdateIdle()
{
    _actorController.Clear();
    while (_actor)
    {
        if (!_pause)
            _actor->SetIdleAnim();
        if (!_pause && (_actorController.IsMove() || _actor->IsNavMove()))
            break;
        co_yield Frame();
    }
    _stateMachine.Next(State::Move);
}

Routine DungeonPlayerCtrlManual::UpdateMove()
{
    while (auto* player = GetPlayerActor())
    {
        if (_pause || !(_actorController.IsMove() || player->IsNavMove()))
            break;
        player->SetRunAnim();
        player->UpdateController(_actorController);
        co_yield Frame();
    }
    if (_actor)
        _actor->ResetNavMove();
    _stateMachine.Next(State::Idle);
}

void DungeonPlayerCtrlManual::Pause(bool isPaused)
{
    _pause = isPaused;
    if (isPaused)
        Stop();
    else if (_actor)
        _actor->ResetAnim();
}

void DungeonPlayerCtrlManual::Stop()
{
    _actorController.ClearAutoInput();
    _actorController.ClearDash();
    if (!_actor)
        return;
    _actor->ResetNavMove();
    _actor->SetIdleAnim();
}

} // namespace App
