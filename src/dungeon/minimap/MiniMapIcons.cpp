/*
 * Makes the icon objects on the map's image match the entries of MapIconInfo. SetMapIconInfo
 * passes each category to SetCategory, which creates missing icons, updates them through
 * SetIconStatus and Place, and destroys those whose number is gone. The player's own entry also
 * drives the scrolling and the trail of pass points through FollowPlayer. All icons hang below the
 * map's image, so they scroll along with it.
 */
#include "core/util/CommonUtil.hpp"
#include "dungeon/minimap/DungeonMiniMapIcon.hpp"
#include "dungeon/minimap/DungeonMiniMapView.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

using IconType = MstDungeonMiniMapIconTypeEnum;
using MapIconInfo = DungeonMiniMapInfo::MapIconInfo;

void DungeonMiniMapView::MapIconList::Bind(SceneFields& fields)
{
    // A layout may lack some of these. Get then returns none, and SetCategory makes no icon for
    // that type.
    fields.BindOptional(NAMED(PlayerSelf, PlayerDest, Treasure, EnemyBA, EnemyBoss, EnemyNormal, EnemyRare, Door,
        Door2Keys, GimmickSwitch, Stairs, PassPoint, Rescuee, EscapeLine, EscapeLineNext, DoorTime, Rockfall));
}

Ref<const Template> DungeonMiniMapView::MapIconList::Get(IconType type) const
{
    switch (type)
    {
    case IconType::PlayerSelf: return PlayerSelf;
    case IconType::PlayerDest: return PlayerDest;
    case IconType::Treasure: return Treasure;
    case IconType::EnemyBA: return EnemyBA;
    case IconType::EnemyBoss: return EnemyBoss;
    case IconType::EnemyNormal: return EnemyNormal;
    case IconType::EnemyRare: return EnemyRare;
    case IconType::Door: return Door;
    case IconType::Door2Keys: return Door2Keys;
    case IconType::GimmickSwitch: return GimmickSwitch;
    case IconType::Stairs: return Stairs;
    // Both use one template; SetIconStatus picks the sprite by IndexNo.
    case IconType::RescueeBoss:
    case IconType::Rescuee: return Rescuee;
    case IconType::EscapeLine: return EscapeLine;
    case IconType::EscapeLineNext: return EscapeLineNext;
    case IconType::TimeDoor: return DoorTime;
    case IconType::Rockfall: return Rockfall;
    default: return nullptr;
    }
}

void DungeonMiniMapView::ClearMapIconInfo()
{
    // With no entries, SetCategory finds every number gone and destroys all icons of the category.
    for (IconDataList& icons : _iconObjs)
        SetCategory(icons, {});
    // These icons aren't in _iconObjs, so they need their own removal, before the list that holds
    // their handles is replaced.
    for (auto& point : _playerPassDataList.Datas)
        CommonUtil::SafeDestroySceneObject(point.MapIcon);
    _playerPassDataList = {};
}

void DungeonMiniMapView::InitPlayerPassPointIcon()
{
    for (auto& point : _playerPassDataList.Datas)
        if (_mapIconList.PassPoint)
        {
            // Made ahead and hidden; UpdatePlayerPassPointIcon later only shows, fades and moves
            // them.
            point.MapIcon = Instantiate<DungeonMiniMapIcon>(_mapIconList.PassPoint, _mapRawImage->GetSceneObject());
            UIUtil::SetDisplay(point.MapIcon, false);
        }
}

void DungeonMiniMapView::SetMapIconInfo(const MapIconInfo& iconInfo)
{
    // A category's position here is also its slot in _iconObjs, where its icons live from frame to
    // frame. A new category needs a place here and a larger array, or the assertion below stops
    // the build.
    constexpr Icons MapIconInfo::* order[]{&MapIconInfo::Blocks, &MapIconInfo::EscapeNextLines, &MapIconInfo::Treasures,
        &MapIconInfo::Doors, &MapIconInfo::GimmickSwitchs, &MapIconInfo::EscapeLines, &MapIconInfo::Enemys,
        &MapIconInfo::DummyEnemys, &MapIconInfo::AreaEvents, &MapIconInfo::PlayerSelfs, &MapIconInfo::PlayerDests};
    static_assert(std::size(order) == std::tuple_size_v<decltype(_iconObjs)>);
    for (size_t i = 0; i < std::size(order); ++i)
        SetCategory(_iconObjs[i], iconInfo.*order[i]);
}

void DungeonMiniMapView::SetCategory(IconDataList& icons, const Icons& entries)
{
    for (const auto& [number, status] : entries)
    {
        auto& icon = icons[number];
        // An icon is made once for a number and keeps its template even if the type changes later.
        // Without a template the slot stays empty and is tried again on the next call.
        if (const auto source = icon ? nullptr : _mapIconList.Get(status.IconType))
            icon = Instantiate<DungeonMiniMapIcon>(source, _mapRawImage->GetSceneObject());
        if (icon)
            SetIconStatus(status, *icon);
    }
    // Erasing returns the next item, so only the branch that keeps an icon steps forward.
    for (auto item = icons.begin(); item != icons.end();)
        if (entries.contains(item->first))
            ++item;
        else
        {
            CommonUtil::SafeDestroySceneObject(item->second);
            item = icons.erase(item);
        }
}

