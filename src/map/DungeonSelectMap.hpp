#pragma once
#include "core/StateMachine.hpp"
#include "dialogs/Screen.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "kit/DungeonSelectMapTemporaryData.hpp"
#include "kit/marks/BondTeamGauge.hpp"
#include "kit/marks/CommonBanner.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "map/DungeonSelectMapBackData.hpp"
#include "map/widgets/DifficultyChangeButton.hpp"
#include "map/widgets/DungeonSelectMapCampButton.hpp"
#include "map/widgets/DungeonSelectMapOpenEffect.hpp"
#include "menus/side/CommonMainApInfo.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "quest/detail/QuestDetail.hpp"
#include "quest/QuestStartData.hpp"

namespace App
{

// The story map: one town of the main story with its places, and the way into their quests. When the player arrives it
// first plays what has opened since the last visit.
class DungeonSelectMap final : public Screen
{
public:
    bool IsIdle() const override { return _stateMachine.IsState(State::Idle); }

private:
    enum class State
    {
        Init,
        Wait,
        Loading,
        PrepareIdle, // what has opened, and what is explained
        Idle,
        Translate,
        ShowDetail,
        ToQuest,
        QuestSkip,
        Camp,
        Varnel,
        ShowDialog,
        CommonMenu,
        OpenMapEffect
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EachFrame() override;
    void OnTapBack() override;

    // ---- which map
    Routine UpdateInit();
    Routine UpdateWait();
    Routine UpdateLoading();
    void Initialize();
    void SetInitMapId();
    bool ChooseNewMap();
    void ShowMap(int64_t mapId, MstQuestDifficultyEnum difficulty);
    void SetInitPlace();
    void SetBanner();
    void UpdateMapDataUi();
    void UpdateLayerButtons(const MstMapRecord* map);
    void ReserveEffects(const MstMapRecord* map);
    Ref<const MstMapRecord> CurrentMap() const;
    void SaveLastSelect() const;
    void SetCurrentPlace(Handle<DungeonSelectMapPlaceIcon> icon);

    // ---- input
    Routine UpdateIdle();
    Routine UpdateTranslate();
    Routine UpdateShowDialog();
    Routine UpdateCommonMenu();
    void OnTapWorldLayer(bool isNext);
    void OnTapModeChange(const Ref<const MstMapRecord>& nextMap);
    void OnTapChangeDifficulty();
    void OnTapLayerSelect();
    void OnTapLayerSelectButton(const Ref<MapData>& nextMap, bool isNewBadge);
    void ShowDialog(const Callback<Routine()>& dialog); // only while nothing else goes on
    void OpenCommonMenu();
    void CloseCommonMenu();
    void OnTranslation(Way way);

    // ---- what lies over the map
    Routine UpdateCamp();
    Routine UpdateVarnel();

    // ---- quests
    Routine UpdateShowDetail();
    Routine UpdateToQuest();
    Routine UpdateQuestSkip();
    void SetMapPicturesActive(bool isActive);
    Handle<QuestDetail> GetQuestDetail();
    void SetUpQuestDetail();
    void OnTapPlaceIcon(Handle<DungeonSelectMapPlaceIcon> icon);
    void SelectPlace(Handle<DungeonSelectMapPlaceIcon> icon);
    void OnTapHide() { _stateMachine.Next(State::PrepareIdle); }
    void OnTapToQuest();
    void OnSkipQuest(int64_t useSkipTicket);
    void OnTapChangeDungeon(bool isPrev);
    Ref<QuestStartData> MakeQuestStartData() const;
    Routine TakeTreasure(Ref<QuestStartData> start);
    bool HasParty() const;
    bool IsQuestInterrupted(const MstQuestRecord* quest) const;

