/*
 * Carries the player's commands to whichever character has the turn, and keeps what the fight
 * remembers between them. Commands for the active character fetch it anew and come to nothing when
 * there is none. IsEnableUserInput works out whether the player may act; SetUserInput stores and
 * announces the answer. The rest shows texts across the screen, remembers targets, and plays the
 * interrupt skills queued in BattleCore one by one, where a figure may be gone after any wait.
 */
#include "audio/AudioManager.hpp"
#include "battle/flow/BattleManager.hpp"
#include "battle/flow/BattleTutorialSystem.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/rules/attack/BuildAttackData.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "records/audio/cues.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

// Worked out afresh at each call, while IsUserInput gives the stored answer. A change in one of
// these conditions reaches the listeners only once UpdateUserInput has run.
bool NormalBattleSystem::IsEnableUserInput() const
{
    const CharacterActor* active = ActiveCharacter();
    return !_giveUp && !IsAutoBattle() && active && GetState() != State::InterruptSkill
        && active->Group == ActorGroup::Player && !active->IsRequestTurnEnd()
        && !active->Status->IsStatusAilment(MstStatusAilmentEnum::Berserker) && !active->Status->IsSkipTurn();
}

void NormalBattleSystem::SetUserInput(bool isEnabled)
{
    // An empty optional equals neither true nor false, so even a first false is stored and
    // announced. Later only changes are: false, false, true tells the listeners twice.
    if (_isUserInput == isEnabled)
        return;
    _isUserInput = isEnabled;
    BattleNews::OnUserInput(isEnabled);
}

bool NormalBattleSystem::IsCharacterTurnWait() const
{
    const CharacterActor* active = ActiveCharacter();
    return IsAlive(active) && active->IsTurnWaitState();
}

int32_t NormalBattleSystem::RestBp() const
{
    const CharacterActor* active = ActiveCharacter();
    return active ? active->Status->CurrentBp() : 0;
}

int32_t NormalBattleSystem::ActiveBp() const
{
    const CharacterActor* active = ActiveCharacter();
    const auto skill = active ? active->CurrentSkillRecord() : nullptr;
    return skill ? GetCost(*skill, *active->Status) : 0;
}

bool NormalBattleSystem::AutoMove()
{
    CharacterActor* active = ActiveCharacter();
    return active && active->AutoMove();
}

// The auto flag has to be worked out before the lock changes, since it compares with the old
// target. With A locked and auto off, a tap on B keeps auto off and locks B; a second tap on B
// turns auto on, a third turns it off again.
bool NormalBattleSystem::SetLockOnTarget(EntityActor* target)
{
    CharacterActor* active = ActiveCharacter();
    const auto lesson = BattleTutorialSystem::Instance();
    if (!active || active->Group != ActorGroup::Player
        || (lesson && lesson->TutorialTypeEnum() == MstTutorialTypeEnum::PrologueBattle01))
        return false;
    // A second tap on the same target leaves the choice to the game again.
    active->SetAutoLockOn(!active->IsAutoLockOn() && target == active->LockOnTarget());
    // Set before the lock is tried, so a refused target sets it too.
    if (lesson)
        lesson->SetFlag(true);
    if (!active->SetLockOnTarget(target))
        return false;
    if (BattleCore::Instance()->IsSeen())
        AudioManager::PlaySe(SeMap::BundleCue::Se_Target);
    return true;
}

void NormalBattleSystem::ReserveSkill(const Ref<const MstSkillRecord>& skill, const CharacterActor* user)
{
    CharacterActor* active = ActiveCharacter();
    if (!active || user != active)
        return;
    active->SetCurrentSkillRecord(skill);
    active->SetReservedSkill(skill);
}

void NormalBattleSystem::FinishTurn()
{
    if (CharacterActor* active = ActiveCharacter())
        active->RequestTurnEnd();
}

void NormalBattleSystem::InvokeHeal(CharacterActor* target)
{
    constexpr int64_t Half = 5'000; // of the most hit points
    if (!target)
        return;
    // The count stops at zero: 3 becomes 2, 0 stays 0.
    if (const auto flask = BattleManager::Instance()->GetSupportItemData(MstItemPartySupportTypeEnum::HpRecovery))
        flask->Current = std::max(flask->Current - 1, 0);
    AttackData heal = BuildAttackDataHeal(nullptr, Half, 0, MstCharaStatusTypeEnum::HitPoint);
    target->ExecAttackData(heal);
}

void NormalBattleSystem::SetAutoBattleEnable(bool isEnabled)
{
    // Stored first, because UpdateUserInput reads it through IsEnableUserInput: switching auto on
    // takes the input from the player at once.
    Settings.IsAuto = isEnabled;
    ApplySpeed();
    UpdateUserInput();
}

// ---- words across the screen

Routine NormalBattleSystem::WaitForBattleInfoWindow(
    std::string small, std::string large, float seconds, BattleNews::InfoColor color)
{
    if (BattleNews::OnInfo.IsEmpty())
        co_return; // nobody reads it
    BattleNews::OnInfo(small, large, color);
    co_yield Seconds(seconds);
    BattleNews::OnInfoClosed();
}

