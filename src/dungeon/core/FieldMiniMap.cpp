/*
 * Keeps the small map in step with the run: which areas have been walked, how their floors are
 * painted and where the icons lie. MiniMapInfo is the shared state. SetupMiniMapInfo fills its
 * areas from the saved run and has to come first; UpdateMiniMap then goes over the field each
 * frame, writes into the areas and icons and hands the icons to the view. An area walked for the
 * first time is also written back to the playing quest. Switches, doors and the signs over heads
 * are set up here as well.
 */
#include "dungeon/core/FieldMiniMap.hpp"

#include "core/define/LayerDefine.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "dungeon/core/FieldEscape.hpp"
#include "dungeon/core/FieldLottery.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/foes/DungeonEnemyActor.hpp"
#include "dungeon/hud/DungeonEnemyStatusIconList.hpp"
#include "dungeon/hud/DungeonHpGaugeList.hpp"
#include "dungeon/hud/DungeonMenuList.hpp"
#include "dungeon/hud/DungeonPlayerStatusIconList.hpp"
#include "dungeon/hud/DungeonStaminaGauge.hpp"
#include "dungeon/hud/ThingSigns.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonAreaEvent.hpp"
#include "dungeon/things/DungeonBlockObject.hpp"
#include "dungeon/things/DungeonEscapeAreaObject.hpp"
#include "dungeon/things/DungeonLocatorObject.hpp"
#include "dungeon/things/DungeonStairsObject.hpp"
#include "dungeon/things/DungeonSwitchObject.hpp"
#include "dungeon/things/DungeonTreasureObject.hpp"
#include "engine/space/MeshRenderer.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "ui/containers/Containers.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

FieldMiniMap::FieldMiniMap()
{
    // The object can outlive a dungeon, so the areas and icons of the last one are thrown away as
    // soon as clearing starts.
    _onClearDungeonStart.Add({this, [this] { MiniMapInfo = {}; }});
}

void FieldMiniMap::SetupMiniMapInfo(DungeonMiniMapView::Setting setting, const DungeonExploringData& run)
{
    if (DungeonMiniMapView* view = GetMiniMapView())
    {
        // The setting is a copy, so the roots and the camera can be filled in without changing
        // what the caller holds.
        setting.MapModelRootTransList = {_dungeonMap->DungeonModelRoot, _dungeonMap->GimmickRoot};
        setting.RenderCamera = _prefabs.MiniMapCamera;
        view->Setup(setting);
        view->CallBack = {this, &FieldMiniMap::OnMiniMapOpen};
    }
    // This is done without a view too, because IsWalkedArea and the saving of areas depend on it.
    // The painting below reads it, so it has to be filled by then.
    MiniMapInfo.Area = CalcAreaStatusInfo(run, *_dungeonMap);
    UpdateMapAreaStatus(setting.Mode);
}

void FieldMiniMap::OnMiniMapOpen(bool isOpened) // it would lie over them
{
    Tell(_prefabs.HpGaugeList, &DungeonHpGaugeList::Show, !isOpened);
    Tell(_prefabs.TopMenuList, &DungeonTopMenuList::Show, !isOpened);
    UIUtil::SetDisplay(_eventPrefabs.Counters, !isOpened);
}

// ---- where the crew has been

DungeonMiniMapInfo::AreaStatusInfo FieldMiniMap::CalcAreaStatusInfo(
    const DungeonExploringData& run, const DungeonMap& map)
{
    // The saved bits mark the areas walked so far, so a run that is taken up again shows them at
    // once. Areas are numbered from 1, and the loop takes in the last one.
    DungeonMiniMapInfo::AreaStatusInfo area(run.WalkedAreaBits);
    for (int32_t areaNo = 1; areaNo <= area.GetMaxAreaNo(); ++areaNo)
        if (const auto* objects = map.GetAreaGameObjectList(areaNo))
        {
            auto& floors = area.Details[areaNo].MiniMapList;
            // Each object is searched for parts on the mini map's layer. These are what gets
            // painted later; the rest of the model keeps its looks.
            for (SceneObject* object : *objects)
                for (SceneObject* floor : FindTransUtil::FindAllByLayer(object, LayerDefine::DungeonMiniMapParts))
                    floors.emplace_back(floor);
        }
    return area;
}

