/*
 * Holds the handles to the widgets and templates of the dungeon scene, kept in two structs: one
 * for dungeons in general, one for escapes and rescues. Each struct has a Bind() that takes the
 * scene's fields. Code then reaches a widget through its handle, mostly by way of Tell(), which
 * turns a call to a missing one into nothing.
 */
#pragma once
#include "engine/Template.hpp"
#include "records/user/escape_names.hpp"

#include <functional>

namespace Engine
{
class Camera;
class SceneFields;
} // namespace Engine

namespace App
{

// Declarations are enough to hold a handle. A source file that names a member function for Tell(),
// such as &DungeonMiniMapView::SetMapRotationY, must include that widget's own header.
class AppButton;
class CameraLateSetting;
class CaptureScreenButton;
class ColorContainer;
class DungeonActionList;
class DungeonAutoMessageList;
class DungeonCamera;
class DungeonContinueInfo;
class DungeonCutinWarning;
class DungeonEncountEffect;
class DungeonEncountEffect2D;
class DungeonEscapeClock;
class DungeonEscapeInfo;
class DungeonEscapeTime;
class DungeonHpGaugeList;
class DungeonInventoryInfo;
class DungeonMessageAlert;
class DungeonMiniMapView;
class DungeonRescueeInfoButton;
class DungeonRescueeList;
class DungeonRescueSuccess;
class DungeonSubMenuList;
class DungeonTopMenuBack;
class DungeonTopMenuList;
class RescueDungeonItem;
class RescueProof;
class ScreenJoystickInput;

// What the dungeon's scene brings along. Any of it may be missing, and whoever asks for it then does without.
struct PrefabContainer
{
    // The App:: is needed wherever a member bears its type's name: without it, the name would
    // change its meaning within the struct, which the language forbids.
    Handle<App::ScreenJoystickInput> ScreenJoystickInput;
    Handle<App::CameraLateSetting> CameraLateSetting;
    Handle<Camera> MiniMapCamera;
    Handle<App::DungeonCamera> DungeonCamera;
    Handle<DungeonMiniMapView> MiniMapView;
    Handle<DungeonActionList> ActionList;
    // Ref<const Template> members are patterns to make instances from, unlike the Handle members,
    // which point to objects that exist already.
    Ref<const Template> StaminaGauge, EnemyStatusIconList, PlayerStatusIconList;
    Ref<const Template> TreasureStatusIcon, DoorStatusIcon, BlockStatusIcon;
    Handle<AppButton> PauseButton;
    Handle<DungeonTopMenuList> TopMenuList;
    Handle<DungeonSubMenuList> SubMenuList;
    Handle<DungeonTopMenuBack> TopMenuBack;
    Handle<CaptureScreenButton> CaptureButton; // of the sub menu
    Handle<DungeonAutoMessageList> AutoMessage;
    Handle<DungeonMessageAlert> MessageAlert;
    Handle<DungeonEncountEffect> EncountEffect;
    Handle<DungeonEncountEffect2D> EncountEffect2D;
    Handle<DungeonInventoryInfo> InventoryInfo;
    Ref<const Template> PlayerActor, PartyUnitActor, EnemyActor;
    Ref<const Template> PartyEditScreen;
    Handle<DungeonHpGaugeList> HpGaugeList;
    Handle<DungeonCutinWarning> CutinWarning;
    Handle<DungeonContinueInfo> ContinueInfo;
    Handle<SceneObject> BlackCover; // the whole screen
    Ref<const Template> FindFoodCutin, ClearLabel;
    Handle<SceneObject> CharaStatusInfoRoot;

    void Bind(SceneFields& fields);
};

// A widget that is missing is told nothing.
template <class Widget, class Operation, class... Args>
void Tell(const Handle<Widget>& widget, Operation operation, Args&&... args)
{
    // The handle is read once into a plain pointer, which is tested and then used. Arguments are
    // worked out by the caller even if the widget is missing, and a return value is dropped, so
    // this suits commands, not questions.
    if (Widget* there = widget)
        std::invoke(operation, there, std::forward<Args>(args)...);
}

// What only an escape or a rescue has.
struct EventPrefabContainer
{
    Handle<SceneObject> Counters; // they would lie over the large map's head
    Handle<DungeonEscapeClock> EscapeClock;
    Handle<DungeonEscapeTime> EscapeTime;
    Handle<DungeonEscapeInfo> EscapeInfo;
    Ref<const Template> EscapePauseWindowPrefab;
    Handle<ColorContainer> EscapeMessageColorContainer;
    Handle<DungeonRescueeList> RescueeList;
    Handle<DungeonRescueeInfoButton> RescueeButton;
    Ref<const Template> RescueeActor;
    Handle<DungeonRescueSuccess> RescueSuccess;
    Handle<RescueDungeonItem> RescueDungeonItemButton;
    Handle<RescueProof> RescueProofButton;
    Ref<const Template> RescueStartEff, RescueSuccessEff;

    void Bind(SceneFields& fields);
};

} // namespace App
