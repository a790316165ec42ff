/*
 * Builds the scrollable picture of one map from icons, roads and two background pictures, and
 * tells which places can be reached or seen. CreateMapObject removes the former map, creates the
 * new objects, loads the pictures and at last fits the height of the content. Icons and roads are
 * kept in the entries of _mapData, so searching, culling and clearing walk its lists. Places lie
 * at negative Y below the top, while the scroll offset grows from 0 downwards; hence the changed
 * signs and absolute values.
 */
#include "map/DungeonSelectMapBackData.hpp"

#include "assets/AssetManager.hpp"
#include "core/util/CommonUtil.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Tween.hpp"
#include "records/master/common.hpp"
#include "records/master/map.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

HOVRA_COMPONENT(DungeonSelectMapBackData)

using enum StoryMap::PlaceState;

void DungeonSelectMapBackData::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_content, _touchCover, _scrollRect, _dungeonSelectMapDepth, _dungeonSelectMapCursor,
        _modeChangeButton, _openCutIn, _hardcorePlaceOpenCutIn, _iconPref, _roadPref, _roadRedPref, _iconNode,
        _nextNode, _roadNode, _backNode, _frontNode));
}

// The height laid out in the scene, read before a map changes it; FitContent never goes below it.
void DungeonSelectMapBackData::WhenCreated() { _minContentHeight = GetContentHeight(); }

void DungeonSelectMapBackData::WhenDestroyed()
{
    for (const auto& state : {_backgroundLoadState, _frontLoadState})
        if (state)
            state->Unload();
}

// ---- putting it together

Routine DungeonSelectMapBackData::CreateMapObject(int64_t mapId, MstQuestDifficultyEnum difficulty)
{
    _mapId = mapId;
    _currentDifficulty = difficulty;
    // Both tap callbacks are handed on while a map is built, so the owner has to set them before
    // it calls CreateMapObject.
    _modeChangeButton->OnTap = OnTapModeChange;
    _modeChangeButton->Initialize(mapId, difficulty);
    // Stands before the checks, so an invalid map or difficulty leaves an empty view and not the
    // former map.
    Clear();
    if (mapId <= 0 || difficulty == MstQuestDifficultyEnum::Invalid)
        co_return;
    _mapData.emplace().CreateMap(mapId, difficulty);
    // Without places or without routes nothing is drawn, though _mapData stays set.
    if (_mapData->RouteDataList.empty() || _mapData->PlaceDataList.empty())
        co_return;

    for (const auto& place : _mapData->PlaceDataList)
        CreatePlace(*place);
    for (const auto& route : _mapData->RouteDataList)
        CreateRoad(*route);
    co_yield CreateMapBackground();
    FitContent();
}

void DungeonSelectMapBackData::Clear()
{
    if (_mapData)
    {
        // The handles live in these entries, so the objects have to go before _mapData is reset.
        for (const auto& place : _mapData->PlaceDataList)
            CommonUtil::SafeDestroySceneObject(place->PlaceIcon);
        for (const auto& route : _mapData->RouteDataList)
            CommonUtil::SafeDestroySceneObject(route->RouteRoad);
        _mapData.reset();
    }
    // The pictures go before the loads they were made from are released.
    CommonUtil::SafeDestroy(_backgroundObj);
    CommonUtil::SafeDestroy(_frontObj);
    // Each member is emptied before its load is released, so neither a second Clear nor
    // WhenDestroyed unloads it again.
    for (auto* state : {&_backgroundLoadState, &_frontLoadState})
        if (const auto load = std::exchange(*state, nullptr))
            load->Unload();
    // What is left of a swipe must not move the next map. Share 0 is the lower end.
    _scrollRect->Velocity = {};
    SetScrollShare(0);
}

void DungeonSelectMapBackData::CreatePlace(MapPlaceData& place)
{
    // Such places stay in the list without an icon, which is why the other methods test PlaceIcon
    // before they use it.
    if (!place.PlaceRecord || !place.QuestRecord || place.MapPlaceState == Invisible)
        return;
    using enum DungeonSelectMapPlaceIcon::IconType;
    place.PlaceIcon = Instantiate<DungeonSelectMapPlaceIcon>(_iconPref, _iconNode);
    place.PlaceIcon->GetSceneObject()->Name = "Place" + std::to_string(place.GetId());
    place.PlaceIcon->GetRect()->AnchoredPosition = place.Position;
    place.PlaceIcon->OnTapIcon = OnTapIcon;
    place.PlaceIcon->Initialize({.Type = IsFloorPlace(place.PlaceRecord) ? Floor : Route,
        .PlaceRecord = place.PlaceRecord,
        .QuestRecord = place.QuestRecord,
        .PlaceIconState = place.MapPlaceState,
        .NextRoot = _nextNode,
        .DispNext = place.DispNext,
        .BranchRouteConditionPlace = place.BranchRouteConditionMapPlace});
}

