/*
 * Steps, pauses and ends one figure through the controller that drives it. SetController() gives
 * the Main controller its figure and makes it the current one, Update() then runs it while it is
 * enabled, and Clear() ends the controllers before the figure they hold. Clear() may be reached
 * from inside a controller's own step, so the two share _isUpdating.
 */
#include "dungeon/figures/DungeonActorEntity.hpp"

#include "dungeon/figures/DungeonPartyUnitActor.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/figures/DungeonRescueeActor.hpp"
#include "dungeon/foes/DungeonEnemyActor.hpp"

namespace App
{

DungeonPlayerActor* DungeonActorEntity::GetPlayerActor() const { return GetActor<DungeonPlayerActor>(); }
DungeonPartyUnitActor* DungeonActorEntity::GetPartyUnitActor() const { return GetActor<DungeonPartyUnitActor>(); }
DungeonEnemyActor* DungeonActorEntity::GetEnemyActor() const { return GetActor<DungeonEnemyActor>(); }

void DungeonActorEntity::SetController(CtrlType type, std::unique_ptr<IDungeonActorCtrl> ctrl)
{
    if (!ctrl || (type != CtrlType::Main && type != CtrlType::Sub))
        return;
    auto& place = _actorCtrls[type == CtrlType::Sub];
    place = std::move(ctrl);
    if (type == CtrlType::Main)
    {
        _current = place.get();
        _current->Init(_actor);
    }
}

// A rescuee counts without a controller; other figures need a Main one.
bool DungeonActorEntity::IsValid() const { return _actor && (_current || GetActor<DungeonRescueeActor>()); }

void DungeonActorEntity::Update()
{
    if (_current && _current->IsEnable())
        UpdateController();
}

void DungeonActorEntity::UpdateHideAppear()
{
    if (_current && _current->IsEnable() && _current->IsPause())
        UpdateController();
}

void DungeonActorEntity::UpdateController()
{
    _isUpdating = true;
    _current->Update();
    _isUpdating = false;
    // No current controller means that Clear() ran during the step above. It left the objects
    // alive, and they can go now that the step has returned.
    if (!_current)
        _actorCtrls = {};
}

void DungeonActorEntity::Pause(bool isPaused)
{
    if (_current)
        _current->Pause(isPaused);
}

void DungeonActorEntity::Clear()
{
    for (const auto& ctrl : _actorCtrls)
        if (ctrl)
            ctrl->Clear();
    _current = nullptr;
    if (!_isUpdating)
        _actorCtrls = {};
    if (_actor)
        _actor->Clear();
}

} // namespace App
