#pragma once
#include "coast/WorldMapBackground.hpp"
#include "coast/WorldMapPlaceIcon.hpp"
#include "dialogs/TaskComponent.hpp"
#include "engine/ui/Gestures.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "kit/coast/WorldMapBanner.hpp"
#include "kit/coast/WorldMapDailyQuestInfo.hpp"

namespace App
{

// The map of the coast, which fingers move and enlarge, with the places that the player has found. When there are new
// ones it first shows them. It only tells what was tapped.
class WorldMap final : public TaskComponent
{
public:
    Callback<void(bool isShown)> OnSetHeader; // for the time of a presentation
    Callback<void(Ref<const MstWorldMapPlaceRecord>)> OnTapToSpot;
    Callback<void(Ref<const MstWorldMapEventPlaceRecord>)> OnTapToEventSpot;
    Callback<void()> OnTapQuestList;

    static Ref<const MstWorldMapRecord> GetMap(); // there is one

    void Open(bool showsNewPlaces);
    void Close();
    bool IsIdle() const override { return _isOpen && TaskComponent::IsIdle(); }

    void FocusPlace(const MstWorldMapPlaceRecord* place);
    void FocusDefaultSpot(); // on whatever is most interesting
    void Culling(); // shows the places that are on the screen

    Routine ShowTutorial(Ref<const MstWorldMapPlaceRecord> place); // until it is tapped

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EachFrame() override;

    // ---- what is there
    void ShowBanners();
    void CreateSpotIcon();
    Handle<WorldMapPlaceIcon> MakeIcon(const Ref<const MstWorldMapPlaceRecord>& place);
    void UpdateUi();
    void UpdateBadge();
    Handle<WorldMapPlaceIcon> FindIcon(const MstWorldMapPlaceRecord* place) const;
    Routine OpenEffect();
    Routine ShowNewPlace(Handle<WorldMapPlaceIcon> icon);
    Routine ShowOverlay();

    // ---- where the map lies
    void Pinch(float scale);
    void OnPinch(float growth);
    Routine Zoom(float to);
    void SetScrollEnable(bool isOn);
    Vector2 GetOffsetFor(Vector2 point, float height) const; // so that it lies that high above the view's middle
    Vector2 GetAreaPoint(WorldMapBackground::Area area) const;
    Routine MoveTo(Vector2 offset);

    Handle<SceneObject> _nullUi; // the controls; shown while they can be used
    Handle<SceneObject> _bannerRoot;
    std::vector<Handle<WorldMapBanner>> _worldMapBanners;
    Handle<WorldMapDailyQuestInfo> _worldMapDailyQuestInfo;
    Ref<const Template> _placeIcon;
    Handle<AppButton> _questListButton, _plusButton, _minusButton;
    Handle<AppButton> _touchBlock; // all of the screen, while new places are shown
    Handle<ClipPlayer> _openPlaceAnimation; // "In", "Default", "Out"
    Handle<ScrollRect> _scrollRect;
    Handle<SceneObject> _worldMapBack, _placeIconRoot; // the map, and the places on it
    Handle<WorldMapBackground> _worldMapBackground;
    Handle<Gestures> _quickPinch;
    Vector2 _pinchScaleRange{1, 2};

    std::vector<Handle<WorldMapPlaceIcon>> _worldMapPlaceIconList; // from the back to the front
    std::vector<Handle<WorldMapPlaceIcon>> _newOpenPlaceIconList; // hidden until they are shown
    float _pinchScale = 2;
    bool _isOpen = false, _isPinch = false, _isTap = false;
};

} // namespace App
