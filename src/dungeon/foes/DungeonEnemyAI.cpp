/*
 * Drives a foe through a state machine whose states are coroutines, advanced by UpdateAI.
 * Undisturbed, it cycles through choosing a point, moving and arriving; the derived kinds only
 * supply the next point. Moving and arriving keep asking Notices, which leads by way of CallEnemy
 * to a chase or a flight, and both end in choosing a point again. The target is either forced from
 * outside or found by the foe itself, and the forced one comes first. One clock, _actionTime, is
 * shared by the states, so each sets it before relying on it.
 */
#include "dungeon/foes/DungeonEnemyAI.hpp"

#include "core/define/LayerDefine.hpp"
#include "core/define/TagDefine.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonCharaLabel.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "engine/Clock.hpp"
#include "engine/ground/Touches.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

std::unique_ptr<DungeonEnemyAIBase> DungeonEnemyAIBase::Create(const DungeonEnemyActor& enemy)
{
    const auto& rule = enemy.GetActionRuleRecord();
    std::unique_ptr<DungeonEnemyAIBase> mind;
    switch (rule ? rule->ActionType : MstDungeonEnemyActionTypeEnum::Invalid)
    {
    case MstDungeonEnemyActionTypeEnum::Wander: mind = std::make_unique<DungeonEnemyAIWander>(); break;
    case MstDungeonEnemyActionTypeEnum::StandStill: mind = std::make_unique<DungeonEnemyAIStandStill>(); break;
    case MstDungeonEnemyActionTypeEnum::Patrol: mind = std::make_unique<DungeonEnemyAIPatrol>(); break;
    default: return nullptr;
    }
    // The rule is set only here and later dereferenced without a check, so a mind has to be made
    // by Create.
    mind->_rule = rule;
    mind->_homePosition = enemy.GetTransform()->Position();
    mind->_homeRotation = enemy.GetTransform()->Rotation();
    mind->_routePoints = enemy.GetSetupData().RoutePoints;
    mind->_summonEnemies = enemy.GetSetupData().SummonEnemys;
    return mind;
}

DungeonEnemyAIBase::DungeonEnemyAIBase()
{
    const auto add = [this](State state, auto routine) { _stateMachine.Register(state, {this, routine}); };
    add(State::PointChoice, &DungeonEnemyAIBase::UpdatePointChoice);
    add(State::Move, &DungeonEnemyAIBase::UpdateMove);
    add(State::Arrive, &DungeonEnemyAIBase::UpdateArrive);
    add(State::CallEnemy, &DungeonEnemyAIBase::UpdateCallEnemy);
    add(State::Chase, &DungeonEnemyAIBase::UpdateChase);
    add(State::RunAway, &DungeonEnemyAIBase::UpdateRunAway);
}

void DungeonEnemyAIBase::UpdateAI(NavigationAgent* agent)
{
    // The routines use _agent unchecked; they run only from here, after it has been tested.
    _agent = agent;
    _actionTime += Clock::DeltaTime();
    if (_agent)
        _stateMachine.Update();
}

void DungeonEnemyAIBase::Pause(bool isPaused)
{
    // Halts the agent alone. The states and _actionTime go on for as long as UpdateAI is called.
    if (_agent && _agent->IsActiveAndEnabled())
        _agent->IsStopped = isPaused;
}

// ---- whom it is after

void DungeonEnemyAIBase::SetIgnorePlayer(bool isIgnored)
{
    // Both targets are dropped, so a running chase or flight ends and doesn't resume when the foe
    // stops ignoring the player.
    _isIgnorePlayer = isIgnored;
    if (isIgnored)
        _forceFocus = _ownFocus = nullptr;
}

DungeonCharaActor* DungeonEnemyAIBase::GetFocusTarget() const
{
    if (_isIgnorePlayer)
        return nullptr;
    return _forceFocus ? _forceFocus : _ownFocus;
}

bool DungeonEnemyAIBase::IsChase(const DungeonPlayerActor* player) const
{
    return player && _rule->ActiveType == MstDungeonEnemyActiveTypeEnum::Chase && GetFocusTarget() == player;
}

void DungeonEnemyAIBase::SetForceFocus(DungeonPlayerActor* player)
{
    // Null doesn't clear the target; ClearForceFocus does.
    if (player)
        _forceFocus = player;
}