void DungeonMiniMapView::SetIconStatus(const IconStatus& status, DungeonMiniMapIcon& icon)
{
    UIUtil::SetDisplay(&icon, status.Display);
    // A hidden icon keeps its last look and place. For the player's own icon this also means no
    // scrolling and no new pass points.
    if (!status.Display)
        return;
    if (status.Color)
        icon.SetColor(*status.Color);
    Place(status, icon);
    switch (status.IconType)
    {
    case IconType::Treasure: icon.SetTreasureSprite(status.ContainerName); break;
    case IconType::RescueeBoss:
    case IconType::Rescuee: icon.SetSprite(status.IndexNo); break;
    case IconType::TimeDoor:
        // An open door has IndexNo 1: both images are half transparent and state 1 is active. A
        // closed one is opaque with state 0.
        for (const int image : {0, 1})
            icon.SetImageAlpha(image, status.IndexNo ? 0.5f : 1);
        icon.SetActive(status.IndexNo);
        break;
    // This line has two images of the same width, so it sets image 1 and falls through to set
    // image 0.
    case IconType::EscapeLine: icon.SetImageWidth(1, status.ImageWidth); [[fallthrough]];
    case IconType::EscapeLineNext: icon.SetImageWidth(0, status.ImageWidth); break;
    default: break;
    }
}

void DungeonMiniMapView::Place(const IconStatus& status, DungeonMiniMapIcon& icon)
{
    constexpr float smallMapScale = 0.6f;
    // The picture's turn less the object's own: a picture at 90 and a player at 30 give 60
    // degrees.
    const Quaternion turn = Quaternion::AngleAxis(_picture.GetRotationY() - status.Angle.Y, Forward);
    Transform& transform = *icon.GetTransform();
    Vector3 scale = status.Scale;
    switch (status.IconType)
    {
    case IconType::Door:
    case IconType::Door2Keys:
    {
        // Canvas units a metre. At 4 pixels a metre and 2 units a pixel, a door 3 metres wide
        // becomes 24 units. The scale then goes back to One, or the size would count twice.
        const Vector2 metre = CalcMapImageScale() * _picture.CalcUnitToPixelRate();
        icon.SetIconImageSize(scale.X * metre.X, scale.Y * metre.Y);
        scale = One;
        transform.SetLocalRotation(turn);
        break;
    }
    // Turns only the icon's turning part, not the whole icon.
    case IconType::TimeDoor: icon.SetRotate(turn); break;
    case IconType::Treasure: scale = scale * (_isOpened ? 1 : smallMapScale); break;
    case IconType::PlayerSelf:
        transform.SetLocalRotation(turn);
        FollowPlayer(status.Position);
        [[fallthrough]];
    case IconType::PlayerDest:
    case IconType::EnemyBA:
    case IconType::EnemyBoss:
    case IconType::Rescuee:
    case IconType::EscapeLine:
    case IconType::EscapeLineNext: // above all others
        // Moves the icon to the end of the children. Categories are handled in order, so among the
        // icons raised here a later category ends up above an earlier one.
        icon.GetSceneObject()->SetSiblingIndex(int(_mapRawImage->GetSceneObject()->Children().size()));
        break;
    default: break;
    }
    transform.SetLocalScale(scale);
    PutOnMap(icon, status.Position);
}

// As a share of the picture: it stays there while the map grows.
void DungeonMiniMapView::PutOnMap(const DungeonMiniMapIcon& icon, Vector3 worldPos) const
{
    const Vector2 pixel = _picture.ToPixel(worldPos);
    const Vector2 share{pixel.X / MiniMapPicture::RenderWidth, pixel.Y / MiniMapPicture::RenderHeight};
    // A place at a quarter of the width gets 0.25 for both anchors, whatever the image's size.
    // Equal anchors also keep the icon from being stretched.
    icon.GetRect()->SetAnchors(share, share);
    icon.GetRect()->AnchoredPosition = {};
}

// ---- the player

void DungeonMiniMapView::FollowPlayer(Vector3 worldPos)
{
    const Vector3 canvasPos = CalcWorldToCanvas(worldPos);
    // The small map scrolls only when the player's place on it has changed. The large one is left
    // where the user scrolled it.
    if (!(canvasPos == _lastPlayerCanvasPos) && !_isOpened)
    {
        ScrollPlayerCanvasPos(canvasPos);
        _lastPlayerCanvasPos = canvasPos;
    }
    // Also kept while the map is large, because the steps of ResizeMap scroll to it.
    _lastPlayerWorldPos = worldPos;
    _playerPassDataList.Pass(worldPos);
    UpdatePlayerPassPointIcon();
}

void DungeonMiniMapView::UpdatePlayerPassPointIcon()
{
    for (auto& point : _playerPassDataList.Datas)
    {
        UIUtil::SetDisplay(point.MapIcon, point.Number > 0);
        // A point with Number 0 has just been hidden and needs neither alpha nor place; one
        // without a template has no icon at all.
        if (!point.MapIcon || point.Number == 0)
            continue;
        point.MapIcon->SetColorAlpha(_playerPassDataList.GetAlpha(point));
        PutOnMap(*point.MapIcon, point.Position);
    }
}

} // namespace App
