#pragma once
#include "dungeon/core/FieldBase.hpp"
#include "dungeon/DungeonDefine.hpp"
#include "dungeon/minimap/DungeonMiniMapView.hpp"
#include "records/user/dungeon_run.hpp"

namespace App
{

class ColorContainer;
class DungeonBlockStatusIcon;
class DungeonDoorStatusIcon;
class DungeonEnemyStatusIconList;
class DungeonPlayerStatusIconList;
class DungeonStaminaGauge;

// Where the crew has been, and what the small map shows.
class FieldMiniMap : public virtual FieldBase
{
public:
    DungeonMiniMapInfo MiniMapInfo;

    DungeonMiniMapView* GetMiniMapView() const { return _prefabs.MiniMapView; }

    // Once a run. The setting needs no camera and no floors.
    void SetupMiniMapInfo(DungeonMiniMapView::Setting setting, const DungeonExploringData& run);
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

    Handle<ColorContainer> _miniMapFloorColorContainer; // "OPEN" where the crew has been, else "CLOSE"

private:
    static DungeonMiniMapInfo::AreaStatusInfo CalcAreaStatusInfo(
        const DungeonExploringData& run, const DungeonMap& map);
    void UpdateWalkedArea(DungeonDefine::SystemMode mode);
    void UpdateFigureIcons();
    void UpdateThingIcons();
    void UpdateAreaEventIcons();
    void UpdateEscapeLineIcons();
    void UpdateNavigation();
};

} // namespace App