// The player's body is seen before a blow that leads to them.
DungeonCharaActor* DungeonEnemyAIBase::FindPlayer() const
{
    const Transform* eyes = _agent->GetTransform();
    const Vector3 ahead = eyes->ForwardDirection();
    const bool isBox = _rule->SearchShape == MstDungeonEnemySearchShapeEnum::Box;
    if (_isIgnorePlayer || (!isBox && _rule->SearchShape != MstDungeonEnemySearchShapeEnum::Circle))
        return nullptr;
    // A box is placed by its middle, so half its depth is added: offset 1 and distance 6 put it 1
    // + 3 = 4 ahead. A sphere sits at the offset itself, 1 ahead.
    const float distance = _rule->SearchOffset + (isBox ? _rule->SearchDistance / 2 : 0);
    const Vector3 middle = eyes->Position() + ahead * distance;
    const auto seen = Touches::Cast(isBox
            ? ConvexBody::Box(middle, eyes->Rotation(), {_rule->SearchWidth, SearchHeight, _rule->SearchDistance})
            : ConvexBody::Sphere(middle, _rule->SearchDistance),
        ahead, 0, LayerDefine::EntityMask);
    DungeonCharaActor* striker = nullptr;
    for (const auto& hit : seen)
    {
        const SceneObject* object = hit.What ? hit.What->GetSceneObject() : nullptr;
        if (!object)
            continue;
        if (TagDefine::IsPlayer(object->Tag))
            return object->Get<DungeonCharaActor>();
        // Only remembered, since a later hit may still be the player's body. Of several, the last
        // with a label counts.
        if (TagDefine::IsPlayerRelated(object->Tag))
            if (const auto label = object->Get<DungeonCharaLabel>())
                striker = label->CharaActor;
    }
    return striker;
}

bool DungeonEnemyAIBase::SearchFocusTarget()
{
    if (_rule->ActiveType == MstDungeonEnemyActiveTypeEnum::None)
        return false;
    // Seeing nobody still succeeds if the foe was sent after someone.
    DungeonCharaActor* found = FindPlayer();
    if (!found)
        return _forceFocus;
    // The way to be walked decides: with an ActiveDistance of 10, a player 4 away behind a wall
    // but 12 to walk is not noticed.
    const auto path = FieldWays::SampleAndCalculatePath(_agent, found->GetTransform()->Position());
    if (!path || path->Length() >= _rule->ActiveDistance)
        return false;
    _ownFocus = found;
    return true;
}

bool DungeonEnemyAIBase::Notices()
{
    if (!SearchFocusTarget())
        return false;
    // If the foe was sent after somebody it can't see, this is empty, the cast gives null and
    // invisibility is not asked about.
    DungeonCharaActor* found = _ownFocus;
    const auto* player = dynamic_cast<DungeonPlayerActor*>(found);
    if (!player || !player->IsInvisible())
        return true;
    _actionStatus = ActionStatus::NotFoundPlayer;
    _ownFocus = nullptr; // else it would count as a pursuer for as long as it lives
    return false;
}

bool DungeonEnemyAIBase::IsNear(const DungeonCharaActor& target) const
{
    // A straight line, unlike the walked way in SearchFocusTarget. Someone already pursued is
    // therefore not lost merely because the way round has become long.
    return (target.GetTransform()->Position() - _agent->GetTransform()->Position()).Length() <= _rule->ActiveDistance;
}

bool DungeonEnemyAIBase::IsBlocked() const
{
    const auto ways = Dungeon<FieldWays>();
    return ways && ways->IsEnemyBlock(_agent->GetTransform()->Position());
}

// ---- places

std::optional<Vector3> DungeonEnemyAIBase::GetWalkable(Vector3 point) const
{
    const auto ways = Dungeon<FieldWays>();
    return ways && ways->IsEnemyBlock(point) ? std::nullopt : FieldWays::SamplePosition(_agent, point);
}

std::optional<Vector3> DungeonEnemyAIBase::GetNextRandomPoint(Vector3 basePoint, float maxDistance)
{
    // Draws of 0.75 and 0.5 with a maximum of 8 give 270 - 180 = 90 degrees from where it faces,
    // and 4 metres. Distances are spread evenly, so points lie denser near the base.
    const float angle = float(_rand.NextDouble() * 360 - 180), distance = float(_rand.NextDouble()) * maxDistance;
    const Vector3 way = Quaternion::AngleAxis(angle, Up) * _agent->GetTransform()->ForwardDirection();
    return GetWalkable(basePoint + way * distance);
}

std::optional<DungeonEnemyAIBase::DestInfo> DungeonEnemyAIWander::GetNextDestInfo()
{
    // Measured from home, not from where it stands, so its strolls don't drift away.
    const auto point = GetNextRandomPoint(_homePosition, Rule().WanderDistance);
    return point ? std::optional(DestInfo{.Position = *point}) : std::nullopt;
}