void FieldMiniMap::UpdateMapAreaStatus(DungeonDefine::SystemMode mode)
{
    if (!GetMiniMapView() || !_miniMapFloorColorContainer)
        return;
    for (const auto& [areaNo, detail] : MiniMapInfo.Area.Details)
    {
        const bool isWalked = MiniMapInfo.Area.IsWalked(areaNo);
        for (const auto& floor : detail.MiniMapList)
            if (const auto renderer = floor ? floor->Get<MeshRenderer>() : nullptr)
            {
                // Colour and visibility are two things: a floor not yet walked is painted "CLOSE"
                // and can still be seen in a default run, but in a rescue it is not drawn at all.
                renderer->Paint.Tint = _miniMapFloorColorContainer->GetColor(isWalked ? "OPEN" : "CLOSE");
                renderer->SetEnabled(isWalked || mode != DungeonDefine::SystemMode::Rescue);
            }
    }
    // This waits until the loop is through, so that the view takes up floors that are all
    // repainted.
    GetMiniMapView()->UpdateMapImage();
}

bool FieldMiniMap::IsWalkedArea(Vector3 position) const
{
    // A world position becomes a place on the grid, and that becomes an area number. Without a map
    // nothing counts as walked.
    return _dungeonMap
        && MiniMapInfo.Area.IsWalked(_dungeonMap->GetPositionToAreaNo(_dungeonMap->GetMapGridPosition(position)));
}

bool FieldMiniMap::IsDisplayMiniMapIcon(const DungeonEnemyActor* enemy) const
{
    // A foe's own state is asked first, and the ground it stands on last: even one in plain sight
    // stays off the map while its area has not been walked.
    return enemy && !enemy->IsStealth() && !enemy->IsHide() && enemy->GetSceneObject()->IsActive()
        && IsWalkedArea(enemy->GetTransform()->Position());
}

void FieldMiniMap::UpdateWalkedArea(DungeonDefine::SystemMode mode)
{
    auto& area = MiniMapInfo.Area;
    const int32_t here =
        _dungeonMap->GetPositionToAreaNo(_dungeonMap->GetMapGridPosition(PlayerActor->GetTransform()->Position()));
    // Numbers below 1 are no area. In a known area the work ends here, so saving and repainting
    // happen once for each area and not once a frame.
    if (here < 1 || area.IsWalked(here))
        return;
    area.SetWalked(here);
    if (!area.IsWalked(here))
        return; // the map shows nothing of it
    Hub<PlayingQuest>()->SetDungeonExploringWalkedAreaBits(area.GetWalkedBits(), area.GetWalkedRate().Value);
    UpdateMapAreaStatus(mode);
}

// ---- what has an icon

void FieldMiniMap::UpdateMiniMap(DungeonDefine::SystemMode mode)
{
    if (!_dungeonMap || !PlayerActor)
        return;
    // Walking comes first: the icons below ask IsWalkedArea, and things in an area just entered
    // would otherwise appear a frame late.
    UpdateWalkedArea(mode);
    UpdateFigureIcons();
    UpdateThingIcons();
    UpdateAreaEventIcons();
    UpdateEscapeLineIcons();
    if (DungeonMiniMapView* view = GetMiniMapView())
        view->SetMapIconInfo(MiniMapInfo.Icon);
    UpdateNavigation();
}

