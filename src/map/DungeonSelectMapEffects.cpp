// What the map plays when something on it opens.
#include "dialogs/NowLoading.hpp"
#include "map/DungeonSelectMapBackData.hpp"
#include "records/master/map.hpp"

#include <algorithm>

namespace App
{

using enum StoryMap::PlaceState;
using RouteState = StoryMap::MapRouteData::MapRouteState;

namespace
{

constexpr float Pause = 0.5f; // seconds after an effect

Routine PlayCutIn(Handle<DungeonSelectMapOpenCutIn> cutIn)
{
    SetSceneObjectActive(cutIn, true);
    co_yield cutIn->Play(DungeonSelectMapOpenCutIn::Mode::Normal);
    SetSceneObjectActive(cutIn, false);
}

} // namespace

Routine DungeonSelectMapBackData::OpenMapEffect()
{
    constexpr float Duration = 8;
    if (!_mapData)
        co_return;
    // The map data is tested before the cover goes up, so an early exit can't leave touches
    // blocked.
    SetTouchCover(true);
    SetScrollShare(1);
    _dungeonSelectMapDepth->Play();
    co_yield ScrollDown(Duration);
    _dungeonSelectMapDepth->Stop();
    SetTouchCover(false);
}

Routine DungeonSelectMapBackData::OpenNewHardMap()
{
    StopScrolling();
    SetTouchCover(true);
    // The view jumps here before the loading screen is waited away, so the player doesn't see the
    // move.
    co_yield FocusPlace(_modeChangeButton->GetRect()->AnchoredPosition.Y, true);
    _modeChangeButton->SetIcon(false);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    co_yield PlayCutIn(_openCutIn);
    _modeChangeButton->SetIcon(true);
    co_yield _modeChangeButton->PlayOpenEffect();
    co_yield Seconds{Pause};
    SetTouchCover(false);
}

Routine DungeonSelectMapBackData::OpenKeySinPlaceEffect(std::vector<int64_t> newOpenKeySinPlaceIdList)
{
    StopScrolling();
    SetTouchCover(true);
    // Two passes: the icons found are all set back to locked before the first one plays, so a
    // later place doesn't give itself away while an earlier one opens. Ids without an icon are
    // skipped.
    std::vector<Handle<DungeonSelectMapPlaceIcon>> icons;
    for (const int64_t placeId : newOpenKeySinPlaceIdList)
        if (const auto icon = GetIcon(placeId))
        {
            icons.push_back(icon);
            icon->SetNewMark(false);
            icon->SetLockIcon(true);
            icon->SetKeyCharaIconDisp(false);
        }
    for (const auto& icon : icons)
    {
        // Asked anew for each icon: under the loading screen the view jumps, without it the view
        // travels in sight. With three places and the loading screen up at first, that gives true,
        // false, false.
        const bool isCovered = NowLoading::Instance()->IsShow();
        co_yield FocusPlace(icon->GetMapPosition().Y, isCovered);
        if (isCovered)
            co_yield NowLoading::Instance()->HideAndWaitFinish();
        co_yield PlayCutIn(_openCutIn);
        if (icon->GetIconData()->IsKeyCharaDungeon)
            co_yield icon->PlayKeyCharaOpenAnim();
        else if (icon->GetIconData()->IsSinDungeon)
            co_yield icon->PlaySinPlaceOpenAnim();
        icon->SetPlaceState(Playable);
    }
    co_yield Seconds{Pause};
    SetTouchCover(false);
}

Routine DungeonSelectMapBackData::HardcorePlaceEffect()
{
    // Looks for the hardcore place with the largest Y: of -300, -120 and -500 it takes -120. On a
    // tie the earlier one in the list stays.
    const MapPlaceData* highest = nullptr;
    if (_mapData)
        for (const auto& place : _mapData->PlaceDataList)
            if (place->PlaceRecord->HardcoreFlag == 1 && (!highest || place->Position.Y > highest->Position.Y))
                highest = place;
    if (!highest)
        co_return;
    SetTouchCover(true);
    co_yield FocusPlace(highest->Position.Y, true);
    NowLoading::Instance()->Hide();
    SetSceneObjectActive(_hardcorePlaceOpenCutIn, true);
    _hardcorePlaceOpenCutIn->PlaySimple(DungeonSelectMapOpenCutIn::Mode::Hardcore);
    // The scroll gets the clip's own length, so waiting for it also serves as the wait for the
    // clip, which isn't waited for itself.
    co_yield ScrollDown(_hardcorePlaceOpenCutIn->GetAnimTime());
    SetSceneObjectActive(_hardcorePlaceOpenCutIn, false);
    co_yield Seconds{Pause};
    SetTouchCover(false);
}

// A single route into the new place is taken whatever the start. Among several, the start must be
// the route's first or a middle place. With 1 to 5 and 3 to 5 by way of 4, start 4 finds the
// second and start 9 finds null. Needs _mapData to be set.
Ref<DungeonSelectMapBackData::MapRouteData> DungeonSelectMapBackData::FindRoute(
    int64_t startPlaceId, int64_t newOpenPlaceId) const
{
    std::vector<Ref<MapRouteData>> routes;
    std::ranges::copy_if(_mapData->RouteDataList, std::back_inserter(routes),
        [&](const auto& route) { return route->GetEndPlaceId() == newOpenPlaceId; });
    if (routes.size() == 1)
        return routes[0];
    for (const auto& route : routes)
        if (route->GetStartPlaceId() == startPlaceId || route->HasMiddlePlace(startPlaceId))
            return route;
    return nullptr;
}

Routine DungeonSelectMapBackData::RouteOpen(int64_t startPlaceId, int64_t newOpenPlaceId, bool returnCursor)
{
    const auto icon = GetIcon(newOpenPlaceId);
    if (!icon)
        co_return;
    if (icon->GetSetting().Type == DungeonSelectMapPlaceIcon::IconType::Route)
    {
        Run(icon->PlayRouteInAnim());
        co_return;
    }
    const auto route = FindRoute(startPlaceId, newOpenPlaceId);
    if (!route)
        co_return;

    // The cursor goes to the start of the route found, which may differ from startPlaceId when
    // that is a middle place.
    if (returnCursor)
        SetCursor(route->GetStartPlaceId(), true);
    // Centres on the middle of the road: ends at -200 and -600 give -400.
    Run(FocusPlace((route->GetStartPos().Y + route->GetEndPos().Y) / 2, true));
    SetTouchCover(true);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    co_yield _dungeonSelectMapCursor->MoveCursor(icon->GetMapPosition().X, icon->GetMapPosition().Y);

    // The model changes first, because the route states are worked out again just below.
    route->EndPlace->MapPlaceState = Playable;
    icon->SetButton(true);
    for (const auto& other : _mapData->RouteDataList)
    {
        // Other roads may lead to the same place, so they are refreshed too, not only the one just
        // travelled.
        if (other->EndPlace != route->EndPlace)
            continue;
        other->SetRouteState();
        if (other->RouteRoad && other->RouteState == RouteState::Open)
            other->RouteRoad->SetCompRate(1);
    }
    ShowNextArrow(*route);
    if (!returnCursor)
        OpenBranches(*route);
    SetTouchCover(false);
}

// The story goes on from there now.
void DungeonSelectMapBackData::ShowNextArrow(const MapRouteData& opened)
{
    // Both ends are looked at because the arrow may have to leave one and appear at the other. If
    // several main routes share a start, the last in the list decides its arrow.
    for (const auto& route : _mapData->RouteDataList)
    {
        if (route->StartPlace != opened.StartPlace && route->StartPlace != opened.EndPlace)
            continue;
        route->SetRouteState();
        if (route->MainRouteFlag && route->StartPlace->PlaceIcon)
            route->StartPlace->PlaceIcon->SetDispNext(route->RouteState == RouteState::Progress);
    }
}

void DungeonSelectMapBackData::OpenBranches(const MapRouteData& opened)
{
    // Relies on ShowNextArrow having just refreshed the routes that leave this start. Those still
    // in progress towards a closed place are the branches to open.
    for (const auto& route : _mapData->RouteDataList)
    {
        if (route->StartPlace != opened.StartPlace || route->RouteState != RouteState::Progress || !route->EndPlace
            || route->EndPlace->MapPlaceState != Close)
            continue;
        route->OpenBranch();
        const auto show = [&](const MapPlaceData& place)
        {
            if (place.PlaceIcon)
                place.PlaceIcon->SetTapablePlace(route->StartPlace->PlaceRecord);
        };
        show(*route->EndPlace);
        for (const auto& place : route->MiddlePlaces)
            show(*place);
    }
}

} // namespace App