    // ---- what opens
    Routine UpdatePrepareIdle();
    Routine UpdateOpenMapEffect();
    bool IsOpenMapEffect() const;
    Routine OpenHardMapEffect();
    Routine OpenKeySinDungeonEffect();
    Routine SpawnHardcorePlaceEffect();
    Routine OpenNewPlace();
    Routine TellComingSoon(const MstQuestRecord* quest);
    Routine BlackInOut();
    void StartBlackInOut();
    Routine ShowLevelCapDialog();
    Routine ShowStoreReview();
    bool IsDisplayLayerSelectBtnNewBadge() const;
    void SetOverlayActive(bool isActive); // all that lies over the map for the player's hands

    // ---- what is explained
    Routine ShowTutorial();
    Routine ShowTutorialEquipWeapon();
    Routine ShowTutorialGoAbilityPanel();
    Routine ShowTutorialUpgradeWeapon();
    struct WayThroughMenu
    {
        MstTutorialMessageTypeEnum Message;
        MstHomeButtonTypeEnum Target;
        SceneDefine::StaticScene Scene; // where that leads
        bool GoesOnThere = false; // with the same tutorial
    };
    Routine LeadThroughMenu(WayThroughMenu way);
    static Routine WaitForTap(Answer<int> taps, int wanted);
    Routine AskAutoDismantle();
    Routine ShowKeyCharacterTutorial();
    Routine ShowAnotherTutorial();
    Routine ShowHardcorePlaceTutorial();
    Routine ShowDungeonClearGetBeginnerGachaTicketTutorial();
    Routine ShowImageIfDue(MstTutorialTypeEnum type);
    bool IsTutorialQuestHere(MstTutorialTypeEnum type) const;

    Handle<Label> _mapName;
    Handle<DungeonSelectMapBackData> _dungeonSelectMapBackData;
    Handle<DungeonSelectMapCampButton> _dungeonSelectMapCampButton;
    Handle<DungeonSelectMapOpenEffect> _dungeonSelectMapOpenEffect;
    Handle<DifficultyChangeButton> _difficultyChangeButton;
    Handle<BondTeamGauge> _bondTeamGauge;
    Handle<CommonMainApInfo> _headerApInfo;
    Handle<CanvasGroup> _screenCover;
    Handle<CommonBanner> _comBanner;
    Handle<AppButton> _backButton, _prevLayerButton, _nextLayerButton, _varnelButton, _layerSelectButton;
    Handle<SceneObject> _root; // all of the map; hidden while something else fills the screen
    Handle<SceneObject> _nullCanvas; // for what does
    Handle<SceneObject> _nullButton; // the buttons of the map
    Handle<SceneObject> _overlaySafeArea, _nullPlaceDetail;
    Handle<CommonMenuObject> _commonMenuObject;
    Handle<ClipPlayer> _2dRootAnimation; // "Out"
    Handle<SceneObject> _layerSelectBtnNewBadge, _layerSelectBtnLimitedDungeonBadge;
    Ref<const Template> _questDetailPrefab, _questSkipPrefab;

    StateMachine<State> _stateMachine{State::Init};
    DungeonSelectMapTemporaryData _entry; // until the player has seen the map
    int64_t _currentLayerId = 0, _currentMapId = 0;
    MstQuestDifficultyEnum _currentDifficulty = MstQuestDifficultyEnum::Origin;
    Handle<DungeonSelectMapPlaceIcon> _currentPlaceIcon;
    int64_t _currentPlaceId = 0; // the same; the icon goes before the screen is told of its own end
    Handle<QuestDetail> _questDetail;
    int64_t _useSkipTicket = 0; // so many, as chosen there

    // What is still to be played.
    int64_t _reserveOpenLayerEffectId = 0; // a new map
    bool _reserveOpenHardMap = false, _reserveHardcorePlaceEffect = false;
    std::vector<int64_t> _newOpenKeySinPlaceIdList;
    bool _isFading = false, _isEffectEnd = false; // to black and back, while a new map is shown
    int32_t _defaultMaxLevel = 0; // up to which people could grow when the player last looked

    std::optional<Way> _nextWay;
    State _nextState = State::Idle; // after a dialog
    Callback<Routine()> _dialog;
    SpriteManager::Load _bannerLoad;
};

} // namespace App