void FieldMiniMap::UpdateFigureIcons()
{
    auto& icons = MiniMapInfo.Icon;
    // Foes are entered anew each frame, so one that has left the list or fled leaves no icon
    // behind. Hidden ones are entered too, with a flag that says they are not to be shown.
    icons.Enemys.clear();
    for (const auto& entity : ActorEntityList.Entitys())
        if (const DungeonEnemyActor* enemy = entity->GetEnemyActor(); enemy && !enemy->IsEscape())
            icons.SetEnemy(enemy->GetSymbolNo(), enemy->GetMapIcon(), enemy->GetTransform()->Position(),
                IsDisplayMiniMapIcon(enemy));
    // These points put a foe's icon on the map without a foe standing there, and whether their
    // area has been walked is not asked.
    for (const auto& locator : _dungeonMap->LocatorObjectList)
        if (locator && locator->Type == DungeonLocatorObject::LocatorType::EnemyIconPoint)
            icons.SetDummyEnemy(locator->SymbolNo, locator->GetTransform()->Position());

    icons.SetPlayerOwn(*PlayerActor->GetTransform());
    // The mark goes where the player's navigation leads. In an escape dungeon, a player on
    // automatic towards the goal gets the goal's position instead. With neither, the empty value
    // is passed on.
    std::optional<Vector3> destination = PlayerActor->GetCurNavMoveDestPos();
    const auto* hand = _dungeonMap->IsDungeonEscape() ? Dungeon<FieldWays>()->GetPlayerController() : nullptr;
    if (const auto* goal = hand && hand->IsAutoToGoal() ? hand->GetGoalData() : nullptr)
        destination = goal->Position;
    icons.SetPlayerDest(destination);
}

void FieldMiniMap::UpdateThingIcons()
{
    // One loop serves every list: the setter comes in as a pointer to member and gets the thing
    // and whether its centre lies in a walked area. Empty entries are skipped.
    const auto each = [this](const auto& things, auto set)
    {
        for (const auto& thing : things)
            if (thing)
                (MiniMapInfo.Icon.*set)(*thing, IsWalkedArea(thing->GetCenter()));
    };
    using MapIconInfo = DungeonMiniMapInfo::MapIconInfo;
    each(_dungeonMap->FixTreasureObjectList, &MapIconInfo::SetTreasure);
    each(_dungeonMap->RandomTreasureObjectList, &MapIconInfo::SetTreasure);
    each(_dungeonMap->CursedTreasureObjectList, &MapIconInfo::SetTreasure);
    each(_dungeonMap->BlockObjectList, &MapIconInfo::SetRockfall);
    each(_dungeonMap->DoorObjectList, &MapIconInfo::SetDoor);
    each(_dungeonMap->SwitchObjectList, &MapIconInfo::SetGimmickSwitch);
}

void FieldMiniMap::UpdateAreaEventIcons()
{
    const auto& models = Master().Get<MstDungeonEventModelRecord>();
    int32_t place = 0;
    for (const auto& area : _dungeonMap->AreaEventList)
    {
        if (!area)
            continue;
        // The number is taken before the icon is looked at, so an event uses one up even if it has
        // nothing to show. For an event, an empty entry, an event without a symbol and one more
        // event, the last gets number 3.
        ++place;
        const auto model = area->EventSymbolNode() ? models.Get(area->EventModelId) : nullptr;
        if (model && model->MiniMapIconType != MstDungeonMiniMapIconTypeEnum::None)
            MiniMapInfo.Icon.SetAreaEvent(place, *area, model->MiniMapIconType,
                IsWalkedArea(area->EventSymbolNode()->GetTransform()->Position()));
    }
}

