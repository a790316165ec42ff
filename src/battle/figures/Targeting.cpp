#include "battle/figures/CharacterActor.hpp"
#include "battle/figures/SkillShape.hpp"
#include "battle/world/BattleCore.hpp"
#include "core/util/CommonUtil.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "records/master/model.hpp"

#include <array>
#include <limits>

namespace App
{

bool CharacterActor::IsValidTarget(const EntityActor* target, bool isLockOnTarget) const
{
    return !IsNullOrDead(target) && _currentSkillRecord
        && App::IsValidTarget(_currentSkillRecord, Status.get(), target->Status.get(), isLockOnTarget);
}

bool CharacterActor::SetLockOnTarget(EntityActor* target)
{
    if (IsSkillState() || !IsValidTarget(target, true))
        return false;
    if (_lockOnTarget == target)
        return true;
    _lockOnTarget = target;
    return true;
}

bool CharacterActor::IsAutoLockOn() const { return _isAutoLockOn && IsSingleAttack(_currentSkillRecord); }

void CharacterActor::SetAutoLockOnTarget()
{
    if (!SetLockOnTarget(GetNearestEntityActor(ActorGroup::Max)))
        SetLockOnTarget(this);
}

EntityActor* CharacterActor::GetNearestEntityActor(ActorGroup group) const
{
    EntityActor* nearest = nullptr;
    float least = std::numeric_limits<float>::max();
    const auto core = BattleCore::Instance();
    if (!core)
        return nullptr;
    for (const auto& entity : core->Entities())
    {
        if (!entity || entity == this || (group != ActorGroup::Max && entity->Group != group)
            || !IsValidTarget(entity, group == ActorGroup::Max))
            continue;
        const float distance = (entity->GetPosition() - GetPosition()).Length();
        if (distance < least)
        {
            least = distance;
            nearest = entity;
        }
    }
    return nearest;
}

float CharacterActor::GetDistanceTo(ActorGroup group) const
{
    const EntityActor* nearest = GetNearestEntityActor(group);
    return nearest ? (nearest->GetPosition() - GetPosition()).Length() : EntityActor::GetDistanceTo(group);
}

// ---- reach

void CharacterActor::LookAt(Vector3 place)
{
    if (const Vector3 way = (place - GetPosition()).Normalized(); way != Vector3())
        GetTransform()->SetRotation(Quaternion::LookAt(way));
}

// As it would aim: towards its target. Whoever acts out of turn has no time to come near.
bool CharacterActor::IsInArea(const MstSkillRecord* skill, const EntityActor* target) const
{
    const auto shape = GetSkillShape(skill, GetSkillExpansion(skill, Status.get(), target->Status.get()));
    if (!shape || !_isTurn || target == this)
        return true;
    const Vector3 aim = _lockOnTarget ? (_lockOnTarget->GetPosition() - GetPosition()).Normalized() : Vector3();
    const Vector3 ahead = aim == Vector3() ? GetTransform()->ForwardDirection() : aim;
    const Vector3 way = target->GetPosition() - GetPosition();
    const Vector3 place(Vector3::Dot(way, Vector3(ahead.Z, 0, -ahead.X)), 0, Vector3::Dot(way, ahead));
    return shape->Contains(place, target->ColliderRadius());
}

void CharacterActor::UpdateSkillCollision()
{
    constexpr Colour Tint(1, 0.78f, 0.4f, 0.9f);
    const auto core = BattleCore::Instance();
    core->UpdateTargetSign(*this);
    core->UpdateHitSign(*this);
    if (_lockOnTarget && _lockOnTarget != this)
        LookAt(_lockOnTarget->GetPosition());
    const EntityStatus* other = _lockOnTarget ? _lockOnTarget->Status.get() : nullptr;
    const auto shape = GetSkillShape(_currentSkillRecord, GetSkillExpansion(_currentSkillRecord, Status.get(), other));
    if (!shape || !_model.IsSeen())
        return RemoveSkillCollision();
    if (!_skillCollision)
        _skillCollision = (new SceneObject("SkillCollision", core->ObjectRoot()))->Add<SkillDamageCollision>();
    _skillCollision->Initialize(*shape, Tint);
    _skillCollision->SetTransform(GetPosition() + core->Offset(), GetTransform()->Rotation());
}

void CharacterActor::RemoveSkillCollision() { CommonUtil::SafeDestroySceneObject(_skillCollision); }

bool CharacterActor::IsTargetInArea(const MstSkillRecord* skill) const
{
    return !IsNullOrDead(_lockOnTarget) && IsInArea(skill, _lockOnTarget);
}

// It keeps to the side on which it stands, unless somebody else is there.
std::optional<Vector3> CharacterActor::GetMovePosition() const
{
    constexpr std::array<float, 12> Degrees{0, 30, -30, 60, -60, 90, -90, 120, -120, 150, -150, 180};
    constexpr float Inside = 0.3f, Least = 0.2f, Room = 1; // metres
    const auto core = BattleCore::Instance();
    const auto shape = GetSkillShape(
        _currentSkillRecord, GetSkillExpansion(_currentSkillRecord, Status.get(), _lockOnTarget->Status.get()));
    if (!shape)
        return std::nullopt;
    const Vector3 goal = _lockOnTarget->GetPosition(), here = GetPosition();
    const float reach = shape->LimitZ() + _lockOnTarget->ColliderRadius() - Inside;
    const float range = Status->GetMove();
    const auto isFree = [&](Vector3 place)
    {
        return std::ranges::none_of(core->Entities(), [&](const auto& other)
            { return other != this && IsAlive(other) && (other->GetPosition() - place).Length() < Room; });
    };
    for (const float degrees : Degrees)
    {
        const Vector3 away = Quaternion::AngleAxis(degrees, Up) * (here - goal).Normalized();
        const Vector3 place = core->GetEnablePosition(goal + away * reach);
        const bool isInReach = (place - goal).Length() < reach + Inside;
        if (isInReach && (place - _initialPosition).Length() <= range && isFree(place))
            return place;
    }
    const Vector3 way = goal - _initialPosition;
    const Vector3 nearest = core->GetEnablePosition(
        _initialPosition + way.Normalized() * std::min(range, std::max(way.Length() - reach, 0.0f)));
    return (nearest - here).Length() > Least && isFree(nearest) ? std::optional(nearest) : std::nullopt;
}

bool CharacterActor::WalkIntoReach()
{
    if (!_isTurn || IsTargetInArea(_currentSkillRecord) || IsNullOrDead(_lockOnTarget)
        || Status->IsStatusAilment(MstStatusAilmentEnum::Restriction))
        return false;
    const auto place = GetMovePosition();
    if (!place)
        return false;
    _destination = *place;
    _stateMachine.Next(State::AutoMove);
    return true;
}

bool CharacterActor::AutoMove()
{
    SetReservedSkill(nullptr);
    return IsTurnWaitState() && WalkIntoReach();
}

Routine CharacterActor::UpdateAutoMove()
{
    constexpr float Speed = 6; // metres a second
    const float height = GetTransform()->Position().Y;
    if (_model.IsSeen())
    {
        _model.Play(MstMotionMainTypeEnum::Run, 0.2f);
        LookAt(_destination);
        for (Vector3 way = _destination - GetPosition(); way.Length() > Speed * Time->DeltaTime;
            way = _destination - GetPosition())
        {
            GetTransform()->SetPosition(GetTransform()->Position() + way.Normalized() * (Speed * Time->DeltaTime));
            co_yield Frame();
        }
    }
    GetTransform()->SetPosition({_destination.X, height, _destination.Z});
    if (_lockOnTarget)
        LookAt(_lockOnTarget->GetPosition());
    _stateMachine.Next(State::TurnWait);
    co_return;
}

} // namespace App
