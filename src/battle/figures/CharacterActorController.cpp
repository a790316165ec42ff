/*
 * Plays out one fighter's turn as a state machine whose states are coroutines, advanced from
 * EachFrame. Idle waits for a reserved skill and hands it to CarryOut; for an actor on auto with
 * nothing reserved it passes to Auto, which reserves a skill and comes back. CarryOut leads to
 * InvokeSkill when the target is in reach, or to WaitMove when the actor has to walk first, and
 * WaitSkill returns to Idle for the next choice. Finish asks for the end of the turn. The states
 * share the skill reserved on the actor and _isFresh, which allows one walk without a skill.
 */
#include "battle/figures/CharacterActorController.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "core/Message.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

void CharacterActorController::Initialize(CharacterActor* characterActor)
{
    _characterActor = characterActor;
    using Self = CharacterActorController;
    _stateMachine.Register(State::Idle, {this, &Self::UpdateIdle});
    _stateMachine.Register(State::Auto, {this, &Self::UpdateAuto});
    _stateMachine.Register(State::WaitMove, {this, &Self::UpdateWaitMove});
    _stateMachine.Register(State::InvokeSkill, {this, &Self::UpdateInvokeSkill});
    _stateMachine.Register(State::WaitSkill, {this, &Self::UpdateWaitSkill});
    _stateMachine.Register(State::Finish, {this, &Self::UpdateFinish});
    _stateMachine.Next(State::Idle);
}

void CharacterActorController::EachFrame()
{
    const auto system = NormalBattleSystem::Instance();
    // The actor and the system are tested before they are used, so the order of these conditions
    // matters. While one of them fails the current routine is not advanced and later goes on from
    // where it stood.
    if (_characterActor && _characterActor->GetIsTurn() && system && system->IsInAction()
        && !system->TimeScale.IsPaused())
        _stateMachine.Update();
}

void CharacterActorController::SetInitialPosition(Vector3 place)
{
    // Setting the flag lets UpdateAuto walk towards the target once in this turn even if no skill
    // is found.
    _isFresh = true;
    _initialPosition = place;
    _stateMachine.Next(State::Idle);
}

Ref<const MstSkillRecord> CharacterActorController::GetInvokeSkill()
{
    auto* enemy = dynamic_cast<EnemyEntityStatus*>(_characterActor->Status.get());
    if (!enemy)
        return _characterActor->GetEffectiveSkill(_characterActor->LockOnTarget());
    if (enemy->QueueSkillRecords.empty())
        return nullptr;
    // The skill is copied out before pop_front, which destroys the queue's own element.
    const auto skill = enemy->QueueSkillRecords.front();
    enemy->QueueSkillRecords.pop_front();
    // CarryOut clears this again when it tries the skill, so an enemy whose queue has run dry
    // after a skill ends its turn instead of walking.
    _isFresh = true;
    return skill;
}

// A foe without a skill for this turn aims at nobody.
bool CharacterActorController::HasNothingToDo() const
{
    // Idle acts only on a living target, so an enemy with an empty queue, no reserved skill and no
    // such target would otherwise wait there without end.
    const auto* enemy = dynamic_cast<const EnemyEntityStatus*>(_characterActor->Status.get());
    return enemy && enemy->QueueSkillRecords.empty() && _characterActor->IsTurnWaitState()
        && !_characterActor->GetReservedSkill() && !IsAlive(_characterActor->LockOnTarget());
}

bool CharacterActorController::InvokeAutoMove()
{
    // Reach is measured with the current skill, not the reserved one; UpdateAuto sets both to the
    // same record.
    const auto& skill = _characterActor->CurrentSkillRecord();
    if (!_characterActor->LockOnTarget() || !_characterActor->CanInvoke(skill)
        || _characterActor->IsTargetInArea(skill))
        return false;
    if (!_characterActor->IsTurnWaitState() && !_characterActor->IsAutoMoveState())
        return false;
    if (_characterActor->Status->IsStatusAilment(MstStatusAilmentEnum::Restriction))
        return false;
    const auto place = _characterActor->GetMovePosition(skill);
    // Without a better place to stand the actor only turns to its target, so a result of false can
    // still have changed its rotation.
    if (!place || _characterActor->IsArrived(*place))
    {
        _characterActor->SetTargetRotationToLockOnTarget();
        return false;
    }
    _characterActor->MoveTo(*place);
    _stateMachine.Next(State::WaitMove);
    return true;
}