// One band has been flooded, the other one will be next. Both are as wide as the way that the line has come or will go.
void FieldMiniMap::UpdateEscapeLineIcons()
{
    constexpr float overlap = 30;
    const auto escape = Dungeon<FieldEscape>();
    const EscapeSettingData* data = _dungeonMap->EscapeData();
    const DungeonMiniMapView* view = GetMiniMapView();
    // Without escape data, a view or the area object there is no line to draw, and the icons stay
    // as they are.
    if (!data || !view || !escape->EscapeArea())
        return;
    const Vector2 size = _dungeonMap->GetMapSize();
    const float goal = float(escape->NextGoalLine());
    // Widths are measured on the canvas while the icons take world positions, so places are turned
    // from one into the other and back.
    const Vector3 line = view->CalcWorldToCanvas(escape->EscapeArea()->GetTransform()->Position());
    const Vector3 origin = view->CalcWorldToCanvas({});
    // Along the way, the middle of the flooded band is put at the line itself; across it, at half
    // of the origin's coordinate. For a vertical escape the way runs along Y, otherwise along X.
    const Vector3 middle = data->IsVertical ? Vector3(origin.X / 2, line.Y, 0) : Vector3(line.X, origin.Y / 2, 0);
    const Vector3 next =
        _dungeonMap->GetCanvasToWorldPos(data->IsVertical ? Vector2{size.X / 2, goal} : Vector2{goal, size.Y / 2});
    const auto along = [data](Vector3 place) { return data->IsVertical ? place.Y : place.X; };
    // A vertical example on the canvas: with the origin at 0, the line at 200 and the next goal at
    // 350, the flooded band is 200 wide and the next one |350 + 30 - 200| = 180.
    MiniMapInfo.Icon.SetEscapeLine(view->CalcCanvasToWorldPos(middle), std::abs(along(origin) - along(line)));
    MiniMapInfo.Icon.SetEscapeNextLine(next, std::abs(along(view->CalcWorldToCanvas(next)) + overlap - along(line)));
}

void FieldMiniMap::UpdateNavigation()
{
    const auto isWayOut = [](const auto& stairs) { return stairs && stairs->DestNo <= 1; };
    const auto& all = _dungeonMap->StairsList;
    // The search runs from the back, so of several ways out the last in the list wins: with DestNo
    // 1, 2, 0, 3 it is the one with 0. If there is none, the navigation is not touched.
    const auto last = std::find_if(all.rbegin(), all.rend(), isWayOut);
    if (GetMiniMapView() && last != all.rend())
        GetMiniMapView()->SetNavigation(*PlayerActor->GetTransform(), (*last)->GetIconPos());
}

// ---- switches and doors

void FieldMiniMap::UpdateGimmick()
{
    const int64_t bits = Dungeon<FieldLottery>()->GimmickInfo.GimmickSwitchBit;
    // A switch is told about its own flag, while a door below gets the whole set. With bits at 6,
    // switches with the flags 1, 2 and 4 stand off, on and on.
    for (const auto& object : _dungeonMap->SwitchObjectList)
        if (object)
            object->SetSwitch((bits & object->SwitchFlag) != 0, false);
    for (const auto& door : _dungeonMap->DoorObjectList)
        if (door)
            door->AddFlag(bits, false);
    // Signs with times belong to escape dungeons. Each call makes new ones for the doors and
    // blocks, so this is work for the setup and not for a frame.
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
    // The result is null when the scene lacks the template or the root, so a sign can be missing.
    // Otherwise each call makes a new one below the root.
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

// Nothing here remembers the list or hands it out twice; a second call makes a second one.
DungeonEnemyStatusIconList* FieldMiniMap::CreateEnemyStatusIconList() const
{
    return CreateSign<DungeonEnemyStatusIconList>(_prefabs.EnemyStatusIconList, _prefabs.CharaStatusInfoRoot);
}

DungeonPlayerStatusIconList* FieldMiniMap::CreatePlayerStatusIconList() const
{
    return CreateSign<DungeonPlayerStatusIconList>(_prefabs.PlayerStatusIconList, _prefabs.CharaStatusInfoRoot);
}

// The makers share one root, CharaStatusInfoRoot. A scene without it gets neither signs nor this
// gauge, whatever templates it has.
DungeonStaminaGauge* FieldMiniMap::CreateStaminaGauge() const
{
    return CreateSign<DungeonStaminaGauge>(_prefabs.StaminaGauge, _prefabs.CharaStatusInfoRoot);
}

} // namespace App
