#pragma once
#include "core/util/SceneObjectExtensions.hpp"
#include "map/DungeonSelectMapPlaceIcon.hpp"
#include "map/ModeChangeButton.hpp"
#include "map/widgets/DungeonSelectMapCursor.hpp"
#include "map/widgets/DungeonSelectMapDepth.hpp"
#include "map/widgets/DungeonSelectMapOpenCutIn.hpp"
#include "map/widgets/DungeonSelectMapRoad.hpp"

namespace App
{

// The map itself: a town from above, with its places and roads, which scrolls down into the deep. It shows what the
// model says, and plays what opens; when, its screen decides.
class DungeonSelectMapBackData final : public QelComponent
{
public:
    using PlaceState = StoryMap::PlaceState;
    using MapData = StoryMap::MapData;
    using MapPlaceData = StoryMap::MapPlaceData;
    using MapRouteData = StoryMap::MapRouteData;

    Callback<void(Ref<const MstMapRecord>)> OnTapModeChange;
    Callback<void(Handle<DungeonSelectMapPlaceIcon>)> OnTapIcon;

    Routine CreateMapObject(int64_t mapId, MstQuestDifficultyEnum difficulty);
    void Clear();

    // ---- what is there

    Handle<DungeonSelectMapPlaceIcon> GetIcon(int64_t placeId) const;
    std::vector<Handle<DungeonSelectMapPlaceIcon>> GetIcons() const;
    Handle<DungeonSelectMapPlaceIcon> GetInitPlaceIcon(int64_t initPlace) const; // the nearest one that can be played
    // Those that can be played, in a circle.
    Handle<DungeonSelectMapPlaceIcon> GetPrevIcon(int64_t currentPlaceId) const { return StepFrom(currentPlaceId, -1); }
    Handle<DungeonSelectMapPlaceIcon> GetNextIcon(int64_t currentPlaceId) const { return StepFrom(currentPlaceId, 1); }
    Handle<SceneObject> GetBackObj() const { return _backgroundObj; }
    Handle<SceneObject> GetFrontObj() const { return _frontObj; }
    float GetDepth() const { return _dungeonSelectMapDepth->GetDepth(); }

    // ---- what is seen

    void Culling(); // hides what is off screen; its screen calls it every frame
    void SetCursor(int64_t placeId, bool focusImmediately);
    Routine FocusPlace(float targetPosY, bool immediately);
    void SetScrollEnable(bool enable) { _scrollRect->Vertical = enable; }
    void SetTouchCover(bool enable) { SetSceneObjectActive(_touchCover, enable); }
    void SetDepth(bool enable) { SetSceneObjectActive(_dungeonSelectMapDepth, enable); }

    // ---- what opens

    Routine OpenMapEffect();
    Routine OpenNewHardMap();
    Routine OpenKeySinPlaceEffect(std::vector<int64_t> newOpenKeySinPlaceIdList);
    Routine HardcorePlaceEffect();
    Routine RouteOpen(int64_t startPlaceId, int64_t newOpenPlaceId, bool returnCursor);

private:
    struct Band
    {
        float Top, Bottom; // of what is on screen, from the map's upper edge down
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;

    void CreatePlace(MapPlaceData& place);
    void CreateRoad(MapRouteData& route);
    Routine CreateMapBackground();
    Routine LoadPicture(std::string path, Handle<SceneObject> node, bool isFront);
    void FitContent();

    Handle<DungeonSelectMapPlaceIcon> StepFrom(int64_t placeId, int way) const;
    Ref<MapRouteData> FindRoute(int64_t startPlaceId, int64_t newOpenPlaceId) const;
    void ShowNextArrow(const MapRouteData& opened);
    void OpenBranches(const MapRouteData& opened);

    Band GetRenderingHeight() const;
    bool IsPlaceWithinRendering(float height, float margin) const;
    bool IsRoadWithinRendering(float start, float end) const;
    float GetViewHeight() const;
    float GetContentHeight() const;
    void SetScrollShare(float share); // 1 is the top; also while fingers can't scroll
    void StopScrolling();
    Routine ScrollDown(float seconds);

    Handle<SceneObject> _content, _touchCover;
    Handle<ScrollRect> _scrollRect;
    Handle<DungeonSelectMapDepth> _dungeonSelectMapDepth;
    Handle<DungeonSelectMapCursor> _dungeonSelectMapCursor;
    Handle<ModeChangeButton> _modeChangeButton;
    Handle<DungeonSelectMapOpenCutIn> _openCutIn, _hardcorePlaceOpenCutIn;
    Ref<const Template> _iconPref, _roadPref, _roadRedPref;
    Handle<SceneObject> _iconNode, _nextNode, _roadNode, _backNode, _frontNode;

    int64_t _mapId = 0;
    MstQuestDifficultyEnum _currentDifficulty{};
    std::optional<MapData> _mapData;
    Ref<LoadState<Template>> _backgroundLoadState, _frontLoadState;
    Handle<SceneObject> _backgroundObj, _frontObj;
    float _minContentHeight = 0;
};

} // namespace App
