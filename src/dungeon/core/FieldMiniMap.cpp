#include "dungeon/core/FieldMiniMap.hpp"

#include "dungeon/core/FieldLottery.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/hud/DungeonEnemyStatusIconList.hpp"
#include "dungeon/hud/DungeonPlayerStatusIconList.hpp"
#include "dungeon/hud/DungeonStaminaGauge.hpp"
#include "dungeon/hud/ThingSigns.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonBlockObject.hpp"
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
    if (!_dungeonMap->IsDungeonEscape())
        return;
    for (const auto& door : _dungeonMap->DoorObjectList)
        if (door)
            door->SetUpDispNextTime(CreateDoorStatusIcon());
    for (const auto& block : _dungeonMap->BlockObjectList)
        if (block)
            block->SetUpDispTime(CreateBlockStatusIcon());
}

namespace
{

template <class T>
T* CreateSign(const Ref<const Template>& source, SceneObject* root)
{
    return source && root ? Instantiate<T>(source, root) : nullptr;
}

} // namespace

DungeonDoorStatusIcon* FieldMiniMap::CreateDoorStatusIcon() const
{
    return CreateSign<DungeonDoorStatusIcon>(_prefabs.DoorStatusIcon, _prefabs.CharaStatusInfoRoot);
}

DungeonBlockStatusIcon* FieldMiniMap::CreateBlockStatusIcon() const
{
    return CreateSign<DungeonBlockStatusIcon>(_prefabs.BlockStatusIcon, _prefabs.CharaStatusInfoRoot);
}

DungeonEnemyStatusIconList* FieldMiniMap::CreateEnemyStatusIconList() const
{
    return CreateSign<DungeonEnemyStatusIconList>(_prefabs.EnemyStatusIconList, _prefabs.CharaStatusInfoRoot);
}

DungeonPlayerStatusIconList* FieldMiniMap::CreatePlayerStatusIconList() const
{
    return CreateSign<DungeonPlayerStatusIconList>(_prefabs.PlayerStatusIconList, _prefabs.CharaStatusInfoRoot);
}

DungeonStaminaGauge* FieldMiniMap::CreateStaminaGauge() const
{
    return CreateSign<DungeonStaminaGauge>(_prefabs.StaminaGauge, _prefabs.CharaStatusInfoRoot);
}

} // namespace App