std::optional<DungeonEnemyAIBase::DestInfo> DungeonEnemyAIStandStill::GetNextDestInfo()
{
    return DestInfo{.Position = _homePosition, .Angle = _homeRotation.ToEuler().Y, .WaitSec = 60};
}

std::optional<DungeonEnemyAIBase::DestInfo> DungeonEnemyAIPatrol::GetNextDestInfo()
{
    if (_routePoints.empty())
        return std::nullopt;
    // With three points the index runs 0, 1, 2, then 3 % 3 = 0. It advances even when the point is
    // refused, so the next call tries the following one.
    const auto& next = _routePoints[_nextRoutePoint++ % _routePoints.size()]; // one that can't be reached is left out
    const auto point = GetWalkable(next.Position);
    return point ? std::optional(DestInfo{*point, next.Angle, std::max(next.WaitTime, 0.0f)}) : std::nullopt;
}

// ---- while nobody is there

Routine DungeonEnemyAIBase::UpdatePointChoice()
{
    _actionStatus = ActionStatus::None;
    auto next = GetNextDestInfo();
    // One try a frame: a patrol with an empty route would otherwise never let the frame end.
    for (; !next; next = GetNextDestInfo())
        co_yield Frame();
    _agent->ResetPath();
    _moveDestInfo = *next;
    _stateMachine.Next(State::Move);
}

Routine DungeonEnemyAIBase::UpdateMove()
{
    _actionStatus = ActionStatus::None;
    _currentAnimType = AnimType::Idle;
    _agent->SetDestination(_moveDestInfo.Position);
    while (!IsBlocked())
    {
        // A chase or flight leaves the agent at RunSpeed, so walking sets its own speed again.
        _agent->Speed = _rule->MoveSpeed;
        const bool isAlarmed = Notices();
        // Having no path left counts as having arrived.
        if (isAlarmed || !_agent->HasPath())
        {
            _stateMachine.Next(isAlarmed ? State::CallEnemy : State::Arrive);
            co_return;
        }
        _currentAnimType = AnimType::Walk;
        co_yield Frame();
    }
    _stateMachine.Next(State::PointChoice);
}

Routine DungeonEnemyAIBase::UpdateArrive()
{
    _actionStatus = ActionStatus::None;
    if (_moveDestInfo.Angle >= 0)
    {
        const Vector3 start = _agent->GetTransform()->Rotation().ToEuler();
        // From 270 to 0 it turns on to 360, a quarter turn, instead of back through 270 degrees.
        const float end = start.Y > 180 && _moveDestInfo.Angle <= 0 ? 360 : _moveDestInfo.Angle; // the shorter way
        for (float progress = 0; progress < 1;)
        {
            if (Notices())
            {
                _currentAnimType = AnimType::Walk;
                _stateMachine.Next(State::CallEnemy);
                co_return;
            }
            // Steps by frames, not seconds: a MoveSpeed of 5 adds 0.25, so the turn takes four
            // steps. The last one doesn't yield, and the wait begins in the same frame.
            progress = std::min(progress + _rule->MoveSpeed / 20, 1.0f);
            _agent->GetTransform()->SetRotation(Quaternion::Euler({start.X, Lerp(start.Y, end, progress), start.Z}));
            if (progress < 1)
                co_yield Frame();
        }
    }
    _currentAnimType = AnimType::Idle;
    // UpdateAI advances the clock. With a wait of 0 the loop is skipped, and so is its look
    // around.
    for (_actionTime = 0; _actionTime < _moveDestInfo.WaitSec;)
    {
        if (Notices())
        {
            _stateMachine.Next(State::CallEnemy);
            co_return;
        }
        co_yield Frame();
    }
    _stateMachine.Next(State::PointChoice);
}

// ---- once it has noticed somebody

Routine DungeonEnemyAIBase::UpdateCallEnemy()
{
    if (_rule->ActiveType == MstDungeonEnemyActiveTypeEnum::RunAway)
    {
        _stateMachine.Next(State::RunAway);
        co_return;
    }
    // A foe that was itself sent calls nobody, which keeps a call from spreading from foe to foe.
    if (_forceFocus)
        _actionStatus = ActionStatus::Support;
    else if (auto* player = dynamic_cast<DungeonPlayerActor*>(GetFocusTarget()); player && _rule->CallDistance > 0)
    {
        OnSummonEnemy(_summonEnemies);
        // Set before the callback, so that a listener can already read it. UpdateChase soon
        // replaces it with FoundPlayer.
        _actionStatus = ActionStatus::CallEnemy;
        OnCallEnemy(_rule->CallSpeciesId, _rule->CallDistance, player);
    }
    _stateMachine.Next(State::Chase);
}

