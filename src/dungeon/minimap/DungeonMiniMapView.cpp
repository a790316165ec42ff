/*
 * Runs the map's window: it sets up the picture, switches between the small and the large shape,
 * and turns touches into opening the map or sending the player somewhere. OpenMap and CloseMap
 * flip _isOpened and call ResizeMap, which moves from the present shape to the new one; OnResized
 * then restores the controls that suit the new size. Places are converted with the image's present
 * size, so they also hold in the middle of a resize. Setup creates the picture on which these
 * conversions rest.
 */
#include "dungeon/minimap/DungeonMiniMapView.hpp"

#include "data/user/UserDataExtensions.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/minimap/DungeonMiniMapDetailInfo.hpp"
#include "dungeon/minimap/DungeonMiniMapHandler.hpp"
#include "dungeon/minimap/DungeonMiniMapNavigation.hpp"
#include "engine/Platform.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/EventSystem.hpp"
#include "hub/HubBase.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonMiniMapView)
HOVRA_COMPONENT(DungeonMiniMapHandler)

void DungeonMiniMapView::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_handler, _mapIconList, _scrollRect, _mapRawImage, _minMapPos, _minMapSize, _maxMapSize));
    fields.BindOptional(NAMED(_openButton, _closeButton, _detailInfo, _navigation, _objFrame, _miniMapBaseImages,
        _colorNormal, _colorExpand, _mapResizeTime));
}

void DungeonMiniMapView::WhenCreated()
{
    UIUtil::AddListener(_openButton, {this, &DungeonMiniMapView::OpenMap});
    UIUtil::AddListener(_closeButton, {this, &DungeonMiniMapView::OnClickClose});
    _handler->OnPointerStart = {this, &DungeonMiniMapView::OnPointerDown};
    _handler->OnPointerEnd = {this, &DungeonMiniMapView::OnPointerUp};
    _handler->OnDragStart = {this, [this](const PointerEvent&) { OpenMap(); }};
    const auto forgetFingers = [this](bool isBehind) { _pointerDownNum = isBehind ? _pointerDownNum : 0; };
    Background::OnChange.Add({this, forgetFingers}); // those that were lifted meanwhile have told nobody
    // Blocks OpenMap during the prologue. The flag isn't renewed by itself when the prologue ends;
    // SetOpenIgnore has to clear it.
    _ignoreOpen = !IsPrologueFinish();
    UIUtil::SetDisplay(_openButton, !_ignoreOpen);
    UIUtil::SetDisplay(_navigation, !_ignoreOpen);
    UIUtil::SetDisplay(_detailInfo, false);
    UIUtil::SetDisplay(_closeButton, false);
}

// Without a hub the prologue counts as unfinished, which keeps the map small.
bool DungeonMiniMapView::IsPrologueFinish() { return Hub() && App::IsPrologueFinish(&Hub()->User()); }

void DungeonMiniMapView::Setup(const Setting& setting)
{
    if (_detailInfo)
        _detailInfo->SetInfo(setting.Mode, setting.QuestId, setting.DungeonId, setting.EventId, setting.RescueLayerId,
            setting.RescueFloorId);
    CloseMap();
    // CloseMap starts a resize if the map was still large. It is completed at once, so that its
    // steps don't move the map away from the position set below.
    if (_resize)
        _resize->Complete();
    _picture.Create(setting.RenderCamera);
    _picture.SetRange(setting.MapModelRootTransList);
    _mapRawImage->SetPicture(_picture.Show());
    // The old icons and pass points must go before new pass points are made, or the new ones would
    // be destroyed as well.
    ClearMapIconInfo();
    InitPlayerPassPointIcon();
    GetRect()->SetLocalPosition(_minMapPos);
    Tint(_colorNormal);
}

void DungeonMiniMapView::SetNavigation(const Transform& player, Vector3 goalPos)
{
    // A straight line that includes the difference in height, not the length of the path.
    const float distance = (goalPos - player.Position()).Length();
    if (_navigation)
        _navigation->SetInfo(_picture.GetRotationY(), distance, player.Position(), goalPos);
    if (_detailInfo)
        _detailInfo->SetRemainExitDistance(distance);
}

// ---- places on the map