void DungeonSelectMapBackData::CreateRoad(MapRouteData& route)
{
    if (!route.StartPlace || !route.IsEndLinked())
        return;
    if (route.StartPlace->MapPlaceState == Invisible && route.EndPlace->MapPlaceState == Invisible)
        return; // by night the guests' road would lead from nowhere to nowhere
    route.RouteRoad = Instantiate<DungeonSelectMapRoad>(route.IsHardcore ? _roadRedPref : _roadPref, _roadNode);
    route.RouteRoad->Initialize(route.GetStartPos(), route.GetEndPos(), route.CompleteRate);
}

Routine DungeonSelectMapBackData::CreateMapBackground()
{
    const auto map = GetMapRecordByMapId(Master().Get<MstMapRecord>(), _mapId, _currentDifficulty);
    if (!map)
        co_return;
    co_yield LoadPicture(map->MapBackPath, _backNode, false);
    co_yield LoadPicture(map->MapFrontPath, _frontNode, true);
}

Routine DungeonSelectMapBackData::LoadPicture(std::string path, Handle<SceneObject> node, bool isFront)
{
    if (path.empty())
        co_return;
    const auto load = AssetManager::Instance()->Load<Template>("2D/Map/BackGround/Prefab/" + path);
    (isFront ? _frontLoadState : _backgroundLoadState) = load;
    co_yield load;
    // If the load gives no result, the map simply has no such picture.
    if (const auto picture = load->Result())
        (isFront ? _frontObj : _backgroundObj) = Instantiate(picture, node);
}

// The map reaches below its lowest place; of its depth nothing is told below the goal.
void DungeonSelectMapBackData::FitContent()
{
    // With the lowest shown place at -1000 the content becomes 1200 high, unless the scene's own
    // height is greater. A goal at -800 then gives the share 1 - 0.8 = 0.2, and a goal that is
    // itself the lowest place gives 0. Without a goal, or with nothing below 0, the share is 1.
    constexpr float Below = 200;
    float lowest = 0;
    for (const auto& place : _mapData->PlaceDataList)
        if (place->IsDisp())
            lowest = std::min(lowest, place->Position.Y);
    _content->GetRect()->SetHeight(lowest < 0 ? std::max(_minContentHeight, -lowest + Below) : _minContentHeight);

    const auto goal = std::ranges::find_if(_mapData->PlaceDataList,
        [](const auto& place) { return place->PlaceRecord->PlaceType == MstMapPlaceTypeEnum::Goal; });
    const float goalY = goal == _mapData->PlaceDataList.end() ? 0 : (*goal)->Position.Y;
    const float share = goalY == 0 || lowest == 0 ? 1 : 1 - std::abs(goalY / lowest);
    _dungeonSelectMapDepth->Initialize(_mapId, _scrollRect, share);
}

// ---- finding places

Handle<DungeonSelectMapPlaceIcon> DungeonSelectMapBackData::GetIcon(int64_t placeId) const
{
    if (_mapData)
        for (const auto& place : _mapData->PlaceDataList)
            if (place->PlaceIcon && place->GetId() == placeId)
                return place->PlaceIcon;
    return {};
}

std::vector<Handle<DungeonSelectMapPlaceIcon>> DungeonSelectMapBackData::GetIcons() const
{
    std::vector<Handle<DungeonSelectMapPlaceIcon>> icons;
    if (_mapData)
        for (const auto& place : _mapData->PlaceDataList)
            if (place->PlaceIcon)
                icons.push_back(place->PlaceIcon);
    return icons;
}

// A floor is returned only if it is playable. A place along a route stands for one of the route's
// ends: the far one if it is playable, otherwise the start. The result is empty if the place has
// no icon or belongs to no route.
Handle<DungeonSelectMapPlaceIcon> DungeonSelectMapBackData::GetInitPlaceIcon(int64_t initPlace) const
{
    const auto icon = GetIcon(initPlace);
    if (!icon)
        return {};
    if (icon->GetSetting().Type == DungeonSelectMapPlaceIcon::IconType::Floor)
        return icon->IsPlayable() ? icon : Handle<DungeonSelectMapPlaceIcon>();
    for (const auto& route : _mapData->RouteDataList)
        if (route->HasMiddlePlace(initPlace))
        {
            const auto end = route->EndPlace ? route->EndPlace->PlaceIcon : Handle<DungeonSelectMapPlaceIcon>();
            return end && end->IsPlayable() ? end : route->StartPlace->PlaceIcon;
        }
    return {};
}

Handle<DungeonSelectMapPlaceIcon> DungeonSelectMapBackData::StepFrom(int64_t placeId, int way) const
{
    // Steps through the playable floors in the order of the map's list, without those that have
    // DefaultTapableFlag set. If the current place is not among them, there is no neighbour.
    auto icons = GetIcons();
    std::erase_if(icons,
        [](const auto& icon)
        {
            const MstMapPlaceRecord* place = icon->GetSetting().PlaceRecord;
            return place->DefaultTapableFlag != 0 || !icon->IsPlayable() || !IsFloorPlace(place);
        });
    const auto current = std::ranges::find_if(icons, [&](const auto& icon) { return icon->GetPlaceId() == placeId; });
    if (current == icons.end())
        return {};
    const auto count = int(icons.size());
    // Adding count keeps the index from going negative for a step back: with 5 icons, from index 0
    // with way -1, (0 - 1 + 5) % 5 gives 4, the last one. This holds while way goes back by no
    // more than count.
    return icons[size_t((int(current - icons.begin()) + way + count) % count)];
}

