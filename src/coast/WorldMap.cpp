/*
 * Runs the coast map: it puts icons on the opened places, fills the banners, and scrolls and
 * scales the view. Opening creates the icons once and then either presents the new places one
 * after another or goes straight to normal use. Taps on icons, banners and the quest list are
 * passed on through callbacks, and only while the map is idle and no pinch is going on. Scale and
 * scroll offset belong together: the offset is measured in scaled units, so a focus has to be
 * computed after the scale is set. The opened and the new places are read from the stored
 * preferences, as is the scale.
 */
#include "coast/WorldMap.hpp"

#include "audio/AudioManager.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/draw/Window.hpp"
#include "engine/Pointer.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/Canvas.hpp"
#include "kit/tutorial/TaughtTap.hpp"
#include "records/master/map.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WorldMap)

namespace
{

constexpr float FocusHeight = -150; // below the middle, so that what is told of a place fits above it
constexpr float TravelSeconds = 0.5f;

Vector2 PointOf(const MstWorldMapPlaceRecord& place) { return {place.PosX, place.PosY}; }

} // namespace

void WorldMap::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullUi, _bannerRoot, _worldMapBanners, _worldMapDailyQuestInfo, _placeIcon, _questListButton,
        _plusButton, _minusButton, _touchBlock, _openPlaceAnimation, _scrollRect, _worldMapBack, _placeIconRoot,
        _worldMapBackground, _quickPinch));
    fields.BindOptional(NAMED(_pinchScaleRange));
}

void WorldMap::WhenCreated()
{
    // The check runs at the moment of the tap, so one button handler serves both the idle map and
    // the busy one.
    const auto onTap = [this](AppButton* button, const Callback<void()>& action)
    {
        const auto tap = [this, action]
        {
            if (IsIdle() && !_isPinch)
                action();
        };
        UIUtil::AddListener(button, {this, tap});
    };
    onTap(_questListButton, {this, [this] { OnTapQuestList(); }});
    _worldMapDailyQuestInfo->OnTapDailyButton = {this, [this](int64_t) { OnTapQuestList(); }};
    OnTap(_plusButton, {this, [this] { return Zoom(_pinchScaleRange.Y); }});
    OnTap(_minusButton, {this, [this] { return Zoom(_pinchScaleRange.X); }});
    UIUtil::AddListener(_touchBlock, {this, [this] { _isTap = true; }});
    _quickPinch->OnPinch.Add({this, &WorldMap::OnPinch});
    UIUtil::SetDisplay(_nullUi, false);
    UIUtil::SetDisplay(_openPlaceAnimation, false);
    ShowBanners();
    SetScrollEnable(false);
    // The stored scale goes through the same clamping as a pinch, so a value outside the range is
    // brought back into it.
    Pinch(AppPrefs::GetWorldMapPinchScale());
}

void WorldMap::WhenDestroyed()
{
    AppPrefs::SetWorldMapPinchScale(_pinchScale);
    AppPrefs::Save();
}

void WorldMap::EachFrame()
{
    TaskComponent::EachFrame();
    // The flag outlasts the pinch until the pointer is up. Otherwise the finger that stays down
    // last would drag the map or tap a place.
    if (!_isPinch || Pointer::IsDown) // only then a finger may move the map again
        return;
    _isPinch = false;
    SetScrollEnable(IsIdle());
}

void WorldMap::Open(bool showsNewPlaces)
{
    _isOpen = true;
    // This has to come first, because it fills the list of new places that the next line asks
    // about.
    CreateSpotIcon();
    if (showsNewPlaces && !_newOpenPlaceIconList.empty())
        Do({this, &WorldMap::OpenEffect});
    else
        UpdateUi();
}

void WorldMap::Close()
{
    _isOpen = false;
    UpdateUi();
}

// ---- what is there