Vector2 DungeonMiniMapView::CalcMapImageScale() const
{
    const Vector2 size = _mapRawImage->GetRect()->GetRect().Size();
    // An image as large as the picture gives 1; the fully grown one gives MaxMapSizeRate, which is
    // 2.
    return {size.X / MiniMapPicture::RenderWidth, size.Y / MiniMapPicture::RenderHeight};
}

Vector3 DungeonMiniMapView::CalcWorldToCanvas(Vector3 worldPos) const
{
    return _picture.ToPixel(worldPos) * CalcMapImageScale();
}

Vector3 DungeonMiniMapView::CalcCanvasToWorldPos(Vector3 canvasPos) const
{
    const Vector2 scale = CalcMapImageScale();
    return _picture.ToWorld({canvasPos.X / scale.X, canvasPos.Y / scale.Y});
}

void DungeonMiniMapView::ScrollPlayerCanvasPos(Vector3 canvasPos)
{
    const Vector2 image = _mapRawImage->GetRect()->GetRect().Size();
    // The large map takes the player's place as a share of the image: 300 of 1200 units gives
    // 0.25. The clamp keeps a player outside the picture at its edge.
    if (_isOpened)
        return _scrollRect->SetNormalizedPosition(
            {std::clamp(canvasPos.X / image.X, 0.0f, 1.0f), std::clamp(canvasPos.Y / image.Y, 0.0f, 1.0f)});
    const Vector2 view = _scrollRect->GetRect()->GetRect().Size();
    // Puts the player in the middle of the view. With a view 200 wide and the player at 300, X is
    // 100 - 300 = -200, so the player appears at 100. Y is counted from the view's top, hence the
    // negative half.
    _scrollRect->SetOffset({view.X / 2 - canvasPos.X, -view.Y / 2 - canvasPos.Y}); // of its lower left corner
}

// ---- small and large

void DungeonMiniMapView::OpenMap()
{
    if (_isOpened || _ignoreOpen)
        return;
    if (const auto menus = Dungeon<FieldMenus>())
    {
        // While the menus are busy with another submode the map stays small. Without any
        // FieldMenus it opens all the same.
        if (!menus->IsUISubModeIdle())
        {
            _pointerDownNum = 0;
            return;
        }
        menus->ChangeUISubMode(FieldMenus::UISubMode::MiniMap);
    }
    AppButton::PlaySe(SeMap::SystemType::Tap);
    _isOpened = true;
    ResizeMap();
    CallBack(true);
}

void DungeonMiniMapView::CloseMap()
{
    // With the map already small nothing happens, not even the callback, so Setup can call this on
    // every run.
    if (!_isOpened)
        return;
    if (const auto menus = Dungeon<FieldMenus>())
        menus->ResetUISubMode();
    _isOpened = false;
    _pointerDownNum = 0;
    // OnResized registers it only after the map has grown, so a map closed earlier has not
    // registered it yet.
    _backKeyUtil.Pop(this);
    ResizeMap();
    CallBack(false);
}

void DungeonMiniMapView::OnClickClose()
{
    const SceneObject* touched = _handler->GetSceneObject(); // hidden under a finger, it doesn't hear that leave
    // The click is ignored only if a finger is counted and the map is really pressed. A count left
    // over from a missed lift therefore can't keep the map open.
    if (_pointerDownNum < 1 || !EventSystem::IsPressed(touched))
        CloseMap();
}

