#pragma once
#include "assets/LoadState.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Image.hpp"
#include "kit/marks/MissionIconList.hpp"
#include "map/StoryMap.hpp"
#include "map/widgets/DungeonSelectKeyCharaIcon.hpp"
#include "records/master/quest.hpp"
#include "ui/AppButton.hpp"
#include "ui/containers/Containers.hpp"

#include <optional>

namespace App
{

// A place on the story map, or something that waits on the way between two: templates/map/PlaceIcon.json. From the
// moment it is made on, it keeps how far the place is open.
class DungeonSelectMapPlaceIcon final : public QelComponent
{
public:
    using PlaceState = StoryMap::PlaceState;

    enum class IconType
    {
        Floor,
        Route // a balloon on the road
    };
    struct Setting
    {
        IconType Type = IconType::Floor;
        Ref<const MstMapPlaceRecord> PlaceRecord;
        Ref<const MstQuestRecord> QuestRecord;
        PlaceState PlaceIconState = PlaceState::Invisible;
        Handle<SceneObject> NextRoot; // below which the arrow to the next place hangs
        bool DispNext = false;
        Ref<const MstMapPlaceRecord> BranchRouteConditionPlace;
    };
    struct IconData
    {
        Ref<const MstMapPlaceRecord> CachePlaceRecord;
        Ref<const MstQuestRecord> CacheQuestRecord; // none leaves everything as it is here
        MstQuestElementTypeEnum QuestType{};
        IconType PlaceIconType = IconType::Floor;
        PlaceState PlaceIconState = PlaceState::Invisible;
        bool IsKeyCharaDungeon = false, IsSinDungeon = false;
        int64_t CharaId = 0; // whose dungeon it is
        Ref<const MstMapPlaceRecord> BranchRouteConditionPlace; // where the way forks; it has to be done first

        IconData() = default;
        explicit IconData(const Setting& setting);
    };

    Callback<void(Handle<DungeonSelectMapPlaceIcon>)> OnTapIcon;

    void Initialize(Setting setting);
    const Setting& GetSetting() const { return _setting; }
    const IconData* GetIconData() const { return _iconData ? &*_iconData : nullptr; } // none before Initialize
    bool IsRoute() const { return _setting.Type == IconType::Route; }
    int64_t GetPlaceId() const;
    PlaceState GetPlaceState() const { return _iconData ? _iconData->PlaceIconState : PlaceState::Close; }
    bool IsPlayable() const { return GetPlaceState() == PlaceState::Playable; }
    float GetIconHeightMargin() const { return std::max(_balloonObjHeight, _symbolObjHeight); }
    Vector2 GetMapPosition() const { return GetRect()->AnchoredPosition; }

    void SetPlaceState(PlaceState state); // without another look
    void SetButton(bool enable);
    void SetTapablePlace(Ref<const MstMapPlaceRecord> condPlace);
    void SetRouteClose();
    void SetNewMark(bool enable);
    void SetLockIcon(bool enable);
    void SetDispNext(bool enable); // whether the story goes on here
    void SetKeyCharaIconDisp(bool enable);
    void Dismiss() { GetSceneObject()->Destroy(); }

    void OnTapImpl();
    Routine PlaySelectAnim();
    Routine PlayRouteInAnim();
    void PlayRouteOutAnim();
    Routine PlayKeyCharaOpenAnim();
    Routine PlaySinPlaceOpenAnim();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDestroyed() override;

    void Show();
    void InitializeFloor();
    void InitializeRoute();
    void ShowPointMarkers();
    void ShowKeyChara();
    void ShowSymbol();
    void OnSymbolLoaded(const Ref<LoadState<Template>>& state);
    void ShowRouteSprite();
    void SetAchieveStar();
    void SetNext(bool enable);
    void ShowNewMark(Handle<SceneObject>& mark, SceneObject* parent, bool enable);
    Routine PlayOpenAnim(Ref<const Template> burst, Handle<SceneObject> parent);

    Handle<MissionIconList> _missionIconList;
    Handle<SceneObject> _root, _lock, _nullSymbolIcon;
    Handle<AppButton> _placeButton;
    Handle<SceneObject> _pointSymbolBlue, _pointNormalBlue, _pointSymbolRed, _pointNormalRed;
    Ref<const Template> _nextIconPrefab, _newMarkBadgePrefab;
    Handle<SceneObject> _nullNewMark, _balloonImageObj;
    Handle<ClipPlayer> _buttonAnimation; // "Default", "Disable", "Select", "DisableSelect"
    Handle<SpriteContainer> _routeIconSpriteContainer; // "Drama", "Treasure", "Battle"
    Handle<Image> _routeIconImage, _routeIconEffect;
    Handle<SceneObject> _battleParticle;
    Handle<ClipPlayer> _balloonAnimation; // "Default", "AppealLoop", "LoopToAppeal", "AppealOut"
    Handle<SceneObject> _nullKeyChara, _nullKeyCharaEffect, _nullKeyCharaNewMark, _nullSinEffect;
    Ref<const Template> _keyCharaIconPrefab, _keyCharaEffectPrefab, _sinEffectPrefab;

    std::optional<IconData> _iconData;
    Setting _setting;
    Ref<LoadState<Template>> _loadState; // of the symbol
    Handle<SceneObject> _symbolIconObj, _nextObj, _newMarkBadge, _keyCharaIconNewMark;
    Handle<DungeonSelectKeyCharaIcon> _keyCharaIcon;
    float _balloonObjHeight = 0, _symbolObjHeight = 0;
};

} // namespace App
