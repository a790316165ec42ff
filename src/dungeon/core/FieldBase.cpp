/*
 * Ties the dungeon core to what its scene provides: the map, the one core instance and the
 * optional widgets. Both Bind methods hand their container's fields to a SceneFields, which can
 * then fill them from the scene. The other parts of the core share these containers and the map
 * handle, so a field left empty here shows up there as a handle that tests false.
 */
#include "dungeon/core/FieldBase.hpp"

#include "art/actor/ScreenJoystickInput.hpp"
#include "battle/hud/escape/DungeonEscapeClock.hpp"
#include "battle/hud/escape/DungeonEscapeInfo.hpp"
#include "battle/hud/escape/DungeonEscapeTime.hpp"
#include "dungeon/camera/DungeonCamera.hpp"
#include "dungeon/core/DungeonCore.hpp"
#include "dungeon/hud/DungeonActionList.hpp"
#include "dungeon/hud/DungeonAutoMessageList.hpp"
#include "dungeon/hud/DungeonContinueInfo.hpp"
#include "dungeon/hud/DungeonCutinWarning.hpp"
#include "dungeon/hud/DungeonEncountEffect.hpp"
#include "dungeon/hud/DungeonHpGaugeList.hpp"
#include "dungeon/hud/DungeonInventoryInfo.hpp"
#include "dungeon/hud/DungeonMenuList.hpp"
#include "dungeon/hud/DungeonMessageAlert.hpp"
#include "dungeon/hud/DungeonRescueeInfoButton.hpp"
#include "dungeon/hud/DungeonRescueeList.hpp"
#include "dungeon/hud/DungeonRescueSuccess.hpp"
#include "dungeon/hud/DungeonTopMenuBack.hpp"
#include "dungeon/hud/RescueDungeonItem.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/minimap/DungeonMiniMapView.hpp"
#include "kit/rescue/RescueProof.hpp"
#include "ui/camera/CameraLateSetting.hpp"
#include "ui/CaptureScreenButton.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// The map is held by a Handle, so this replaces the reference and nothing else; the parts that
// read _dungeonMap test it where a run may not have a map yet.
void FieldBase::SetDungeonMap(DungeonMap* map) { _dungeonMap = map; }
// Turning a DungeonCore into its FieldBase needs the full class, which the header merely declares.
FieldBase* FieldBase::Current() { return DungeonCore::Instance(); }

void PrefabContainer::Bind(SceneFields& fields)
{
    // Bound as optional, because a scene may lack some of these.
    fields.BindOptional(NAMED(ScreenJoystickInput, CameraLateSetting, MiniMapCamera, DungeonCamera, ActionList));
    fields.BindOptional(NAMED(AutoMessage, CutinWarning, MessageAlert, InventoryInfo, MiniMapView));
    fields.BindOptional(NAMED(
        PauseButton, TopMenuList, SubMenuList, TopMenuBack, CaptureButton, HpGaugeList, ContinueInfo, PartyEditScreen));
    fields.BindOptional(NAMED(StaminaGauge, EnemyStatusIconList, PlayerStatusIconList, TreasureStatusIcon,
        DoorStatusIcon, BlockStatusIcon, PlayerActor, PartyUnitActor, EnemyActor, BlackCover, FindFoodCutin, ClearLabel,
        CharaStatusInfoRoot, EncountEffect, EncountEffect2D));
}

void EventPrefabContainer::Bind(SceneFields& fields)
{
    // The escape's widgets come first, the rescue's second. A map of another kind has neither,
    // which is why they are reached through Tell or after a test.
    fields.BindOptional(
        NAMED(Counters, EscapeClock, EscapeTime, EscapeInfo, EscapePauseWindowPrefab, EscapeMessageColorContainer));
    fields.BindOptional(NAMED(RescueeList, RescueeButton, RescueeActor, RescueSuccess, RescueDungeonItemButton,
        RescueProofButton, RescueStartEff, RescueSuccessEff));
}

} // namespace App
