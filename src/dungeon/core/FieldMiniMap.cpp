#include "dungeon/core/FieldMiniMap.hpp"

#include "dungeon/core/FieldLottery.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/hud/DungeonEnemyStatusIconList.hpp"
#include "dungeon/hud/DungeonPlayerStatusIconList.hpp"
#include "dungeon/hud/DungeonStaminaGauge.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonDoorObject.hpp"
#include "dungeon/things/DungeonSwitchObject.hpp"

namespace App
{

FieldMiniMap::FieldMiniMap() = default; // to come: what the small map knows is forgotten when a run begins

void FieldMiniMap::SetupMiniMapInfo(const DungeonExploringData&) {} // to come
void FieldMiniMap::UpdateMiniMap(DungeonDefine::SystemMode) {} // to come
void FieldMiniMap::UpdateMapAreaStatus(DungeonDefine::SystemMode) {} // to come
void FieldMiniMap::OnMiniMapOpen(bool) {} // to come
bool FieldMiniMap::IsWalkedArea(Vector3) const { return {}; } // to come
bool FieldMiniMap::IsDisplayMiniMapIcon(const DungeonEnemyActor*) const { return {}; } // to come
void FieldMiniMap::UpdateGimmick()
{
    const int64_t bits = Dungeon<FieldLottery>()->GimmickInfo.GimmickSwitchBit;
    for (const auto& object : _dungeonMap->SwitchObjectList)
        if (object)
            object->SetSwitch((bits & object->SwitchFlag) != 0, false);
    for (const auto& door : _dungeonMap->DoorObjectList)
        if (door)
            door->AddFlag(bits, false);
}

DungeonDoorStatusIcon* FieldMiniMap::CreateDoorStatusIcon() const { return {}; } // to come
DungeonBlockStatusIcon* FieldMiniMap::CreateBlockStatusIcon() const { return {}; } // to come
DungeonEnemyStatusIconList* FieldMiniMap::CreateEnemyStatusIconList() const
{
    SceneObject* root = _prefabs.CharaStatusInfoRoot;
    return _prefabs.EnemyStatusIconList && root
        ? Instantiate<DungeonEnemyStatusIconList>(_prefabs.EnemyStatusIconList, root)
        : nullptr;
}

DungeonPlayerStatusIconList* FieldMiniMap::CreatePlayerStatusIconList() const
{
    SceneObject* root = _prefabs.CharaStatusInfoRoot;
    return _prefabs.PlayerStatusIconList && root
        ? Instantiate<DungeonPlayerStatusIconList>(_prefabs.PlayerStatusIconList, root)
        : nullptr;
}

DungeonStaminaGauge* FieldMiniMap::CreateStaminaGauge() const
{
    SceneObject* root = _prefabs.CharaStatusInfoRoot;
    return _prefabs.StaminaGauge && root ? Instantiate<DungeonStaminaGauge>(_prefabs.StaminaGauge, root) : nullptr;
}

} // namespace App