Ref<const MstWorldMapRecord> WorldMap::GetMap()
{
    return Master().Get<MstWorldMapRecord>().Find([](const auto& map) { return map.Id > 0; });
}

void WorldMap::ShowBanners()
{
    std::vector<Ref<const MstWorldMapEventPlaceRecord>> places;
    const auto table = Master().Get<MstWorldMapEventPlaceRecord>();
    for (const MstWorldMapEventPlaceRecord& place : table)
        if (place.Id > 0 && AppTimeUtil::IsWithinPeriod(place.Start, place.End))
            places.push_back(table.Of(place));
    // Highest priority comes first, and among equals the higher id. When there are more places
    // than banners, the ones at the end are left out.
    std::ranges::stable_sort(
        places, std::greater(), [](const auto& place) { return std::pair(place->Priority, place->Id); });
    UIUtil::SetDisplay(_bannerRoot, !places.empty());
    for (size_t i = 0; i < _worldMapBanners.size(); ++i)
    {
        UIUtil::SetDisplay(_worldMapBanners[i], i < places.size());
        if (i >= places.size())
            continue;
        const auto tap = [this](const Ref<const MstWorldMapEventPlaceRecord>& place)
        {
            if (IsIdle() && !_isPinch)
                OnTapToEventSpot(place);
        };
        _worldMapBanners[i]->OnTapBanner = {this, tap};
        _worldMapBanners[i]->Initialize(places[i]);
    }
}

void WorldMap::CreateSpotIcon()
{
    const auto map = GetMap();
    // Icons are made only into an empty list, so closing and opening again keeps the ones that are
    // there.
    if (!map || !_worldMapPlaceIconList.empty())
        return;
    const List<int64_t> opened = AppPrefs::GetOpenedWorldMapPlace(), fresh = AppPrefs::GetNewOpenWorldMapPlace();
    const auto holds = [](const List<int64_t>& ids, int64_t id) { return std::ranges::find(ids, id) != ids.end(); };
    std::set<int64_t> shownFirst;
    const auto table = Master().Get<MstWorldMapPlaceRecord>();
    for (const MstWorldMapPlaceRecord& place : table)
    {
        // A place needs a valid id, this map, an entry among the opened ones and a valid area;
        // failing one of these it gets no icon.
        if (place.Id <= 0 || place.WorldMapId != map->Id || !holds(opened, place.Id)
            || GetArea(&place, Master()) == MstWorldMapAreaTypeEnum::Invalid)
            continue;
        const auto icon = MakeIcon(table.Of(place));
        // A new place gets its icon now but keeps it hidden until its turn in the presentation.
        if (!holds(fresh, place.Id))
            continue;
        UIUtil::SetDisplay(icon, false);
        _newOpenPlaceIconList.push_back(icon);
        shownFirst.insert(place.Id);
    }
    // Places higher on the map get the lower sibling index and so lie behind: of two at heights
    // 300 and 100, the one at 300 gets index 0 and the one at 100 may overlap it.
    std::ranges::stable_sort(
        _worldMapPlaceIconList, std::greater(), [](const auto& icon) { return icon->GetPlace()->PosY; });
    for (size_t i = 0; i < _worldMapPlaceIconList.size(); ++i)
        _worldMapPlaceIconList[i]->GetSceneObject()->SetSiblingIndex(int(i));
    // The background needs both sets, since a stretch counts as new only when all its opened
    // places are.
    _worldMapBackground->Initialize(opened, shownFirst);
}

Handle<WorldMapPlaceIcon> WorldMap::MakeIcon(const Ref<const MstWorldMapPlaceRecord>& place)
{
    const auto icon = Instantiate<WorldMapPlaceIcon>(_placeIcon, _placeIconRoot);
    const auto tap = [this](const Handle<WorldMapPlaceIcon>& tapped)
    {
        if (IsIdle() && !_isPinch)
            OnTapToSpot(tapped->GetPlace());
    };
    icon->OnTapIcon = {this, tap};
    icon->Initialize(place);
    icon->GetRect()->AnchoredPosition = PointOf(*place);
    _worldMapPlaceIconList.push_back(icon);
    return icon;
}