// ---- what is on screen

float DungeonSelectMapBackData::GetViewHeight() const { return _scrollRect->GetRect()->GetRect().Height; }
float DungeonSelectMapBackData::GetContentHeight() const { return _content->GetRect()->GetRect().Height; }

DungeonSelectMapBackData::Band DungeonSelectMapBackData::GetRenderingHeight() const
{
    const float top = _scrollRect->Offset().Y;
    return {top, top + GetViewHeight()};
}

bool DungeonSelectMapBackData::IsPlaceWithinRendering(float height, float margin) const
{
    // The margin widens the band only at its lower end. With an offset of 300 and a view of 800
    // the band is 300 to 1100; a place at -1150 with margin 100 still counts, one at -250 doesn't.
    const Band band = GetRenderingHeight();
    return band.Top <= std::abs(height) && std::abs(height) <= band.Bottom + margin;
}

bool DungeonSelectMapBackData::IsRoadWithinRendering(float start, float end) const
{
    constexpr float Margin = 50;
    const Band band = GetRenderingHeight();
    // Tests whether two spans overlap, not whether an end is in view. In a band from 300 to 1100 a
    // road from -100 to -1300 spans 50 to 1350 and stays, though both its ends are outside.
    const float low = std::min(std::abs(start), std::abs(end)) - Margin;
    const float high = std::max(std::abs(start), std::abs(end)) + Margin;
    return low <= band.Bottom && high >= band.Top;
}

void DungeonSelectMapBackData::Culling()
{
    if (!_mapData)
        return;
    // Icons whose state is beyond Close are left as they are.
    for (const auto& place : _mapData->PlaceDataList)
        if (const auto icon = place->PlaceIcon; icon && icon->GetPlaceState() <= Close)
            SetSceneObjectActive(icon, IsPlaceWithinRendering(icon->GetMapPosition().Y, icon->GetIconHeightMargin()));
    for (const auto& route : _mapData->RouteDataList)
        if (route->RouteRoad)
            SetSceneObjectActive(route->RouteRoad, IsRoadWithinRendering(route->GetStartPos().Y, route->GetEndPos().Y));
}

void DungeonSelectMapBackData::SetCursor(int64_t placeId, bool focusImmediately)
{
    const auto icon = GetIcon(placeId);
    if (!icon)
        return;
    const Vector2 position = icon->GetMapPosition();
    _dungeonSelectMapCursor->SetCursorPos(position.X, position.Y);
    // Runs on its own; SetCursor returns without waiting for the scrolling to end.
    Run(FocusPlace(position.Y, focusImmediately));
}

Routine DungeonSelectMapBackData::FocusPlace(float targetPosY, bool immediately)
{
    constexpr float Duration = 0.5f;
    const float most = std::max(0.0f, GetContentHeight() - GetViewHeight());
    // Brings the place to the middle of the view as far as the content allows. With a view of 800
    // and a place at -1000 the offset would be 600; content 1200 high can scroll by only 400, so
    // 400 it is. If the content is lower than the view, the result is 0.
    const float target = std::clamp(-(GetViewHeight() * 0.5f + targetPosY), 0.0f, most);
    const auto scroll = [this](float y) { _scrollRect->SetOffset({_scrollRect->Offset().X, y}); };
    if (immediately)
    {
        scroll(target);
        co_return;
    }
    const auto move = Tween::Go(_scrollRect->Offset().Y, target, Duration, {this, scroll});
    while (move)
        co_yield Frame{};
}

void DungeonSelectMapBackData::SetScrollShare(float share)
{
    // Share 1 is the top and 0 the lower end: with 400 hidden, a share of 0.25 gives the offset
    // 300.
    const float hidden = std::max(0.0f, GetContentHeight() - GetViewHeight());
    _scrollRect->SetOffset({_scrollRect->Offset().X, (1 - share) * hidden});
}

void DungeonSelectMapBackData::StopScrolling()
{
    _scrollRect->Velocity = {};
    SetScrollEnable(false);
}

Routine DungeonSelectMapBackData::ScrollDown(float seconds)
{
    // Moves from the present share to 0, the lower end.
    Tween::Go(_scrollRect->NormalizedPosition().Y, 0.0f, seconds, {this, &DungeonSelectMapBackData::SetScrollShare},
        {.Way = Ease::InOutSine});
    // The wait goes by time and not by the tween, with one frame added to the given seconds.
    co_yield Frame{};
    co_yield Seconds{seconds};
}

} // namespace App