// ---- what it does in a turn

Routine CharacterActorController::UpdateIdle()
{
    constexpr float Thought = 0.25f;
    while (true)
    {
        // The skill state counts as able to act, so a further skill can be taken up while the last
        // one is still running; UpdateInvokeSkill waits for that one to end.
        const bool canAct = IsAlive(_characterActor)
            && (_characterActor->IsTurnWaitState() || _characterActor->IsSkillState())
            && !_characterActor->IsWaitSkill() && IsAlive(_characterActor->LockOnTarget());
        if (HasNothingToDo())
        {
            GiveUp();
            co_return;
        }
        if (canAct && _characterActor->GetReservedSkill())
        {
            // With a target that does not suit the skill, an actor on auto gives up, while a
            // player's reservation stays and is tested again next frame, so that another target
            // can still be picked.
            if (_characterActor->IsValidTarget(_characterActor->LockOnTarget(), true))
                co_yield CarryOut();
            else if (_characterActor->IsAuto())
                GiveUp();
        }
        else if (canAct && _characterActor->IsAuto())
        {
            if (_characterActor->Group == ActorGroup::Enemy)
                co_yield _characterActor->Pause(Thought);
            _stateMachine.Next(State::Auto);
            co_return;
        }
        co_yield Frame();
    }
}

Routine CharacterActorController::AnnounceSkill()
{
    const auto skill = _characterActor->GetReservedSkill();
    const auto* enemy = dynamic_cast<const EnemyEntityStatus*>(_characterActor->Status.get());
    if (!enemy)
        co_return;
    // The cut-in is shown and waited for only if the skill has a title; the info line below
    // follows in either case.
    if (const auto [title, message] = enemy->GetSkillDisplayText(skill->Id); !title.empty())
    {
        BattleNews::OnEnemyAttack(title, message);
        co_yield BattleNews::Wait(BattleNews::Show::CutIn);
    }
    BattleNews::OnInfo(GetDescriptionEnemy(skill), GetDisplayName(Master().Get<MstSkillRecord>(), skill->Id),
        BattleNews::InfoColor::Normal);
}

Routine CharacterActorController::WaitForTarget()
{
    while (_characterActor->IsSkillState())
        co_yield Frame();
    const Handle<EntityActor> target = _characterActor->LockOnTarget();
    // The handle is read anew on each pass, so the wait also ends when the target is gone or is no
    // CharacterActor.
    while (const auto* fighter = dynamic_cast<const CharacterActor*>(static_cast<const EntityActor*>(target)))
    {
        if (!fighter->IsDamageState())
            break;
        co_yield Frame();
    }
}

Routine CharacterActorController::CarryOut()
{
    _isFresh = false;
    co_yield AnnounceSkill();
    const auto skill = _characterActor->GetReservedSkill();
    // Reach is tested twice: the wait lets the actor's own skill and the target's damage state
    // end, after which the target may stand elsewhere. Only if it is still out of reach does the
    // actor set off.
    if (!_characterActor->IsTargetInArea(skill))
        co_yield WaitForTarget();
    if (_characterActor->IsTargetInArea(skill))
        _stateMachine.Next(State::InvokeSkill);
    else if (!InvokeAutoMove())
    {
        if (!_characterActor->IsAuto())
            _characterActor->AddFlyText(
                {.Text = Message::Get(MstMessageTypeEnum::BattleOutOfReach), .Type = FlyTextData::TextType::Text});
        GiveUp();
    }
}