Routine DungeonEnemyAIBase::Startle()
{
    _currentAnimType = AnimType::Idle;
    _agent->ResetPath();
    // This uses up the shared clock, so whoever awaits Startle must set _actionTime afterwards if
    // the first step is not to depend on ActiveWaitSec.
    for (_actionTime = 0; _actionTime < _rule->ActiveWaitSec;)
        co_yield Frame();
    _currentAnimType = AnimType::Run;
}

void DungeonEnemyAIBase::Forget()
{
    // A forced target stays, and Notices would report it again.
    _ownFocus = nullptr;
    if (_agent)
        _agent->ResetPath();
}

Routine DungeonEnemyAIBase::UpdateChase()
{
    if (_actionStatus != ActionStatus::Support)
        _actionStatus = ActionStatus::FoundPlayer;
    co_yield Startle();
    // 0.2 exceeds the limit of 0.1, so the first pass sets a destination even if ActiveWaitSec is
    // 0.
    _actionTime = ChasePosUpdateSec * 2; // it sets off at once
    while (const DungeonCharaActor* target = GetFocusTarget())
    {
        if (IsBlocked())
        {
            // With the forced target kept, the next walk would lead straight back into the chase.
            ClearForceFocus();
            break;
        }
        _agent->Speed = _rule->RunSpeed;
        if (_actionTime > ChasePosUpdateSec)
        {
            _actionTime = 0;
            if (const auto place = FieldWays::SamplePosition(_agent, target->GetTransform()->Position()))
                _agent->SetDestination(*place);
        }
        // A target it found itself must stay near. One it was only sent after is followed at any
        // distance.
        if (_ownFocus ? !IsNear(*_ownFocus) : !_forceFocus)
            break;
        co_yield Frame();
    }
    // Its own target is gone before listeners hear of the end, so IsChase no longer answers for
    // it.
    Forget();
    OnChaseEnd();
    _stateMachine.Next(State::PointChoice);
}

Routine DungeonEnemyAIBase::UpdateRunAway()
{
    _actionStatus = ActionStatus::FoundPlayer;
    co_yield Startle();
    float patience = 0; // seconds, until it looks for another way straight off
    while (const DungeonCharaActor* target = GetFocusTarget())
    {
        if (IsBlocked())
        {
            ClearForceFocus();
            break;
        }
        _agent->Speed = _rule->RunSpeed;
        if (_actionTime > patience)
        {
            _actionTime = 0;
            patience = ChasePosUpdateSec;
            const Vector3 here = _agent->GetTransform()->Position();
            const Vector3 away = (here - target->GetTransform()->Position()).Normalized();
            // Aims just one metre straight away from the target, renewed as both move. If that
            // leaves no path, Flee looks for a way round.
            if (const auto place = FieldWays::SamplePosition(_agent, here + away))
                _agent->SetDestination(*place);
        }
        if (!_agent->HasPath() && Flee(*target))
        {
            _actionTime = 0;
            // A detour gets 0.1 + 1 = 1.1 seconds, else the next pass would overwrite it with the
            // straight way that has just failed.
            patience = ChasePosUpdateSec + RunAwayRepathTrySec;
        }
        if (!IsNear(*target))
            break;
        co_yield Frame();
    }
    Forget();
    _stateMachine.Next(State::PointChoice);
}

bool DungeonEnemyAIBase::Flee(const DungeonCharaActor& target)
{
    constexpr float length = 5, exact = 0.001f; // metres
    const Vector3 here = _agent->GetTransform()->Position();
    const Vector3 away = (here - target.GetTransform()->Position()).Normalized() * length;
    // Tried from the smallest turn to the largest, so the first fit leads as directly away as
    // possible.
    for (const float angle : {-30.0f, 30.0f, -60.0f, 60.0f, -90.0f, 90.0f})
    {
        const Vector3 point = here + Quaternion::AngleAxis(angle, Up) * away;
        const auto place = FieldWays::SamplePosition(_agent, point);
        // The sampled place must be the point itself, within a millimetre, so a point pulled in
        // from beyond an edge is refused. Height is left out, as the ground may rise or fall.
        if (place && std::abs(place->X - point.X) < exact && std::abs(place->Z - point.Z) < exact)
            return _agent->SetDestination(*place);
    }
    // Last resort: a random place within 10 metres, which may even lie towards the target.
    const auto anywhere = GetNextRandomPoint(here, RunAwayRepathDistance);
    return anywhere && _agent->SetDestination(*anywhere);
}

} // namespace App
