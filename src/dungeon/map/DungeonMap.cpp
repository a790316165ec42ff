/*
 * Prepares a map when its scene starts and finds the things that stand in it. WhenStarted makes
 * the map known to the core, then CreateRuntimeData turns the lists bound from the scene into
 * indexes for cells and events and settles the start point. A routine then waits for the player,
 * to give the drifting particles their target. The lookups at the end search the bound lists by
 * GUID and give null when nothing fits.
 */
#include "dungeon/map/DungeonMap.hpp"

#include "base/Log.hpp"
#include "dungeon/core/FieldBase.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/foes/DungeonEnemySpawn.hpp"
#include "dungeon/things/DungeonAreaEvent.hpp"
#include "dungeon/things/DungeonBlockObject.hpp"
#include "dungeon/things/DungeonDoorObject.hpp"
#include "dungeon/things/DungeonGameObjectCtrl.hpp"
#include "dungeon/things/DungeonHalfwayPointObject.hpp"
#include "dungeon/things/DungeonHpObject.hpp"
#include "dungeon/things/DungeonItemSpawn.hpp"
#include "dungeon/things/DungeonLocatorObject.hpp"
#include "dungeon/things/DungeonStairsObject.hpp"
#include "dungeon/things/DungeonSwitchObject.hpp"
#include "dungeon/things/DungeonTreasureObject.hpp"
#include "ui/space/ParticleAwayMove.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonMap)

void DungeonMap::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(DungeonModelRoot, GimmickRoot));
    // These may be missing from the scene and then keep the defaults from the header, such as a
    // map of 64 by 64 cells.
    fields.BindOptional(NAMED(DungeonObjectList, EnepopObjectList, LocatorObjectList, DoorObjectList, SwitchObjectList,
        BlockObjectList, HalfwayPointObjectList, FixTreasureObjectList, RandomTreasureObjectList,
        CursedTreasureObjectList, HpItemObjectList, AreaEventList, StairsList, DungeonItemSpawnList, VcameraArray,
        PostProcessVolumes, Backdrop, RimlightAddRate, RimlightMulRate));
    fields.BindOptional(NAMED(_dungeonMode, _dungeonMapSize, _dungeonGridSize, _dungeonModelOffset, _locatorObjectRoot,
        _startEventGUID, _serializeEventList, _enemyBlockAreaList, _walkableAreaCell, _walkableAreaObjectData,
        _cellAttributeList, _escapeData, _stratumData));
}

void DungeonMap::WhenStarted()
{
    if (const auto core = Dungeon<FieldBase>())
        core->SetDungeonMap(this);
    // Runs once for a map: IndexCells and IndexEvents append to their lists, so a second run would
    // double the entries.
    CreateRuntimeData();
    Run(DungeonObjectInitialize());
}

void DungeonMap::CreateRuntimeData()
{
    // A list that is too short would be read past its end by GetGridStratum. With 64 by 64 cells
    // it needs 4096 entries; one of 4000 is dropped as a whole, and all cells then count as F1. An
    // empty list passes without a warning, a longer one is kept.
    if (const size_t cells = size_t(_dungeonMapSize.X) * size_t(_dungeonMapSize.Y);
        !_stratumData.empty() && _stratumData.size() < cells)
    {
        Log::Warning(
            "dungeon", GetSceneObject()->Name, " tells the storey of ", _stratumData.size(), " cells, not of ", cells);
        _stratumData.clear();
    }
    IndexCells();
    IndexEvents();
    FindStartPoint();
}