void CharacterActorController::GiveUp()
{
    // With the skill dropped, an actor on auto finishes. A player with 2 BP left keeps the turn
    // and the current state, and can reserve something else; with 0 BP the turn ends.
    _characterActor->SetReservedSkill(nullptr);
    if (_characterActor->IsAuto())
        _stateMachine.Next(State::Finish);
    else if (_characterActor->Status->CurrentBp() <= 0)
        _characterActor->RequestTurnEnd(); // only that skill was waited for
}

Routine CharacterActorController::UpdateAuto()
{
    if (const auto skill = GetInvokeSkill())
    {
        _characterActor->SetCurrentSkillRecord(skill);
        _characterActor->SetReservedSkill(skill);
        _characterActor->SetAutoLockOnTarget();
        // Going back to Idle rather than straight to InvokeSkill sends the skill through the same
        // checks, announcement and walk as one that a player reserved.
        _stateMachine.Next(State::Idle);
        co_return;
    }
    const EntityActor* target = _characterActor->LockOnTarget();
    // The exchange clears the flag whatever the other conditions say, so a second visit without a
    // skill finishes the turn.
    if (!std::exchange(_isFresh, false) || !target || _characterActor->Status->IsSkipTurn())
    {
        _stateMachine.Next(State::Finish);
        co_return;
    }
    // The walk is measured from where the turn began, not from where the actor stands now.
    // Starting at (0, 0, 0) with a target along +x and a move of 5, it asks for (5, 0, 0) even if
    // 2 of that are already covered.
    const Vector3 way = (target->GetPosition() - _characterActor->GetPosition()).Normalized();
    if (const auto place =
            _characterActor->GetEnablePosition(_initialPosition + way * _characterActor->Status->GetMove()))
        _characterActor->MoveTo(*place);
    _stateMachine.Next(State::WaitMove);
}

Routine CharacterActorController::UpdateWaitMove()
{
    constexpr float Rest = 0.1f;
    // Control may change hands during the walk, so auto must hold at both ends for the skill to
    // follow at once. If it was lost or gained on the way, the reservation is dropped and Idle
    // decides afresh; if it held but the target is out of reach, the turn finishes.
    const bool wasAuto = _characterActor->IsAuto(); // the player may take over on the way, or leave it
    if (!wasAuto)
        _characterActor->SetReservedSkill(nullptr);
    while (_characterActor->IsMoveState())
        co_yield Frame();
    _characterActor->SetTargetRotationToLockOnTarget();
    co_yield _characterActor->Pause(Rest);
    const bool isAuto = wasAuto && _characterActor->IsAuto();
    if (isAuto && _characterActor->GetReservedSkill()
        && _characterActor->IsInDamageArea(_characterActor->LockOnTarget()))
        _stateMachine.Next(State::InvokeSkill);
    else
    {
        if (wasAuto)
            _characterActor->SetReservedSkill(nullptr);
        _stateMachine.Next(isAuto ? State::Finish : State::Idle);
    }
}

Routine CharacterActorController::UpdateInvokeSkill()
{
    while (_characterActor->IsSkillState())
        co_yield Frame();
    const bool isUsed = _characterActor->InvokeSkill(_characterActor->GetReservedSkill());
    // Idle is set before GiveUp so that, for an actor on auto, the Finish chosen there comes last
    // and stands.
    _stateMachine.Next(isUsed ? State::WaitSkill : State::Idle);
    if (!isUsed)
        GiveUp(); // or it would be tried for ever
}

Routine CharacterActorController::UpdateWaitSkill()
{
    co_yield Frame();
    while (_characterActor->IsSkillState() && _characterActor->GetReservedSkill())
        co_yield Frame();
    _stateMachine.Next(State::Idle);
}

Routine CharacterActorController::UpdateFinish()
{
    // The turn end is requested last, once the skill is over and the info line closed.
    while (_characterActor->IsSkillState())
        co_yield Frame();
    BattleNews::OnInfoClosed();
    _characterActor->RequestTurnEnd();
}

} // namespace App
