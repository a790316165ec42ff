/*
 * Turns stick input, the dash button and automatic routes into steps of the player actor, through
 * a state machine of Init, Idle, Move and Attack. Each Update runs the current state, then leans
 * the camera. Idle waits for stick input, a route or an automatic mode that is due, and hands over
 * to Move, which steps the actor until neither stick nor route is left. Pausing doesn't switch
 * states itself: it sets a flag that Move answers by falling back to Idle, while Idle just waits.
 * Init must run before the first Update.
 */
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"

#include "art/actor/ScreenJoystickInput.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/hud/DungeonActionList.hpp"
#include "engine/Clock.hpp"
#include "hub/quest/QuestTotals.hpp"

namespace App
{

namespace
{

bool IsHoldDash()
{
    const auto menus = Dungeon<FieldMenus>();
    return menus && menus->GetActionList() && menus->GetActionList()->IsHoldDashToggleOn();
}

} // namespace

void DungeonPlayerCtrlManual::Init(Handle<DungeonCharaActor> actor)
{
    _actor = actor;
    const auto views = Dungeon<FieldViews>();
    if (auto* stick = views ? views->GetScreenJoystickInput() : nullptr)
        stick->AddController(&_actorController);
    // When the actor raises OnSetup the machine goes back to Init, so nothing steers it until
    // SetupFinished is set again.
    if (_actor)
        _actor->OnSetup = {this, [this] { _stateMachine.Next(State::Init); }};
    // Runs on leaving Move, whatever the next state is, so no old route carries on under Idle or
    // Attack.
    const auto leaveMove = [this]
    {
        if (_actor)
            _actor->ResetNavMove();
    };
    _stateMachine.Register(State::Init, {this, &DungeonPlayerCtrlManual::UpdateInit});
    _stateMachine.Register(
        State::Idle, {this, &DungeonPlayerCtrlManual::UpdateIdle}, {this, &DungeonPlayerCtrlManual::EnterIdle});
    _stateMachine.Register(State::Move, {this, &DungeonPlayerCtrlManual::UpdateMove}, {}, {this, leaveMove});
    _stateMachine.Register(State::Attack, {this, &DungeonPlayerCtrlManual::UpdateAttack}, {},
        {this, &DungeonPlayerCtrlManual::ExitAttack});
    _stateMachine.Next(State::Idle);
}

// Null when the actor is gone or isn't a player, which is why callers check it each time.
DungeonPlayerActor* DungeonPlayerCtrlManual::GetPlayerActor() const
{
    return dynamic_cast<DungeonPlayerActor*>(static_cast<DungeonCharaActor*>(_actor));
}

void DungeonPlayerCtrlManual::Update()
{
    _stateMachine.Update();
    const auto views = Dungeon<FieldViews>();
    if (views && views->GetDungeonCamera() && EnableCameraUpdate && !_actorController.IsDashAttack())
        views->GetDungeonCamera()->UpdateCameraOffset(GetPlayerActor());
}

Routine DungeonPlayerCtrlManual::UpdateInit()
{
    while (!_actor || !_actor->SetupFinished)
        co_yield Frame();
    _stateMachine.Next(State::Idle);
}

// ---- standing

void DungeonPlayerCtrlManual::EnterIdle()
{
    DungeonPlayerActor* player = GetPlayerActor();
    if (!player)
        return;
    player->SetIdleAnim();
    player->SetDirectionArrowAuto();
    // With the hold toggle on, the actor's dash flag outlives a stop.
    if (!IsHoldDash())
        player->ResetDash();
    _actorController.Clear();
    _actorController.ResetDashReleaseDelayTime();
}

Routine DungeonPlayerCtrlManual::UpdateIdle()
{
    while (DungeonPlayerActor* player = GetPlayerActor())
    {
        if (!_pause)
        {
            player->Stamina.Update(false, Clock::DeltaTime());
            player->SetIdleAnim();
            // The count only runs down in an automatic mode and outside a pause. From 10, ten
            // frames pass and the eleventh sets off again; at 0 it sets off at once.
            if (!IsManual() && _autoRevertCount-- < 1)
            {
                if (IsAutoToGoal())
                    SetAutoToGoal(false, _autoMoveType);
                else
                    Move(_targetPoint, {});
                _stateMachine.Next(State::Move);
                co_return;
            }
            if (_actorController.IsMove() || player->IsNavMove())
            {
                _stateMachine.Next(State::Move);
                co_return;
            }
        }
        co_yield Frame();
    }
}

// ---- walking

Routine DungeonPlayerCtrlManual::UpdateMove()
{
    if (_pressDashButton)
        ++Hub<QuestTotals>()->DungeonTotals().DashNum;
    while (DungeonPlayerActor* player = GetPlayerActor())
    {
        // Leaving the loop leads to Idle, and stamina stands still there until the pause ends.
        if (_pause)
            break;
        _actorController.SetEnableAutoInput(true);
        bool isMoving = _actorController.IsMove() || player->IsNavMove();
        const bool isDash = isMoving && _pressDashButton && player->Stamina.IsStaminaValid();
        // Read before SetDash overwrites it: this is the last frame's dash, and stamina is charged
        // for that one.
        const bool wasDashing = isMoving && _actorController.IsDash();
        _actorController.SetDash(isDash);
        player->SetDirectionArrowAuto();
        UpdateMoveTarget(isDash);
        // Checked after UpdateMoveTarget, which may just have asked for a new route. With a
        // reservation the run to the goal starts again instead of ending in Idle.
        if (!_actorController.IsMove() && !player->IsNavMove())
        {
            if (!_reserveAutoToGoal)
                break;
            SetAutoToGoal(isDash, _autoMoveType);
        }
        if (player->IsNavMove())
            _actorController.ClearAutoInput();
        isMoving = _actorController.IsMove() || player->IsNavMove(); // it may wait for what it stands at
        player->SetAnim(isMoving ? DungeonPlayerActor::AnimType::Run : DungeonPlayerActor::AnimType::Idle);
        const bool hitObstacle = player->UpdateController(_actorController, _moveType);
        // A dash that runs into something neither spends nor recovers stamina in that frame.
        if (!wasDashing || !hitObstacle)
            player->Stamina.Update(wasDashing, Clock::DeltaTime());
        co_yield Frame();
    }
    _stateMachine.Next(State::Idle);
}

// Asks for the goal route again when the dash state has changed, or else once a frame while
// retries remain.
void DungeonPlayerCtrlManual::UpdateMoveTarget(bool isDash)
{
    if (!IsAutoToGoal())
        return;
    if (isDash != _autoMoveDash)
        SetAutoToGoal(isDash, _autoMoveType);
    else if (_calcRetryCount > 0)
    {
        --_calcRetryCount;
        SetAutoToGoal(isDash, _autoMoveType);
    }
}

// Refused with an empty result during Init and Attack. The state changes only if the actor found a
// place to go, so a failed request leaves Idle in Idle.
std::optional<Vector3> DungeonPlayerCtrlManual::Move(Vector3 target, DungeonCharaActor::NavMove how)
{
    if (!GetPlayerActor() || !(_stateMachine.IsState(State::Idle) || IsMove()))
        return std::nullopt;
    const auto place = _actor->SetNavMove(target, how);
    if (place)
        _stateMachine.Next(State::Move);
    return place;
}

std::optional<Vector3> DungeonPlayerCtrlManual::SetAutoToOther(Vector3 target, bool isQuick)
{
    if (!isQuick)
        _moveType = MoveType::AutoToOther;
    // Mode, target and count are set even if Move refuses. A tap during a blow can thus be taken
    // up by Idle later, without the wait that follows a pause.
    _autoRevertCount = 0;
    _targetPoint = target;
    return Move(target, {.IsQuick = isQuick});
}

void DungeonPlayerCtrlManual::SetMoveManual()
{
    _moveType = MoveType::Manual;
    _reserveAutoToGoal = false;
}

// A route already under way is requested again, so that it takes on the new speed.
void DungeonPlayerCtrlManual::Dash(bool isOn)
{
    _pressDashButton = isOn;
    if (IsAutoToGoal())
        SetAutoToGoal(isOn, _autoMoveType);
    else if (_moveType == MoveType::AutoToOther)
        Move(_targetPoint, {.IsDash = isOn});
}

// ---- pauses

void DungeonPlayerCtrlManual::Pause(bool isPaused)
{
    _pause = isPaused;
    DungeonPlayerActor* player = GetPlayerActor();
    if (!player)
        return;
    if (isPaused)
    {
        player->DestroyActionCollision();
        // Or-ed in, so a request to cut the blow short that is already pending isn't lost when
        // pausing outside Attack.
        ForceAttackFinish |= IsAttack(); // without it the blow would never end
        _autoRevertCount = MoveTypeRevertTime;
        Stop();
        return;
    }
    // Stick control gives way to the reserved run to the goal, but only if nothing is moving or
    // striking right now.
    const bool isIdle = _stateMachine.IsState(State::Init) || _stateMachine.IsState(State::Idle);
    if (isIdle && _reserveAutoToGoal && IsManual())
        _moveType = MoveType::AutoToGoal;
    player->ResetAnim();
}

// Leaves the state and the move type alone: Move finds nothing to follow and ends by itself, and
// an automatic mode can resume from Idle.
void DungeonPlayerCtrlManual::Stop()
{
    _actorController.ClearAutoInput();
    _actorController.ClearDash();
    _actorController.SetDashAttack(false);
    _pressDashButton = false;
    DungeonPlayerActor* player = GetPlayerActor();
    if (!player)
        return;
    player->SetDisplayDirectionArrow(true);
    player->ResetNavMove();
    player->ResetDash();
    // A blow still playing keeps its motion.
    if (player->IsAttackFinished())
        player->SetIdleAnim();
}

} // namespace App