void DungeonMap::FindStartPoint()
{
    // The first start point in the list wins; entries whose object has gone are skipped.
    const auto found = std::ranges::find_if(LocatorObjectList,
        [](const auto& locator) { return locator && locator->Type == DungeonLocatorObject::LocatorType::StartPoint; });
    if (found != LocatorObjectList.end())
    {
        StartPoint = *found;
        return;
    }
    // The scene names no start point, so one is made. It goes below the bound locator root, else
    // below the first direct child called PlayerSpawnPoint, else below a new object of that name.
    SceneObject* root = _locatorObjectRoot;
    for (SceneObject* child : GetSceneObject()->Children())
        if (!root && child->Name == "PlayerSpawnPoint")
            root = child;
    if (!root)
        root = new SceneObject("PlayerSpawnPoint", GetSceneObject());
    StartPoint = (new SceneObject("StartPoint", root))->Add<DungeonLocatorObject>();
    StartPoint->SymbolNo = 1;
    // The list holds this one alone from here on.
    LocatorObjectList = {StartPoint};
}

// What drifts over the ground makes room for the player.
Routine DungeonMap::DungeonObjectInitialize()
{
    // The player may appear later than the map, so this looks again every frame until both the
    // core and its player are there. The particles below rely on that player.
    while (!Dungeon<FieldBase>() || !Dungeon<FieldBase>()->PlayerActor)
        co_yield Frame();
    // This happens once; particles added to the map later get no target from here.
    for (const auto& drift : GetSceneObject()->GetAllInChildren<ParticleAwayMove>(true))
    {
        drift->Target = Dungeon<FieldBase>()->PlayerActor->GetSceneObject();
        drift->TargetRadius = 0.5f;
        drift->SeachRadius = 4;
    }
}

DungeonMap::All<DungeonTreasureObject> DungeonMap::GetAllTreasureObjects() const
{
    All<DungeonTreasureObject> all;
    // The order of this list is the order of the result. Handles are copied as they are, so
    // callers must check for those that have gone.
    for (const auto* list : {&FixTreasureObjectList, &RandomTreasureObjectList, &CursedTreasureObjectList})
        all.insert(all.end(), list->begin(), list->end());
    return all;
}

size_t DungeonMap::GetAllTreasureNum() const
{
    // Counts entries, gone ones included, and so agrees with the size of what
    // GetAllTreasureObjects returns.
    return FixTreasureObjectList.size() + RandomTreasureObjectList.size() + CursedTreasureObjectList.size();
}

DungeonGameObjectCtrl* DungeonMap::GetDungeonObject(const std::string& guid) const
{
    // An empty GUID finds nothing, even though objects without a name may carry an empty one. With
    // duplicates the first in the list wins.
    const auto found = std::ranges::find_if(
        DungeonObjectList, [&](const auto& object) { return object && !guid.empty() && object->GUID == guid; });
    return found == DungeonObjectList.end() ? nullptr : *found;
}

namespace
{

bool IsCalled(const SceneObject* object, const std::string& guid)
{
    // The GUID sits on the DungeonGameObjectCtrl of the same object; an object without that
    // component cannot be found by name.
    const Handle<DungeonGameObjectCtrl> name = object ? object->Get<DungeonGameObjectCtrl>() : nullptr;
    return name && !guid.empty() && name->GUID == guid;
}

} // namespace

const DungeonCamera::CameraParam* DungeonMap::GetVirtualCamera(const std::string& guid) const
{
    // The result points into VcameraArray and holds only as long as that vector is not changed.
    const auto found = std::ranges::find_if(
        VcameraArray, [&](const auto& view) { return view.Vcam && IsCalled(view.Vcam->GetSceneObject(), guid); });
    return found == VcameraArray.end() ? nullptr : &*found;
}

const DungeonCamera::CameraParam* DungeonMap::GetDefaultCamera() const
{
    // Null for a map without views, so callers must check.
    return VcameraArray.empty() ? nullptr : &VcameraArray.front();
}

SceneObject* DungeonMap::GetPostProcessVolume(const std::string& guid) const
{
    const auto found =
        std::ranges::find_if(PostProcessVolumes, [&](const auto& volume) { return IsCalled(volume, guid); });
    return found == PostProcessVolumes.end() ? nullptr : *found;
}

} // namespace App