Handle<WorldMapPlaceIcon> WorldMap::FindIcon(const MstWorldMapPlaceRecord* place) const
{
    // A null place matches no icon, so callers may pass one and get null back.
    const auto found = std::ranges::find_if(
        _worldMapPlaceIconList, [place](const auto& icon) { return place && icon->GetPlace()->Id == place->Id; });
    return found == _worldMapPlaceIconList.end() ? nullptr : *found;
}

void WorldMap::UpdateUi()
{
    SetScrollEnable(_isOpen);
    UIUtil::SetDisplay(_nullUi, _isOpen);
    _worldMapDailyQuestInfo->CheckPlayableDailyQuestRemain();
    UpdateBadge();
}

void WorldMap::UpdateBadge()
{
    const List<int64_t> fresh = AppPrefs::GetNewPlayableWorldQuest();
    for (const auto& icon : _worldMapPlaceIconList)
        icon->UpdateBadge(fresh);
}

void WorldMap::Culling()
{
    if (!IsIdle())
        return;
    const Vector2 screen = Window::Size();
    for (const auto& icon : _worldMapPlaceIconList)
    {
        // Icons still waiting for their presentation must stay hidden, even when they lie on the
        // screen.
        if (std::ranges::find(_newOpenPlaceIconList, icon) != _newOpenPlaceIconList.end())
            continue;
        const Vector2 at = Canvas::ToScreen(icon->GetSceneObject()),
                      size = icon->GetRect()->Size * (Canvas::Scale() * _pinchScale);
        // Sideways the margin is half the icon: at a width of 100, an icon at -40 still reaches 10
        // into the screen and shows, while one at -60 is hidden. Up and down a whole height is
        // allowed.
        UIUtil::SetDisplay(icon,
            at.X + size.X / 2 >= 0 && at.X - size.X / 2 <= screen.X && at.Y + size.Y >= 0 && at.Y - size.Y <= screen.Y);
    }
}

// ---- what is new

// The mist lifts from each new stretch; then the map goes from one new place to the next.
Routine WorldMap::OpenEffect()
{
    // Scrolling, header and controls go away for the presentation; the end of the routine brings
    // them back.
    SetScrollEnable(false);
    OnSetHeader(false);
    UIUtil::SetDisplay(_nullUi, false);
    UpdateBadge();
    // Places of one area follow each other, which spares the map from travelling back and forth.
    // Within an area they keep the order of the table.
    std::ranges::stable_sort(
        _newOpenPlaceIconList, {}, [](const auto& icon) { return GetArea(icon->GetPlace(), Master()); });

    // The smallest scale shows the most of the coast while the mist lifts. Without a new stretch
    // the scale stays as it was.
    if (!_worldMapBackground->GetEffectArea().empty())
        Pinch(_pinchScaleRange.X);
    for (const auto area : _worldMapBackground->GetEffectArea())
    {
        co_yield MoveTo(GetOffsetFor(GetAreaPoint(area), 0));
        co_yield _worldMapBackground->PlayInOut(area);
    }
    UIUtil::SetDisplay(_openPlaceAnimation, true);
    // This is started without waiting for it, so the overlay comes in while the map zooms.
    Run(ShowOverlay());
    co_yield Zoom(_pinchScaleRange.Y);
    // The loop rests over many frames, so it walks a copy that no change to the member can
    // disturb.
    for (const auto& icon : std::vector(_newOpenPlaceIconList))
        co_yield ShowNewPlace(icon);
    AppPrefs::Save();
    co_yield UIUtil::WaitForPlayAnimation(_openPlaceAnimation, "Out");

    // Emptying the list hands these icons over to culling and keeps the next opening from
    // presenting them again.
    _newOpenPlaceIconList.clear();
    UIUtil::SetDisplay(_openPlaceAnimation, false);
    OnSetHeader(true);
    UpdateUi();
}

