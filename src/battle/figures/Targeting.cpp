/*
 * Decides whom a character aims its current skill at, and keeps that choice as the lock. Lists of
 * living actors come from BattleCore's entities, the rules of the current skill record thin them
 * out, and FindLeast or a random draw picks one. ChooseTarget goes by the battle settings on auto
 * and by distance otherwise, and both ways end in SetLockOnTarget, which checks the choice once
 * more. The skill record has to be set first, since without it no target is valid.
 */
#include "battle/figures/CharacterActor.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "records/master/enemy.hpp"

#include <algorithm>

namespace App
{

// The test for null and death comes first because target->Status is read after it. Without a
// current skill the answer is false for everybody, so the searches that filter through here find
// nobody.
bool CharacterActor::IsValidTarget(const EntityActor* target, bool isLockOnTarget) const
{
    return !IsNullOrDead(target) && _currentSkillRecord
        && App::IsValidTarget(_currentSkillRecord, Status.get(), target->Status.get(), isLockOnTarget);
}

// Returns whether the target is locked afterwards. A refusal leaves the old lock as it was, and
// during a skill every change is refused, so the skill keeps the target it began with.
bool CharacterActor::SetLockOnTarget(EntityActor* target)
{
    if (IsSkillState() || !IsValidTarget(target, true))
        return false;
    // The same target again counts as success, but does not turn the figure or open the window a
    // second time.
    if (_lockOnTarget == target)
        return true;
    _lockOnTarget = target;
    LookAt(target->GetPosition());
    // Only the player's side shares its target. SetLockOnTargetByConfig reads it back for the
    // setting Same, so an enemy's choice must not overwrite it.
    if (const auto system = NormalBattleSystem::Instance(); system && Group == ActorGroup::Player)
        system->SetCommonLockOnTarget(target);
    BattleCore::OpenBreakInfoWindow(target);
    UpdateSkillDirection();
    return true;
}

// Swaps the lock with none of the checks of SetLockOnTarget, and keeps the former one in
// _tempTarget. Only one step is remembered: with A locked, calls with B and then C leave B there.
void CharacterActor::SetTempTarget(EntityActor* target)
{
    _tempTarget = _lockOnTarget;
    _lockOnTarget = target;
}

bool CharacterActor::IsAutoLockOn() const { return _isAutoLockOn && IsSingleAttack(_currentSkillRecord); }

// The random draw helps when ChooseTarget leaves the lock empty, for instance when
// GetNearestTarget answers with this figure and the skill may not aim at it. With nobody to draw
// from, null is passed on and refused.
void CharacterActor::SetAutoLockOnTarget()
{
    ChooseTarget(false);
    if (!_lockOnTarget)
        SetLockOnTarget(GetRandomEntityActor(GetTargets()));
}

// ---- who is there

CharacterActor::Actors CharacterActor::GetActors(ActorGroup group)
{
    // Max stands for both sides here. Without a BattleCore the list stays empty.
    Actors actors;
    if (const auto core = BattleCore::Instance())
        for (const auto& entity : core->Entities())
            if (IsAlive(entity) && (group == ActorGroup::Max || entity->Group == group))
                actors.push_back(entity);
    return actors;
}

CharacterActor::Actors CharacterActor::GetTargets() const
{
    Actors targets = GetActors(ActorGroup::Max);
    std::erase_if(targets, [this](const EntityActor* actor)
        { return actor == this || actor->Status->IsObject() || !IsValidTarget(actor, true); });
    return targets;
}

CharacterActor::Actors CharacterActor::GetEntityActorsLessThan(float distance) const
{
    Actors near = GetActors(ActorGroup::Max);
    // The limit itself is outside: at distance 5 an actor exactly 5 away is left out. Both sides
    // are in the result, so callers who want only friends compare the group themselves.
    std::erase_if(near, [&](const EntityActor* actor)
        { return actor == this || (actor->GetPosition() - GetPosition()).Length() >= distance; });
    return near;
}

namespace
{

// The first one with the least of something.
template <class F>
EntityActor* FindLeast(CharacterActor::Actors actors, const CharacterActor& self, bool isSelfMeant, F&& valueOf)
{
    // The list was taken by value, so erasing does not touch the caller's. Validity is tested here
    // with the lock-on flag off, whatever filter the list went through before.
    std::erase_if(actors, [&](const EntityActor* actor)
        { return (actor == &self && !isSelfMeant) || !self.IsValidTarget(actor, false); });
    // Among equals min_element takes the first, so the order of the list decides a tie.
    const auto least = std::ranges::min_element(actors, {}, valueOf);
    return least == actors.end() ? nullptr : *least;
}

} // namespace

EntityActor* CharacterActor::GetNearestEntityActor(const Actors& actors) const
{
    return FindLeast(actors, *this, false,
        [this](const EntityActor* actor) { return (actor->GetPosition() - GetPosition()).Length(); });
}

EntityActor* CharacterActor::GetFarthestEntityActor(const Actors& actors) const
{
    // The sign turns least into farthest: distances 3 and 7 become -3 and -7, and -7 wins.
    return FindLeast(actors, *this, false,
        [this](const EntityActor* actor) { return -(actor->GetPosition() - GetPosition()).Length(); });
}

EntityActor* CharacterActor::GetLowestHpEntityActor(const Actors& actors) const
{
    constexpr int64_t Countless = 99'999; // whoever has so many is never the weakest
    Actors weak = actors;
    // An actor with 99,998 still counts, one with 99,999 does not. If all are dropped the result
    // is null. Unlike the searches by distance, this one may return the figure itself.
    std::erase_if(weak, [](const EntityActor* actor) { return actor->Status->Hp() >= Countless; });
    return FindLeast(std::move(weak), *this, true, [](const EntityActor* actor) { return actor->Status->Hp(); });
}

EntityActor* CharacterActor::GetHighestHpEntityActor(const Actors& actors) const
{
    return FindLeast(actors, *this, true, [](const EntityActor* actor) { return -actor->Status->Hp(); });
}

EntityActor* CharacterActor::GetRandomEntityActor(const Actors& actors) const
{
    Actors valid;
    for (EntityActor* actor : actors)
        if (actor != this && IsValidTarget(actor, false))
            valid.push_back(actor);
    // The index relies on GetRandomRange staying below its upper bound: with three valid actors it
    // must be 0, 1 or 2. The test for empty comes first, as there is no index to draw then.
    return valid.empty() ? nullptr : valid[size_t(BattleWorld::Current()->GetRandomRange(0, int32_t(valid.size())))];
}

float CharacterActor::GetDistanceTo(ActorGroup group) const
{
    const EntityActor* nearest = GetNearestEntityActor(group);
    return nearest ? (nearest->GetPosition() - GetPosition()).Length() : EntityActor::GetDistanceTo(group);
}

// ---- whom the player's side takes by itself

EntityActor* CharacterActor::GetNearestTarget() const
{
    const MstSkillTargetEnum kind = GetTargetEnum(_currentSkillRecord);
    // A skill of the player's side for its own side that strikes more than one and has no position
    // offset is centred on its user, so no neighbour is looked for.
    const bool isAround = kind == MstSkillTargetEnum::OwnSide && Group == ActorGroup::Player
        && !IsSingleAttack(_currentSkillRecord) && FieldOf(_currentSkillRecord, &MstSkillRecord::PositionOffset) == 0;
    EntityActor* nearest = kind == MstSkillTargetEnum::Self || isAround ? nullptr : GetNearestEntityActor(GetTargets());
    // The figure itself is the answer when nobody else fits. The cast is needed because this
    // method is const while a lock holds a pointer that can change its target.
    return nearest ? nearest : const_cast<CharacterActor*>(this);
}

EntityActor* CharacterActor::GetFastestTarget() const
{
    EntityActor* fastest = nullptr;
    if (GetTargetEnum(_currentSkillRecord) != MstSkillTargetEnum::Self)
        for (EntityActor* actor : GetTargets())
            if (!fastest || TurnOrder::IsBefore(*actor->Status, *fastest->Status))
                fastest = actor;
    return fastest ? fastest : const_cast<CharacterActor*>(this);
}

// Needs a NormalBattleSystem; ChooseTarget calls it only when there is one.
void CharacterActor::SetLockOnTargetByConfig()
{
    using enum BattleSettings::BattleTarget;
    const auto system = NormalBattleSystem::Instance();
    const EnemyEntityStatus* boss = BattleWorld::Current()->GetBossEnemy();
    // Fast has no branch of its own. It gives null, as Boss does when no boss is there, and null
    // or an invalid target leads to GetFastestTarget below.
    EntityActor* wanted = system->Settings.Target == Boss ? (boss ? boss->EntityActor() : nullptr)
        : system->Settings.Target == Same                 ? system->CommonLockOnTarget()
                                                          : nullptr;
    SetLockOnTarget(IsValidTarget(wanted, true) ? wanted : GetFastestTarget());
}

// The argument has no influence. SetLockOnTarget may still refuse the choice, and then the earlier
// lock remains.
void CharacterActor::ChooseTarget(bool)
{
    const auto system = NormalBattleSystem::Instance();
    if (system && system->IsAutoBattle())
        SetLockOnTargetByConfig();
    else
        SetLockOnTarget(GetNearestTarget());
}

} // namespace App
