#pragma once
#include "core/QelComponent.hpp"
#include "dungeon/camera/DungeonCamera.hpp"
#include "dungeon/DungeonDefine.hpp"
#include "dungeon/map/MapRecords.hpp"
#include "dungeon/map/SerializeEventData.hpp"
#include "hub/event/EscapeSettingData.hpp"
#include "records/user/escape_names.hpp"

#include <map>

namespace App
{

class DungeonAreaEvent;
class DungeonBlockObject;
class DungeonDoorObject;
class DungeonEnemySpawn;
class DungeonGameObjectCtrl;
class DungeonHalfwayPointObject;
class DungeonHpObject;
class DungeonItemSpawn;
class DungeonLocatorObject;
class DungeonStairsObject;
class DungeonSwitchObject;
class DungeonTreasureObject;

// A dungeon's map: all that stands there, where one can go, and its script. `hovra-content maps` writes the scene from
// a plan in content/maps. It tells the core of itself when it starts.
class DungeonMap final : public QelComponent
{
public:
    using Cell = MapRecords::Cell;
    template <class T>
    using All = std::vector<Handle<T>>; // some may have gone

    static constexpr float DefaultGridSize = 3;

    // ---- what stands there, as the scene says

    All<DungeonGameObjectCtrl> DungeonObjectList; // whatever has a name
    All<DungeonEnemySpawn> EnepopObjectList;
    All<DungeonLocatorObject> LocatorObjectList;
    All<DungeonDoorObject> DoorObjectList;
    All<DungeonSwitchObject> SwitchObjectList;
    All<DungeonBlockObject> BlockObjectList;
    All<DungeonHalfwayPointObject> HalfwayPointObjectList;
    All<DungeonTreasureObject> FixTreasureObjectList, RandomTreasureObjectList, CursedTreasureObjectList;
    All<DungeonHpObject> HpItemObjectList;
    All<DungeonAreaEvent> AreaEventList;
    All<DungeonStairsObject> StairsList;
    All<DungeonItemSpawn> DungeonItemSpawnList;
    Handle<SceneObject> DungeonModelRoot, GimmickRoot; // below them lies what the small map shows
    std::vector<DungeonCamera::CameraParam> VcameraArray; // the first one is the usual view
    std::string Backdrop; // far behind everything
    std::vector<Handle<SceneObject>> PostProcessVolumes; // each with its clips
    float RimlightAddRate = 1, RimlightMulRate = 1; // of foes

    All<DungeonTreasureObject> GetAllTreasureObjects() const; // fixed ones first, cursed ones last
    size_t GetAllTreasureNum() const;
    Handle<DungeonLocatorObject> StartPoint;
    DungeonGameObjectCtrl* GetDungeonObject(const std::string& guid) const;
    const DungeonCamera::CameraParam* GetVirtualCamera(const std::string& guid) const;
    const DungeonCamera::CameraParam* GetDefaultCamera() const;
    SceneObject* GetPostProcessVolume(const std::string& guid) const;

    // ---- its script: MapScript.cpp

    const std::vector<Ref<EventRT_Base>>& EventList() const { return _eventList; }
    const Ref<EventRT_Base>& StartEvent() const { return _startEvent; }
    Ref<EventRT_Base> GetDungeonEvent(const std::string& guid) const;
    const SerializeEventData* GetParentSerializeEventData(const std::string& guid) const; // whose chain has it
    // That one, then all of its chain; nothing for an event that nobody leads to.
    std::vector<const SerializeEventData*> GetSeniorSerializeEventDatas(const std::string& guid) const;

    // ---- its cells: MapGrid.cpp

    Vector2 GetMapSize() const { return {float(_dungeonMapSize.X), float(_dungeonMapSize.Y)}; } // in cells
    Cell GetMapGridPosition(Vector3 worldPos) const;
    Vector2 GetMapPosition(Vector3 worldPos) const;
    Vector3 GetCanvasToWorldPos(Vector2 canvasPos) const;
    Vector3 GetGridCenter(Vector3 leftTopPos) const;
    Vector3 GetGridCenter(const Transform& transform) const;
    int32_t GetPositionToAreaNo(Cell cell) const; // 0 where nobody walks
    MstDungeonAreaEffectEnum GetPositionToCellAttribute(Cell cell) const;
    const std::vector<Handle<SceneObject>>* GetAreaGameObjectList(int32_t area) const; // none for one without objects
    DungeonDefine::DungeonStratumEnum GetGridStratum(Cell cell) const;
    bool IsEnemyBlock(Cell cell) const;
    bool IsEnemyBlock(Vector3 worldPos) const { return IsEnemyBlock(GetMapGridPosition(worldPos)); }

    const Ref<EscapeSettingData>& EscapeData() const { return _escapeData; } // none where nobody escapes
    bool IsDungeonEscape() const { return _escapeData && _dungeonMode == 1; }

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    void CreateRuntimeData();
    void FindStartPoint();
    Routine DungeonObjectInitialize();
    void IndexEvents();
    void IndexCells();

    int32_t _dungeonMode = 0;
    Cell _dungeonMapSize{64, 64};
    float _dungeonGridSize = DefaultGridSize;
    Vector3 _dungeonModelOffset;
    Handle<SceneObject> _locatorObjectRoot;
    std::string _startEventGUID;
    std::vector<SerializeEventData> _serializeEventList;
    std::vector<MapRecords::EnemyBlockArea> _enemyBlockAreaList;
    std::vector<MapRecords::WalkableAreaCell> _walkableAreaCell;
    std::vector<MapRecords::WalkableAreaObjectData> _walkableAreaObjectData;
    std::vector<MapRecords::CellAttribute> _cellAttributeList;
    Ref<EscapeSettingData> _escapeData;
    std::vector<DungeonDefine::DungeonStratumEnum> _stratumData;

    std::vector<Ref<EventRT_Base>> _eventList;
    std::map<std::string, Ref<EventRT_Base>> _eventsByGuid;
    Ref<EventRT_Base> _startEvent;
    std::map<Cell, int32_t> _areaByCell;
    std::map<Cell, MstDungeonAreaEffectEnum> _attributeByCell;
    std::map<int32_t, std::vector<Handle<SceneObject>>> _objectsByArea;
    std::vector<Cell> _enemyBlocks; // sorted
};

} // namespace App
