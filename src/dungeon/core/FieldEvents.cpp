/*
 * Serves the map's script with two event systems, lookups on the map, flags and the state of the
 * run. The systems are created with the object and updated together, and the script counts as
 * finished when both are. Lookups go to the current map and flags to DungeonManager. Requests to
 * leave are kept here until someone clears them or a new run begins.
 */
#include "dungeon/core/FieldEvents.hpp"

#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/DungeonManager.hpp"
#include "dungeon/map/DungeonMap.hpp"

namespace App
{

using RunType = DungeonEventSystem::RunType;

FieldEvents::FieldEvents()
    : _interruption(std::make_unique<DungeonEventSystem>(RunType::Interruption)),
      _immediate(std::make_unique<DungeonEventSystem>(RunType::Immediate))
{
    // A request left over from the run before would otherwise lead the player out of the new one.
    const auto clear = [this]
    {
        ClearDungeonExit();
        ClearForceExit();
    };
    _onClearDungeonStart.Add({this, clear});
}

void FieldEvents::UpdateEventSystems()
{
    // Interruptions go first, so what they change is already in place when the immediate events
    // run in the same frame.
    _interruption->Update();
    _immediate->Update();
}

DungeonEventSystem* FieldEvents::GetDungeonEventSystem(RunType runType) const
{
    // Whatever isn't Immediate gets the interruption system, so the result is not null. This
    // object keeps ownership.
    return (runType == RunType::Immediate ? _immediate : _interruption).get();
}

bool FieldEvents::IsDungeonEventFinished() const
{
    return _interruption->IsEventFinished() && _immediate->IsEventFinished();
}

// ---- on the map

Ref<EventRT_Base> FieldEvents::GetDungeonEvent(const std::string& guid) const
{
    // Like the lookups below, this gives null while there is no map.
    return _dungeonMap ? _dungeonMap->GetDungeonEvent(guid) : nullptr;
}

DungeonGameObjectCtrl* FieldEvents::GetDungeonObject(const std::string& guid) const
{
    return _dungeonMap ? _dungeonMap->GetDungeonObject(guid) : nullptr;
}

const DungeonCamera::CameraParam* FieldEvents::GetVirtualCamera(const std::string& guid) const
{
    return _dungeonMap ? _dungeonMap->GetVirtualCamera(guid) : nullptr;
}

const DungeonCamera::CameraParam* FieldEvents::GetDefaultCameraParam() const
{
    return _dungeonMap ? _dungeonMap->GetDefaultCamera() : nullptr;
}

SceneObject* FieldEvents::GetPostProcessVolumes(const std::string& guid) const
{
    return _dungeonMap ? _dungeonMap->GetPostProcessVolume(guid) : nullptr;
}

MstDungeonAreaEffectEnum FieldEvents::GetAreaEffect(Vector3 worldPos) const
{
    // The world position is first turned into a grid cell, and the cell's attribute is the answer.
    return _dungeonMap ? _dungeonMap->GetPositionToCellAttribute(_dungeonMap->GetMapGridPosition(worldPos))
                       : MstDungeonAreaEffectEnum::None;
}

// ---- what it asks about the player

bool FieldEvents::IsDungeonEventFlagOn(int64_t dungeonEventFlagId) const
{
    // Event flags belong to a dungeon. Without a valid dungeon id a flag reads as off, and setting
    // one below is silently dropped.
    const int64_t dungeon = Dungeon<FieldRun>()->GetDungeonId();
    return dungeon > 0 && DungeonManager::Instance()->IsDungeonEventFlagOn(dungeon, dungeonEventFlagId);
}

void FieldEvents::SetDungeonEventFlag(int64_t dungeonEventFlagId)
{
    if (const int64_t dungeon = Dungeon<FieldRun>()->GetDungeonId(); dungeon > 0)
        DungeonManager::Instance()->SetDungeonEventFlag(dungeon, dungeonEventFlagId);
}

bool FieldEvents::IsDramaFlagOn(int64_t dramaFlagId) const
{
    // Drama flags aren't tied to a dungeon, so they work without a run.
    return DungeonManager::Instance()->IsDramaFlagOn(dramaFlagId);
}

void FieldEvents::SetDramaFlag(int64_t dramaFlagId) { DungeonManager::Instance()->SetDramaFlag(dramaFlagId); }

MstDestinyRouteTypeFlags FieldEvents::GetDestinyRouteType() const
{
    // The route is kept in the run's data, so without a run it is Invalid.
    const auto run = DungeonManager::Instance()->GetExploringData();
    return run ? run->SelectDestinyRouteType : MstDestinyRouteTypeFlags::Invalid;
}

MstQuestDifficultyEnum FieldEvents::GetCurrentDifficulty() const
{
    return DungeonManager::Instance()->GetCurrentDifficulty();
}

} // namespace App