Routine NormalBattleSystem::WaitForBattleInfoWindowWithCamera(std::string large, Handle<CharacterActor> character)
{
    // Decided once, before any wait, so the second half undoes just what the first half did, even
    // if the character has gone by then. An enemy in a seen fight takes 0.4 + 1 + 0.4 seconds;
    // anyone else only the 1 second of the text.
    const bool isSeenAlone = character && character->Group == ActorGroup::Enemy && BattleCore::Instance()->IsSeen();
    constexpr float GlideSeconds = 0.4f;
    const auto world = BattleCore::Instance();
    if (isSeenAlone)
    {
        world->SetRendererTarget(true, {character});
        character->SetSelectActorCameraActive(true);
        co_yield Seconds(GlideSeconds);
    }
    co_yield WaitForBattleInfoWindow("", std::move(large), 1);
    if (isSeenAlone)
    {
        if (character)
            character->SetSelectActorCameraActive(false);
        world->SetRendererTarget(false, {});
        co_yield Seconds(GlideSeconds);
    }
}

// ---- whom skills were meant for

void NormalBattleSystem::SetLastAttackedActor(const EntityActor* target)
{
    // Null keeps the previous one.
    if (target)
        _lastAttackedActor = target->Status.get();
}

EntityActor* NormalBattleSystem::LastAttackedActor() const
{
    return IsAlive(_lastAttackedActor) ? _lastAttackedActor->EntityActor() : nullptr;
}

void NormalBattleSystem::SetCommonLockOnTarget(const EntityActor* target)
{
    if (target && target->Group == ActorGroup::Enemy)
        _commonLockOnTarget = target->Status.get();
}

EntityActor* NormalBattleSystem::CommonLockOnTarget() const
{
    // Unlike LastAttackedActor, this doesn't ask whether the target still lives; callers must
    // reckon with a fallen one.
    return _commonLockOnTarget ? _commonLockOnTarget->EntityActor() : nullptr;
}

// ---- whoever falls may have a last word

bool NormalBattleSystem::IsInterruptSkill(const CharacterActor* character) const
{
    // The queue alone isn't enough: UpdateInterruptSkillInt takes an entry out before playing it,
    // and from then on only the current data names the attacker.
    const EntityStatus* status = character->Status.get();
    const auto& waiting = BattleCore::Instance()->InterruptSkills;
    return _currentInterruptSkillData.Attacker == status
        || std::ranges::any_of(waiting, [&](const auto& skill) { return skill.Attacker == status; });
}

Routine NormalBattleSystem::UpdateInterruptSkillInt()
{
    const auto world = BattleCore::Instance();
    // Looked at again after each skill, so one that is queued while another plays still gets its
    // turn in this run.
    while (!world->InterruptSkills.empty())
    {
        // Copied before the pop, which destroys the entry.
        _currentInterruptSkillData = world->InterruptSkills.front();
        world->InterruptSkills.pop_front();
        const auto& attacker = _currentInterruptSkillData.Attacker;
        const Handle<CharacterActor> figure = FigureOf(attacker);
        if (figure)
            co_yield PlayInterruptSkill(figure, _currentInterruptSkillData);
        // Cleared before SetNextIdle, so that IsInterruptSkill no longer holds the figure to be
        // busy, unless another of its skills is waiting.
        _currentInterruptSkillData = {};
        if (figure)
            figure->SetNextIdle(); // whoever had its last word falls now
    }
}

// Both arguments are taken by value, so they last through the waits even when the caller's data
// changes. The handle is tested again after each wait.
Routine NormalBattleSystem::PlayInterruptSkill(Handle<CharacterActor> attacker, InterruptSkillData data)
{
    constexpr float AimSeconds = 0.1f, GlideSeconds = 0.4f;
    const auto world = BattleCore::Instance();
    co_yield attacker->WaitForToIdleState();
    if (!attacker)
        co_return;
    attacker->SetCurrentSkillRecord(data.SkillRecord);
    attacker->SetReservedSkill(data.SkillRecord);
    if (data.Target)
        attacker->SetLockOnTarget(data.Target->EntityActor());
    if (auto* enemy = dynamic_cast<EnemyActor*>(static_cast<CharacterActor*>(attacker)))
        enemy->SetAiTarget(data.SkillRecord, false);
    co_yield Seconds(AimSeconds);
    if (attacker)
        co_yield attacker->WaitForToIdleState();
    if (!attacker)
        co_return;
    // A refused skill leaves here, before camera, renderer or text have been touched, so there is
    // nothing to put back.
    if (!attacker->InvokeSkill(data.SkillRecord))
        co_return;
    const bool isAlone = data.SkillRecord->ShapeId == 0; // nobody else is concerned
    if (isAlone)
        world->SetRendererTarget(true, {attacker});
    attacker->SetSelectActorCameraActive(true);
    if (world->IsSeen())
        co_yield Seconds(GlideSeconds);
    const bool isEnemy = attacker && attacker->Group == ActorGroup::Enemy;
    BattleNews::OnInfo(isEnemy ? GetDescriptionEnemy(data.SkillRecord) : "", data.SkillRecord->DisplayName,
        BattleNews::InfoColor::Normal);
    // Ends as well when the attacker disappears, so the text is closed and the renderer released
    // in either case.
    while (attacker && attacker->IsSkillState())
        co_yield Frame();
    BattleNews::OnInfoClosed();
    if (isAlone)
        world->SetRendererTarget(false, {});
    if (attacker)
        attacker->SetSelectActorCameraActive(false);
    if (world->IsSeen())
        co_yield Seconds(GlideSeconds);
}

} // namespace App
