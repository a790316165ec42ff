#pragma once
#include "dungeon/core/FieldBase.hpp"
#include "dungeon/DungeonDefine.hpp"
#include "records/user/dungeon_run.hpp"

namespace App
{

class DungeonBlockStatusIcon;
class DungeonDoorStatusIcon;
class DungeonEnemyStatusIconList;
class DungeonPlayerStatusIconList;
class DungeonStaminaGauge;

// Where the crew has been, and what the small map shows.
class FieldMiniMap : public virtual FieldBase
{
public:
    DungeonMiniMapView* GetMiniMapView() const { return _prefabs.MiniMapView; }

    void SetupMiniMapInfo(const DungeonExploringData& run); // once a run
    void UpdateMiniMap(DungeonDefine::SystemMode mode); // once a frame
    void UpdateMapAreaStatus(DungeonDefine::SystemMode mode); // its floors have other colours
    void OnMiniMapOpen(bool isOpened);
    bool IsWalkedArea(Vector3 position) const;
    bool IsDisplayMiniMapIcon(const DungeonEnemyActor* enemy) const;
    void UpdateGimmick(); // switches and doors stand as the run has left them

    // ---- signs over heads, out of the scene's templates

    DungeonDoorStatusIcon* CreateDoorStatusIcon() const;
    DungeonBlockStatusIcon* CreateBlockStatusIcon() const;
    DungeonEnemyStatusIconList* CreateEnemyStatusIconList() const;
    DungeonPlayerStatusIconList* CreatePlayerStatusIconList() const;
    DungeonStaminaGauge* CreateStaminaGauge() const;

protected:
    FieldMiniMap();
};

} // namespace App