void DungeonMiniMapView::ResizeMap()
{
    constexpr float gap = 8, pause = 0.1f; // seconds, until it answers again
    // The buttons and scrolling stay off for the whole move, and OnResized brings back what fits
    // the new size.
    UIUtil::SetDisplay(_openButton, false);
    UIUtil::SetDisplay(_closeButton, false);
    UIUtil::SetDisplay(_detailInfo, false);
    UIUtil::SetDisplay(_navigation, !_isOpened && _isDispNavigation);
    UIUtil::SetDisplay(_objFrame, !_isOpened);
    Tint(_isOpened ? _colorExpand : _colorNormal);
    _scrollRect->SetEnabled(false);

    struct Shape
    {
        Vector2 Place, View, Map;
    };
    const Vector2 screen = GetSceneObject()->Parent()->GetRect()->GetRect().Size();
    // Y is half the spare height, downwards: a screen 1080 high and a map of 800 give -140. A map
    // higher than the screen gets 0, so it isn't pushed above the upper edge.
    const Vector2 middle{-gap - screen.X / 2, std::min(0.0f, (_maxMapSize.Y - screen.Y) / 2)};
    const Vector2 picture{MiniMapPicture::RenderWidth, MiniMapPicture::RenderHeight};
    // Starts from the shape of this moment, so a resize that is turned round halfway goes on
    // without a jump.
    const Shape from{Vector2(GetRect()->LocalPosition()), _scrollRect->GetRect()->Size, _mapRawImage->GetRect()->Size};
    const Shape to =
        _isOpened ? Shape{middle, _maxMapSize, picture * MaxMapSizeRate} : Shape{_minMapPos, _minMapSize, picture};
    const auto step = [this, from, to](float seconds)
    {
        const float share = Apply(Ease::OutExpo, seconds / _mapResizeTime);
        GetRect()->SetLocalPosition(Lerp(from.Place, to.Place, share));
        _scrollRect->GetRect()->Size = Lerp(from.View, to.View, share);
        _mapRawImage->GetRect()->Size = Lerp(from.Map, to.Map, share);
        // The image has just changed its size, so the player's place on it must be worked out
        // again from the world position.
        ScrollPlayerCanvasPos(CalcWorldToCanvas(_lastPlayerWorldPos));
    };
    // Two resizes at once would both set the same sizes.
    if (_resize)
        _resize->Kill();
    // The tween counts plain seconds, and step applies the easing itself. With 0.3 for the resize
    // it runs 0.4, so OnResized comes 0.1 after the resize time.
    const float whole = _mapResizeTime + pause;
    _resize = Tween::Go(0.0f, whole, whole, {this, step},
        {.Way = Ease::Linear,
            .IgnoresTimeScale = true, // the pause closes it, too
            .OnComplete = {this, &DungeonMiniMapView::OnResized}});
}

void DungeonMiniMapView::OnResized()
{
    if (_isOpened)
        _backKeyUtil.Push(this, {this, &DungeonMiniMapView::OnClickClose});
    // Swing left from before the resize would otherwise carry the map on once scrolling is
    // enabled.
    _scrollRect->Velocity = {};
    _scrollRect->SetEnabled(_isOpened);
    UIUtil::SetDisplay(_openButton, !_isOpened && IsPrologueFinish());
    UIUtil::SetDisplay(_closeButton, _isOpened);
    UIUtil::SetDisplay(_detailInfo, _isOpened);
}

void DungeonMiniMapView::Tint(Colour colour)
{
    for (Image* image : _miniMapBaseImages)
        UIUtil::SetColor(image, colour);
}

// ---- what others say of it

void DungeonMiniMapView::SetOpenIgnore(bool onOff)
{
    // During the prologue the call is dropped, so that a false can't lift the block set in
    // WhenCreated.
    if (IsPrologueFinish())
        _ignoreOpen = onOff;
}

void DungeonMiniMapView::SetOpenButtonEnabled(bool isEnabled) { UIUtil::SetButtonInteractable(_openButton, isEnabled); }
void DungeonMiniMapView::SetHandlerEnabled(bool isEnabled) { _handler->SetEnabled(isEnabled); }

void DungeonMiniMapView::SetDispNavigation(bool isShown)
{
    // Remembered so that ResizeMap brings the arrow back with the small map only if it is wanted.
    _isDispNavigation = isShown;
    UIUtil::SetDisplay(_navigation, isShown);
}

// ---- touches

void DungeonMiniMapView::OnPointerUp(const PointerEvent& event)
{
    // A lift can arrive after CloseMap or a return from the background has set the count to 0, so
    // it must not go below that.
    _pointerDownNum = std::max(0, _pointerDownNum - 1);
    if (!_isOpened)
        return OpenMap();
    const auto ways = Dungeon<FieldWays>();
    // The end of a drag only scrolled the large map and must not send the player anywhere.
    if (event.IsDragging || !_picture || !ways)
        return;
    const Vector2 place = Canvas::ToLocal(_mapRawImage->GetSceneObject(), event.Position);
    // If the place is refused, the map stays large and the player can tap another one.
    if (!ways->MovePlayerWithCheck(CalcCanvasToWorldPos(place), false))
        return;
    AppButton::PlaySe(SeMap::SystemType::Tap);
    CloseMap();
}

} // namespace App
