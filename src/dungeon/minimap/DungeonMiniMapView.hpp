#pragma once
#include "dungeon/DungeonDefine.hpp"
#include "dungeon/minimap/DungeonMiniMapInfo.hpp"
#include "dungeon/minimap/MiniMapPicture.hpp"
#include "dungeon/minimap/PassPointDataList.hpp"
#include "engine/Template.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/PointerEvent.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "ui/AppButton.hpp"
#include "ui/BackKey.hpp"

namespace App
{

class DungeonMiniMapDetailInfo;
class DungeonMiniMapHandler;
class DungeonMiniMapIcon;
class DungeonMiniMapNavigation;

// The map in the corner, with the player in its middle. A touch makes it large; a tap on the large one sends the player
// there.
class DungeonMiniMapView final : public QelComponent
{
public:
    struct Setting
    {
        DungeonDefine::SystemMode Mode{};
        int64_t QuestId = 0, DungeonId = 0, EventId = 0, RescueLayerId = 0, RescueFloorId = 0;
        Handle<Camera> RenderCamera;
        std::vector<Handle<SceneObject>> MapModelRootTransList; // below them lie the floors that it draws
    };

    Callback<void(bool isOpened)> CallBack;

    void Setup(const Setting& setting); // once a run
    void SetNavigation(const Transform& player, Vector3 goalPos);
    void UpdateMapImage() { _picture.Renew(); } // the floors look different now
    int GetDrawnMapImages() const { return _picture.Drawn(); } // so far
    void SetMapRotationY(float degrees) { _picture.SetRotationY(degrees); }

    bool IsOpened() const { return _isOpened; }
    void CloseMap();
    void SetOpenIgnore(bool onOff); // nothing makes it large; during the prologue nothing does anyway
    void SetOpenButtonEnabled(bool isEnabled);
    void SetHandlerEnabled(bool isEnabled); // whether it takes touches
    void SetDispNavigation(bool isShown);

    // Places on the map's image, from its lower left corner.
    Vector3 CalcWorldToCanvas(Vector3 worldPos) const;
    Vector3 CalcCanvasToWorldPos(Vector3 canvasPos) const;

    // ---- icons: MiniMapIcons.cpp

    void SetMapIconInfo(const DungeonMiniMapInfo::MapIconInfo& iconInfo); // once a frame
    void ClearMapIconInfo();

private:
    using IconStatus = DungeonMiniMapInfo::MapIconInfo::IconStatus;
    using Icons = DungeonMiniMapInfo::MapIconInfo::Icons;

    struct MapIconList
    {
        Ref<const Template> PlayerSelf, PlayerDest, Treasure, EnemyBA, EnemyBoss, EnemyNormal, EnemyRare, Door,
            Door2Keys, GimmickSwitch, Stairs, PassPoint, Rescuee, EscapeLine, EscapeLineNext, DoorTime, Rockfall;
        void Bind(SceneFields& fields);
        Ref<const Template> Get(MstDungeonMiniMapIconTypeEnum type) const; // none for what has no icon
    };
    using IconDataList = std::map<int32_t, Handle<DungeonMiniMapIcon>>; // by the number of what they stand for

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void AfterFrame() override { _picture.Update(); }
    void WhenDisabled() override { _backKeyUtil.Pop(this); }

    // ---- small and large

    static constexpr float MaxMapSizeRate = 2; // of the picture's size

    static bool IsPrologueFinish();
    void OpenMap();
    void OnClickClose();
    void ResizeMap();
    void OnResized();
    void Tint(Colour colour);
    void ScrollPlayerCanvasPos(Vector3 canvasPos);
    void OnPointerDown(const PointerEvent&) { ++_pointerDownNum; }
    void OnPointerUp(const PointerEvent& event);
    Vector2 CalcMapImageScale() const; // canvas units a pixel of the picture

    // ---- icons

    void InitPlayerPassPointIcon();
    void SetCategory(IconDataList& icons, const Icons& entries);
    void SetIconStatus(const IconStatus& status, DungeonMiniMapIcon& icon);
    void Place(const IconStatus& status, DungeonMiniMapIcon& icon);
    void PutOnMap(const DungeonMiniMapIcon& icon, Vector3 worldPos) const;
    void FollowPlayer(Vector3 worldPos);
    void UpdatePlayerPassPointIcon();

    // ---- its layout

    Handle<DungeonMiniMapHandler> _handler;
    MapIconList _mapIconList;
    Handle<ScrollRect> _scrollRect;
    Handle<Image> _mapRawImage; // what the scroll view scrolls
    Handle<AppButton> _openButton, _closeButton;
    Handle<DungeonMiniMapDetailInfo> _detailInfo;
    Handle<DungeonMiniMapNavigation> _navigation;
    Handle<SceneObject> _objFrame; // of the small map
    std::vector<Handle<Image>> _miniMapBaseImages;
    Colour _colorNormal{0, 0, 0, 52 / 255.0f}, _colorExpand{1, 1, 1, 192 / 255.0f};
    Vector2 _minMapPos; // from the upper right corner
    Vector2 _minMapSize, _maxMapSize;
    float _mapResizeTime = 0.3f; // seconds

    MiniMapPicture _picture;
    Handle<Tween> _resize;
    BackKeyUtil _backKeyUtil;
    bool _isOpened = false, _ignoreOpen = false, _isDispNavigation = true;
    int _pointerDownNum = 0; // fingers on the map
    Vector3 _lastPlayerWorldPos, _lastPlayerCanvasPos;
    std::array<IconDataList, 11> _iconObjs; // in the order of drawing
    PassPointDataList _playerPassDataList;
};

} // namespace App