Routine WorldMap::ShowOverlay()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_Unlock_Quest);
    co_yield UIUtil::WaitForPlayAnimation(_openPlaceAnimation, "In");
    UIUtil::PlaySafe(_openPlaceAnimation, "Default");
}

Routine WorldMap::ShowNewPlace(Handle<WorldMapPlaceIcon> icon)
{
    co_yield MoveTo(GetOffsetFor(PointOf(*icon->GetPlace()), FocusHeight));
    // The tap is forgotten after the journey, so one made on the way doesn't cut the animation
    // short. A tap during the half second that follows is remembered and ends the wait as soon as
    // that is over.
    _isTap = false;
    icon->PlayIn01Anim();
    co_yield Seconds{0.5f};
    while (!_isTap && !icon->IsFinishAnim("In01"))
        co_yield Frame{};
    co_yield icon->PlayIn02Anim();
    // The place stops being new only once it has been shown, so a presentation that is broken off
    // leaves the remaining ones for another time.
    AppPrefs::DeleteNewOpenWorldMapPlace(icon->GetPlace()->Id, false);
}

// ---- where the map lies

void WorldMap::Pinch(float scale)
{
    // The old scale is needed below to turn the present offset back into a point on the map.
    const float before = _pinchScale;
    _pinchScale = std::clamp(scale, _pinchScaleRange.X, _pinchScaleRange.Y);
    _worldMapBack->GetTransform()->SetLocalScale({_pinchScale, _pinchScale, 1});
    // The content has to get its new size before the offset is computed, because the limits of the
    // offset are read from it.
    _scrollRect->Content->GetRect()->Size = _worldMapBack->GetRect()->Size * _pinchScale;
    // What was in the middle stays there, as far as the map reaches.
    const Vector2 middle = _scrollRect->Offset() * (-1 / before);
    // An offset of -300 at scale 2 means that point 150 is in the middle; at scale 1 the offset
    // becomes -150, unless the edge of the map limits it.
    _scrollRect->SetOffset(GetOffsetFor(middle, 0));
    // Just one of the two buttons shows at a time: minus at the largest scale, plus at every
    // smaller one.
    UIUtil::SetDisplay(_plusButton, _pinchScale < _pinchScaleRange.Y);
    UIUtil::SetDisplay(_minusButton, _pinchScale >= _pinchScaleRange.Y);
}

void WorldMap::OnPinch(float growth)
{
    constexpr float PinchDelta = 0.05f;
    if (!IsIdle())
        return;
    // This stops taps and dragging until the pointer is up, when the frame update lifts it.
    _isPinch = true;
    SetScrollEnable(false);
    // Only the direction of the gesture counts; each report changes the scale by the same small
    // step.
    Pinch(_pinchScale + (growth > 0 ? PinchDelta : -PinchDelta));
}

Routine WorldMap::Zoom(float to)
{
    constexpr float Step = 0.1f; // a frame
    SetScrollEnable(false);
    // The last step is cut to land exactly on the target: from 1.95 towards 2 it takes 2, not
    // 2.05. The target has to lie within the scale range, or clamping would keep the loop from
    // ever ending.
    while (_pinchScale != to)
    {
        Pinch(_pinchScale < to ? std::min(_pinchScale + Step, to) : std::max(_pinchScale - Step, to));
        co_yield Frame{};
    }
    SetScrollEnable(_isOpen);
}

void WorldMap::SetScrollEnable(bool isOn)
{
    _scrollRect->Horizontal = _scrollRect->Vertical = isOn;
    // Without this, what is left of a swipe would carry the map on when scrolling returns.
    if (!isOn)
        _scrollRect->Velocity = {};
}

