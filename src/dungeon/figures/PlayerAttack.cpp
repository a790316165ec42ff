/*
 * Carries out the player's strike as one state of the control. Attack lets it begin, UpdateAttack
 * runs it frame by frame, and ResetAttack or SetEncountEnemyFlag can send the state machine back
 * to idle. Move, hit and delay times are counted down separately, so the lunge and the hit body
 * may end on different frames. The direction is picked once, at the start.
 */
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/foes/DungeonEnemyActor.hpp"
#include "engine/Clock.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

using Param = MstDungeonActionParamTypeEnum;

FixedValueInt64 DungeonPlayerCtrlManual::GetParam(bool isDash, Param type) const
{
    using Category = MstDungeonActionParamCategoryEnum;
    const auto ways = Dungeon<FieldWays>();
    return ways ? ways->GetActionParamValue(isDash ? Category::DashAttack : Category::NormalAttack, type)
                : FixedValueInt64();
}

void DungeonPlayerCtrlManual::Attack(bool isOn)
{
    DungeonPlayerActor* player = GetPlayerActor();
    if (!isOn || !player || !(_stateMachine.IsState(State::Idle) || IsMove()))
        return;
    // Without a delay the hit body exists before the state begins. With one, UpdateAttack creates
    // it when the delay has run out.
    if (GetParam(player->IsDash(), Param::AttackDelayTime) <= 0)
        player->CreateActionCollision();
    _stateMachine.Next(State::Attack);
}

Routine DungeonPlayerCtrlManual::UpdateAttack()
{
    DungeonPlayerActor* player = GetPlayerActor();
    if (!player)
        co_return;
    const bool isDash = player->IsDash();
    FixedValueInt64 attackTime = GetParam(isDash, Param::AttackTime), moveTime = GetParam(isDash, Param::MoveTime),
                    delayTime = GetParam(isDash, Param::AttackDelayTime);
    const float rigidityTime = GetParam(isDash, Param::RigidtyTime).ToSingle();
    player->Stamina.ConsumeGauge(GetParam(isDash, Param::ConsumeGauge));
    player->SetAnim(isDash ? DungeonPlayerActor::AnimType::AttackDash : DungeonPlayerActor::AnimType::Attack);
    const Vector3 direction = GetDashAttackDirection();
    _actorController.ForceAutoInput();
    _actorController.SetDashAttack(true, direction);
    player->SetDisplayDirectionArrow(false);
    // A request left over from an earlier strike would otherwise end this one in its first frame.
    ForceAttackFinish = false;

    // Kept apart because delayTime itself is counted down past zero.
    const bool isDelayed = delayTime > 0;
    bool isMoveOver = false, isAttackOver = false;
    while (_actor)
    {
        // The hit body follows the figure while it moves. Once the move is over the input is
        // released a single time, and the hit body is left alone, as attackTime may still be
        // running.
        if (moveTime > 0)
        {
            player->UpdateController(_actorController, _moveType);
            player->SetActionCollisionPos();
        }
        else if (!std::exchange(isMoveOver, true))
            ResetDashAttack(false);
        if (attackTime <= 0 && !std::exchange(isAttackOver, true))
            player->DestroyActionCollision();
        if (isMoveOver && isAttackOver)
            break;
        // A pause ends the strike instead of suspending it; the rigidity time below still follows.
        if (_pause || ForceAttackFinish)
        {
            ResetDashAttack(true);
            break;
        }
        // Time is taken off after the checks, so even a move time of 0.01 seconds gets one moving
        // frame.
        const FixedValueInt64 seconds = Clock::DeltaTime();
        if (player->IsActionCollisionEnabled())
            attackTime = attackTime - seconds;
        else if (isDelayed && !isAttackOver)
        {
            if (delayTime <= 0)
                player->CreateActionCollision();
            delayTime = delayTime - seconds;
        }
        moveTime = moveTime - seconds;
        co_yield Frame();
    }
    for (float rest = rigidityTime; rest > 0; rest -= Clock::DeltaTime())
        co_yield Frame();
    if (!_actor)
        co_return;
    player->SetDisplayDirectionArrow(true);
    if (_encountEnemyFlag)
        co_return; // whoever took it away lets the player go on
    if (_reserveAutoToGoal)
        SetAutoToGoal(isDash, _autoMoveType);
    _stateMachine.Next(_reserveAutoToGoal ? State::Move : State::Idle);
}

void DungeonPlayerCtrlManual::ExitAttack()
{
    _actorController.SetDashAttack(false); // whatever has cut it short: the stick is free again
    if (DungeonPlayerActor* player = GetPlayerActor())
        player->DestroyActionCollision();
}

// While the flag is set, a finished UpdateAttack picks no next state and the machine stays in
// Attack. Clearing the flag here is what releases it.
void DungeonPlayerCtrlManual::SetEncountEnemyFlag(bool isOn)
{
    _encountEnemyFlag = isOn;
    if (!isOn && IsAttack())
        _stateMachine.Next(State::Idle);
}

void DungeonPlayerCtrlManual::ResetAttack()
{
    if (!IsAttack() || !_actor)
        return;
    _actor->ResetAnim();
    _stateMachine.Next(State::Idle);
}

void DungeonPlayerCtrlManual::ResetDashAttack(bool collisionDestroy)
{
    _actorController.SetDashAttack(false);
    _actorController.ClearDash();
    _actorController.ClearAutoInput();
    DungeonPlayerActor* player = GetPlayerActor();
    if (!player)
        return;
    // Passes the cleared input on at once, since UpdateAttack no longer updates the controller
    // after the move.
    player->UpdateController(_actorController, _moveType);
    if (collisionDestroy)
        player->DestroyActionCollision();
}

Vector3 DungeonPlayerCtrlManual::GetDashAttackDirection() const
{
    const DungeonPlayerActor* player = GetPlayerActor();
    const auto ways = Dungeon<FieldWays>();
    if (!player || !ways)
        return Forward;
    const bool isDash = player->IsDash();
    const Vector3 look = player->GetLookDirection();
    const DungeonPlayerActor::Speed speed = player->GetSpeed();
    const float angle = GetParam(isDash, Param::SearchAngle).ToSingle();
    // Speed times move time, plus range and offset: walk 4, dash rate 1.5, speed rate 2, time 0.5,
    // range 1 and offset 0.5 give 6 + 1.5 = 7.5.
    const float reach = (FixedValueInt64(speed.Walk * speed.DashRate) * GetParam(isDash, Param::SpeedRate)
            * GetParam(isDash, Param::MoveTime)
        + (GetParam(isDash, Param::AttackRange) + GetParam(isDash, Param::SearchOffset)))
                            .ToSingle();
    Vector3 best = look;
    // Also an upper limit: a foe 100 or more away is not chosen, however long the reach.
    float nearest = 100;
    for (const auto& entity : ways->ActorEntityList.Entitys())
    {
        const DungeonEnemyActor* enemy = entity->GetEnemyActor();
        if (!enemy || enemy->GetSymbolNo() <= 0)
            continue;
        const Vector3 way = enemy->GetTransform()->Position() - player->GetTransform()->Position();
        const float distance = way.Length();
        // Rounding can push the product just outside -1 to 1. acos would then give NaN, which
        // compares false with the angle and lets the foe through.
        const float cosine = std::clamp(Vector3::Dot(way.Normalized(), look), -1.0f, 1.0f);
        if (distance > reach || distance >= nearest || std::acos(cosine) > angle * DegreesToRadians)
            continue;
        nearest = distance;
        best = way.Normalized();
    }
    return best;
}

} // namespace App
