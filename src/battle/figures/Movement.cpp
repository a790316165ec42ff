/*
 * Turns a figure, finds places for it and moves it there. Turning works through a stored wish:
 * SetTargetRotation() keeps it and UpdateRotation() follows it frame by frame, while an unseen
 * model turns at once. GetMovePosition() searches around the locked target and lets
 * GetEnablePosition() judge each place. MoveTo() stores the goal and starts AutoMove, whose
 * routine walks there; UpdateInputMove() follows the player's input instead. Both routines wait
 * until the figure has got up, and both end in TurnWait.
 */
#include "battle/figures/CharacterActor.hpp"
#include "battle/figures/CharacterActorController.hpp"
#include "battle/figures/SkillShape.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "engine/ground/NavigationAgent.hpp"
#include "engine/ground/NavigationMesh.hpp"
#include "engine/ground/NavigationObstacle.hpp"

#include <array>

namespace App
{

namespace
{

constexpr float TurnSpeed = 720; // degrees a second
constexpr float WalkSpeed = 6, StickSpeed = 10; // metres a second

// One side after the other, away from where it stands.
constexpr std::array<float, 12> Degrees{0, 30, -30, 60, -60, 90, -90, 120, -120, 150, -150, 180};

float GetAngle(Quaternion a, Quaternion b)
{
    // A quaternion and its negative are the same rotation, so the sign is dropped. The cap at 1
    // keeps a rounding error from making acos return NaN. A dot of 0.7071 gives 45 degrees,
    // doubled to 90.
    const float dot = std::abs(a.X * b.X + a.Y * b.Y + a.Z * b.Z + a.W * b.W);
    return 2 * std::acos(std::min(dot, 1.0f)) / DegreesToRadians;
}

} // namespace

// ---- where it looks

bool CharacterActor::IsRotation() const
{
    using enum MstStatusAilmentEnum;
    return !Status->IsBreak() && !Status->IsStatusAilment(Down) && !Status->IsStatusAilment(Stun);
}

// What storms the wall is too large to walk or to turn.
bool CharacterActor::IsRooted() const
{
    const auto* enemy = dynamic_cast<const EnemyEntityStatus*>(Status.get());
    return enemy && enemy->IsWallDefense();
}

void CharacterActor::SetTargetRotation(Quaternion rotation)
{
    if (IsRooted())
        return;
    _targetRotation = rotation;
    // UpdateRotation() passes over unseen models, so these must take the new direction here or
    // would never reach it.
    if (!_model.IsSeen() && IsRotation())
        GetTransform()->SetRotation(rotation);
}

void CharacterActor::LookAt(Vector3 place)
{
    constexpr float Near = 0.1f;
    // Too close a place gives no usable direction, and the old wish stays. Height is left out so
    // that the figure remains upright.
    if (const Vector3 way = place - GetPosition(); way.Length() >= Near)
        SetTargetRotation(Quaternion::LookAt(Vector3(way.X, 0, way.Z)));
}

void CharacterActor::SetTargetRotationToLockOnTarget()
{
    if (_lockOnTarget && _lockOnTarget != this)
        LookAt(_lockOnTarget->GetPosition());
    // Turns in one step instead of at TurnSpeed, for LookAt() alone only stores the wish of a
    // visible figure. Without a target it snaps to the wish it already had.
    if (IsRotation())
        GetTransform()->SetRotation(_targetRotation);
    UpdateSkillDirection();
}

float CharacterActor::GetTargetRotationDiff() const { return GetAngle(GetTransform()->Rotation(), _targetRotation); }

void CharacterActor::UpdateRotation(float seconds)
{
    const bool isFree = IsIdleState() || IsTurnWaitState() || IsSkillState() || IsDamageState();
    if (!_model.IsSeen() || !isFree || !IsRotation())
        return;
    const Quaternion now = GetTransform()->Rotation();
    const float left = GetTargetRotationDiff();
    // The share of the remaining angle that this frame may cover: with 90 degrees left and a
    // sixtieth of a second, 12 degrees or about 0.13 of it. With 6 left the share is capped at 1
    // and it arrives exactly. The threshold also keeps the division away from zero.
    if (left > 0.01f)
        GetTransform()->SetRotation(
            Quaternion::Slerp(now, _targetRotation, std::min(1.0f, TurnSpeed * seconds / left)));
}

void CharacterActor::UpdateSkillDirection()
{
    if (!_lockOnTarget)
        return;
    const Vector3 way = (_lockOnTarget->GetPosition() - GetPosition()).Normalized();
    // Standing on the very spot of the target gives no direction, so the way it faces is used.
    // Without a target the last direction is kept.
    _skillDirection = way == Vector3() ? GetTransform()->ForwardDirection() : way;
}

// ---- where it could go

void CharacterActor::SetInitialPosition() { _characterActorController->SetInitialPosition(GetPosition()); }

Vector3 CharacterActor::InitialPosition() const
{
    return _characterActorController ? _characterActorController->InitialPosition() : Vector3();
}

bool CharacterActor::CanInputMove() const
{
    const auto system = NormalBattleSystem::Instance();
    return Group == ActorGroup::Player && system && system->IsInAction();
}

bool CharacterActor::IsArrived(Vector3 place) const
{
    constexpr float Near = 0.1f;
    return (place - GetPosition()).Length() < Near;
}

std::optional<Vector3> CharacterActor::GetEnablePosition(Vector3 place) const
{
    const auto core = BattleCore::Instance();
    const Vector3 way = place - InitialPosition();
    // The range counts from the initial position, not from where the figure stands now, so several
    // moves cannot add up. With a range of 5, a place 8 away is drawn back to 5 in the same
    // direction.
    if (const float range = Status->GetMove(); way.Length() > range)
        place = InitialPosition() + way.Normalized() * range;
    place = core->GetFieldPosition(place);
    // Asked last, about the place as corrected by range and field; the locked target is handed
    // over along with the figure itself. No value means the place is taken.
    return core->IsFreePosition(place, *this, _lockOnTarget) ? std::optional(place) : std::nullopt;
}

// As far from the target as the skill reaches; else from nearer, if there is room; else as near as it gets.
std::optional<Vector3> CharacterActor::GetMovePosition(const MstSkillRecord* skill) const
{
    constexpr float Tolerance = 0.01f, Step = 0.5f;
    const auto shape = GetSkillShape(skill, GetSkillExpansion(skill));
    if (!shape || !_lockOnTarget)
        return std::nullopt;
    const Vector3 goal = _lockOnTarget->GetPosition(), way = GetPosition() - goal;
    // Zero degrees is the side of the target on which the figure already stands, so the nearest
    // side is tried first. On the same spot Forward stands in for the missing direction.
    const Vector3 away = way == Vector3() ? Forward : way.Normalized();
    const auto find = [&](float distance) -> std::optional<Vector3>
    {
        // GetEnablePosition() may shift a place to fit range and field. One that ends up farther
        // from the target than asked is refused here, or the skill might not reach.
        for (const float degrees : Degrees)
            if (const auto place = GetEnablePosition(goal + Quaternion::AngleAxis(degrees, Up) * away * distance);
                place && (*place - goal).Length() < distance + Tolerance)
                return place;
        return std::nullopt;
    };
    const float reach = shape->TargetZ() + _lockOnTarget->ColliderRadius();
    std::optional<Vector3> found;
    // With a reach of 3 this tries 3, 2.5, 2 and so on down to 0.5, twelve sides at each distance,
    // and stops at the first hit.
    for (float distance = reach; !found && distance > 0; distance -= Step)
        found = find(distance);
    // Only if nothing lies within reach: outwards in the same steps, but never as far as the
    // figure already is, so what is found brings it nearer.
    for (float distance = reach + Step; !found && distance < way.Length(); distance += Step)
        found = find(distance);
    return found;
}

// ---- on its way

bool CharacterActor::AutoMove()
{
    // The reserved skill is dropped even if there is no controller and the call returns false.
    SetReservedSkill(nullptr);
    return _characterActorController && _characterActorController->InvokeAutoMove();
}

void CharacterActor::MoveTo(Vector3 place)
{
    if (_stateMachine.IsState(State::Dead) || IsRooted())
        return;
    // Set before the state changes, because UpdateAutoMove() takes its goal from here. A figure
    // already under way starts its routine over for the new goal.
    _targetPosition = place;
    if (IsAutoMoveState())
        _stateMachine.Restart();
    else
        _stateMachine.Next(State::AutoMove);
}

void CharacterActor::SetNavMeshAgentEnable(bool isEnabled)
{
    // Agent and obstacle are switched against each other, so the figure either finds its way or
    // stands in that of others, not both.
    if (const auto agent = GetSceneObject()->Get<NavigationAgent>())
        agent->SetEnabled(isEnabled);
    if (const auto obstacle = GetSceneObject()->Get<NavigationObstacle>())
        obstacle->SetEnabled(!isEnabled);
}

void CharacterActor::EnterMove()
{
    BattleCore::Instance()->SetAllSelectActorCameraActive(false);
    SetSkillMode(false);
}

// Around others, where the ground knows of them.
Routine CharacterActor::Walk(Vector3 place)
{
    constexpr float LongestSeconds = 10;
    const Vector3 height = Up * GetTransform()->Position().Y;
    std::vector<Vector3> corners = NavigationMesh::FindPath(GetTransform()->Position(), place + height).Corners;
    if (corners.empty())
        corners.push_back(place);
    // The path's own end is replaced by the asked place, so the walk aims at exactly that spot.
    // Without a path it goes there in a straight line.
    corners.back() = place;
    // One budget for the whole path, not for each corner. When it runs out the walk ends where the
    // figure is, and the caller's routine goes on instead of hanging.
    float left = LongestSeconds;
    for (const Vector3 corner : corners)
        for (Vector3 goal(corner.X, 0, corner.Z), way = goal - GetPosition(); left > 0 && way != Vector3();
            way = goal - GetPosition())
        {
            const float step = WalkSpeed * Time->DeltaTime;
            // At 60 frames a second a step is 0.1 metres. If less is left, the figure is set right
            // on the corner; a full step would overshoot and make it swing back and forth.
            const bool isThere = way.Length() <= step;
            GetTransform()->SetRotation(Quaternion::LookAt(way));
            GetTransform()->SetPosition((isThere ? goal : GetPosition() + way.Normalized() * step) + height);
            UpdateSkillDirection();
            left -= Time->DeltaTime;
            co_yield Frame();
            if (isThere)
                break;
        }
}

Routine CharacterActor::UpdateAutoMove()
{
    while (_reaction.IsRecovering())
        co_yield Frame();
    // Whoever is restricted stays in place but still goes on to TurnWait, so the state does not
    // get stuck.
    if (!Status->IsStatusAilment(MstStatusAilmentEnum::Restriction))
    {
        _model.Play(MstMotionMainTypeEnum::Run, FadeSeconds);
        if (_model.IsSeen())
            co_yield Walk(_targetPosition);
        else
            GetTransform()->SetPosition(_targetPosition + Up * GetTransform()->Position().Y);
        UpdateSkillDirection();
    }
    _stateMachine.Next(State::TurnWait);
}

Routine CharacterActor::UpdateInputMove()
{
    const auto core = BattleCore::Instance();
    while (_reaction.IsRecovering())
        co_yield Frame();
    if (Status->IsStatusAilment(MstStatusAilmentEnum::Restriction))
        core->ActorController.Clear();
    _model.Play(MstMotionMainTypeEnum::Run, FadeSeconds);
    const Handle<NavigationAgent> agent = GetSceneObject()->Get<NavigationAgent>();
    while (core->ActorController.IsMove())
    {
        // Worked out anew each frame, as target and skill may change on the way. The pointer given
        // to Update() leads into this local value and holds only until the frame ends.
        const auto limit = GetStickLimit();
        core->ActorController.Update(agent, StickSpeed, 1, Time->DeltaTime, limit ? &*limit : nullptr);
        UpdateSkillDirection();
        co_yield Frame();
    }
    _stateMachine.Next(State::TurnWait);
}

// Whoever wants to stays where the skill reaches its target.
std::optional<ActorController::CheckDistanceData> CharacterActor::GetStickLimit() const
{
    constexpr float Inside = 0.01f;
    const auto system = NormalBattleSystem::Instance();
    const auto shape = GetSkillShape(_currentSkillRecord, GetSkillExpansion(_currentSkillRecord));
    if (!system || !system->Settings.IsUseCorrectedMove || !shape || !_lockOnTarget
        || IsSingleAttack(_currentSkillRecord) || !CanInvoke(_currentSkillRecord))
        return std::nullopt;
    // Measured from the target's centre, hence its radius is added: a limit of 3 and a radius of
    // 0.5 give 3.49. The small deduction keeps the figure just inside the reach and not on its
    // edge.
    const float distance = shape->LimitZ() + _lockOnTarget->ColliderRadius() - Inside;
    if (distance <= 0)
        return std::nullopt;
    return ActorController::CheckDistanceData{_lockOnTarget->GetSceneObject(), distance};
}

} // namespace App