Vector2 WorldMap::GetOffsetFor(Vector2 point, float height) const
{
    // Half of what the content exceeds the view by is how far it may move either way. Content
    // smaller than the view gives 0 and stays centred.
    const Vector2 free = (_scrollRect->Content->GetRect()->Size - _scrollRect->GetRect()->GetRect().Size()) / 2;
    const float x = std::max(free.X, 0.0f), y = std::max(free.Y, 0.0f);
    // With 500 free on each side, point 300 at scale 2 asks for -600 and gets -500. For the
    // height, a point at 100 with scale 1 and a height of -150 gives -250, which puts it 150 below
    // the middle.
    return {std::clamp(-point.X * _pinchScale, -x, x), std::clamp(height - point.Y * _pinchScale, -y, y)};
}

Vector2 WorldMap::GetAreaPoint(WorldMapBackground::Area area) const
{
    const SceneObject* focus = _worldMapBackground->GetFocus(area);
    // A stretch without a focus object falls back to the middle of the map.
    return focus ? focus->GetRect()->AnchoredPosition : Vector2();
}

Routine WorldMap::MoveTo(Vector2 offset)
{
    // The tween moves the content directly, so the limits are kept only because callers get their
    // offset from GetOffsetFor.
    const auto tween = Tween::Move(_scrollRect->Content, {offset.X, offset.Y, 0}, TravelSeconds);
    while (tween)
        co_yield Frame{};
}

void WorldMap::FocusPlace(const MstWorldMapPlaceRecord* place)
{
    // A place without an icon, or null, leaves the map where it is.
    if (const auto icon = FindIcon(place))
        _scrollRect->SetOffset(GetOffsetFor(PointOf(*icon->GetPlace()), FocusHeight));
}

void WorldMap::FocusDefaultSpot()
{
    // New stretches come first, since the presentation will begin there; then the first new place,
    // then the most interesting icon.
    if (const auto& areas = _worldMapBackground->GetEffectArea(); !areas.empty() && !_newOpenPlaceIconList.empty())
        return _scrollRect->SetOffset(GetOffsetFor(GetAreaPoint(areas.front()), FocusHeight));
    if (!_newOpenPlaceIconList.empty())
    {
        // The scale is set before focusing, as the offset depends on it.
        Pinch(_pinchScaleRange.Y);
        return FocusPlace(_newOpenPlaceIconList.front()->GetPlace());
    }
    const auto interest = [](const auto& icon)
    {
        // Earlier entries outweigh all later ones: a new place beats one that is merely playable,
        // whatever their ids. The id only settles ties.
        return std::tuple(
            icon->IsNew(), icon->IsFragment(), icon->IsSideStory(), icon->IsPlayable(), icon->GetPlace()->Id);
    };
    const auto best = std::ranges::max_element(_worldMapPlaceIconList, {}, interest);
    if (best != _worldMapPlaceIconList.end())
        FocusPlace((*best)->GetPlace());
}

// ---- the first time

Routine WorldMap::ShowTutorial(Ref<const MstWorldMapPlaceRecord> place)
{
    UIUtil::SetDisplay(_nullUi, false);
    const auto icon = MakeIcon(place);
    const auto opened = List<int64_t>{place->Id};
    _worldMapBackground->Initialize(opened, {});
    // Taken off the stored list here, the place won't be presented as new a second time when the
    // map is opened.
    AppPrefs::DeleteNewOpenWorldMapPlace(place->Id, true);
    FocusPlace(place);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    // The taught tap is awaited on the button itself, so the icon must not report it as a choice
    // of place as well.
    icon->OnTapIcon = {};
    co_yield WaitForTaughtTap(icon->GetButton());
    icon->GetSceneObject()->Destroy(); // the map itself has more to show
    // CreateSpotIcon leaves a filled list alone, so it has to be empty for the map to get its full
    // set of icons later.
    _worldMapPlaceIconList.clear();
}

} // namespace App
