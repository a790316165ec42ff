#pragma once
#include "core/SceneDefine.hpp"
#include "core/SceneLoader.hpp"
#include "core/StateMachine.hpp"
#include "dialogs/Screen.hpp"
#include "engine/Reply.hpp"
#include "ui/AppButton.hpp"
#include "ui/BackKey.hpp"
#include "ui/input/Screen3DTouch.hpp"
#include "wall/WallDefenseSystem.hpp"

namespace App
{

class CommonMenuObject;
class DungeonEnemyActor;
class DungeonPartyUnitActor;
class EventCmnFooter;
class EventTopPeriod;
class QuestDetail;
class WallDefenseBattleResult;
class WallDefenseComInfoSpiritBuff;
class WallDefenseCutin;
class WallDefenseHeader;
class WallDefenseMainSelect;
class WallDefenseParty;
class WallDefenseTargetList;
class WallDefenseWaveInfo;
class WorldMapBanner;

// Leads through the storm: what has happened is shown first, then the player browses, and whatever opens from there
// leads back. A source for each subject: the way in and out (WallDefenseSequence.cpp), the field behind it all (Field),
// waves (Waves), what the buttons open (Windows), the fight (Battle), what has happened (Results).
class WallDefenseSequence final : public QelComponent
{
public:
    enum class State
    {
        Idle,
        Init,
        GetInfo,
        OpeningDrama,
        Notify,
        MainSelect,
        TargetList,
        Reload,
        ReloadAll,
        QuestDetail,
        ConfirmDialog,
        Battle,
        RequestFriend,
        RewardLogDialog,
        ShowRanking,
        HowToPlay,
        PartyEdit,
        ApRecover,
        EliminationReport,
        TranslateScene,
        WaveStart,
        WaveEnd,
        EventEnd
    };
    enum class HelpNotifyExtractOption
    {
        OnlySuccess,
        ExcludeSuccess
    };

    void Initialize(); // once the model knows which storm it is
    void RequestGetInfo(); // the app is in front again: what is shown may be old
    void SetDisplayOverlayCanvas(bool enable);

    // What is new, out of a list: those that are gone, the greatest first; or calls for help, then what became of
    // waves.
    static WallDefenseSystem::Notifications ExtractHelpNotification(
        const WallDefenseSystem::Notifications& notifications, HelpNotifyExtractOption option);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override { _backKey.Pop(this); }
    void EachFrame() override { _stateMachine.Update(); }

    // ---- the way in

    Routine UpdateInit();
    Routine UpdateGetInfo();
    Routine UpdateOpeningDrama();
    Routine UpdateNotify();
    void ShowBadges();

    // ---- browsing

    static Handle<WallDefenseSystem> Model() { return WallDefenseSystem::Instance(); }
    static bool IsBrowsing(State state);
    void ShowMainSelect(bool isShown);
    Routine UpdateMainSelect();
    void EnterTargetList();
    Routine UpdateTargetList();
    Routine UpdateReload();
    Routine UpdateReloadAll();
    WallDefenseTargetList* TargetList(); // made when it is first asked for

    // ---- the way out

    Routine UpdateTranslateScene();
    Routine UpdateEventEnd();
    void LeaveFor(Way way);
    bool IsEventOver() const;
    Routine CheckAnswer(int32_t resCode); // the state goes on only after a good one
    Routine CheckInfo(int32_t resCode); // the same for how the storm stands, which may be that it is over
    static Routine ShowMessage(MstMessageTypeEnum message);

    // ---- the screen

    void ShowAll(bool isShown); // with the field behind it
    void SwitchDisplayOverlayObjects(bool isMain);
    // Nobody leaves while the field loads, somebody comes over the wall or the server tells how the wave stands: it
    // does so once.
    void SetEnableTransition(bool enable) { _isDisabledTransition = !enable; }
    void OpenCommonMenu();
    void CloseCommonMenu();
    void OnTranslation(Way way);

    // ---- the field

    enum class FieldStatus
    {
        Unload,
        Normal,
        Wave
    };

    Routine LoadField();
    std::string ChooseWeather(const WallDefenseTargetData* target);
    Routine ReSpawnCharacters(); // after a fight, which lets go of them
    Routine SpawnPlayerActor();
    Routine SpawnCompanion(Ref<WallDefenseTargetData> target); // whoever has called for help, or a watchman
    Routine SpawnEnemyActor(int64_t enemyId);
    Handle<DungeonPartyUnitActor> CreatePerson(int64_t styleId, SceneObject* mark) const;
    Handle<DungeonEnemyActor> CreateFoe(int64_t enemyId, SceneObject* mark) const;
    void ResetAnimActors();
    void ShowField(bool isShown);
    void SetSelectCamera(bool isOn); // looks at the foes
    void OnTapField(SceneObject* hit);

    // ---- waves

    static bool IsAnnounced();
    void PrepareGaugeUpEffect();
    Routine WaitForGaugeUpEffect();
    Routine CheckWaveIfAsked();
    Routine CheckWaveInfo();
    Routine UpdateWaveStart();
    Routine UpdateWaveEnd();
    Routine PlayWaveEndCutIns(Ref<const MstWdWaveScheduleRecord> wave);

    // ---- what the buttons open

    void SetupFooter();
    void SetupStoryEventBanner();
    bool IsMainSelectIdle() const;
    void OpenFromMainSelect(State state);
    void OnClickBack();
    void OnClickCutInSkip();
    void OnClickFrontTapArea();
    void OnClickMission();
    void OnClickTrade();
    void OnClickStoryEventBanner();
    void OnClickSpiritBuffInfoButton();
    void OnClickStaminaRefill();
    void OnClickParty(int32_t partyNo);
    void OnTapReload(int64_t id);
    void OnTapReloadAll();
    void RequestFriend(int64_t userId, int64_t styleId);
    Routine UpdateRequestFriend();
    Routine UpdateRewardLogDialog();
    Routine UpdateShowRanking();
    Routine UpdateHowToPlay();
    Routine UpdatePartyEdit();
    Routine UpdateApRecover();
    Routine UpdateEliminationReport();

    // ---- the fight

    bool IsQuestDetailReady() const;
    Routine UpdateQuestDetail();
    Routine UpdateConfirmDialog();
    Routine UpdateBattle();
    Reply<Ref<BattleBasicData>> EnterBattle();
    Routine PlayBattle(Ref<BattleBasicData> battle);
    void ShowBattleResult();

    // ---- what has happened. Presentations stand below `root`, profiles below `rootProfile`: here, or in a fight.

    Routine WaitForHelpNotifications(Handle<SceneObject> root, Handle<SceneObject> rootProfile);
    Routine ShowNotification(
        Ref<WalldefenseHelpNotification> news, Handle<SceneObject> root, Handle<SceneObject> rootProfile);
    Routine WaitForCutIn(Handle<WallDefenseCutin> cutIn);
    Routine ShowRelief(
        Ref<WalldefenseHelpNotification> call, Handle<SceneObject> root, Handle<SceneObject> rootProfile);
    Routine ShowWin(Ref<WalldefenseHelpNotification> victory, Handle<SceneObject> root);
    Routine ShowMissionProgress(Ref<WalldefenseHelpNotification> victory, Handle<SceneObject> root);
    Routine WaitForInvasionCutIn(int64_t enemyId);
    bool CheckUpdateHighestRanking();
    Routine WaitForResultRanking();
    Routine OpenEliminationReport(Handle<SceneObject> root, bool force);

    Handle<SceneObject> _root, _uiOverlayCanvas; // all of the screen; what gives way to presentations
    std::vector<Handle<SceneObject>> _uiMainOverlayObjects, _uiSubOverlayObjects; // either these or those
    Handle<SceneObject> _cutInRoot, _waveEndCutInRoot, _nullResultRanking, _questDetailRoot, _nullTargetList,
        _nullWindowMainOverlay, _nullWindowSubOverlay; // where things open
    Handle<SceneObject> _nullHeader, _badgeRewardLog, _badgeMission;
    Handle<Screen3DTouch> _fieldTouch;
    Handle<AppButton> _buttonBack, _buttonCutInSkip, _frontTapArea;
    Handle<WallDefenseHeader> _wallDefenseHeader;
    Handle<WallDefenseMainSelect> _wallDefenseMainSelect;
    Handle<WallDefenseWaveInfo> _wallDefenseWaveInfo;
    Handle<WallDefenseParty> _wallDefenseParty;
    Handle<EventCmnFooter> _eventCmnFooter;
    Handle<EventTopPeriod> _eventPeriod;
    Handle<WorldMapBanner> _storyEventBanner;
    Handle<CommonMenuObject> _commonMenu;
    Ref<const Template> _charaActor, _enemyActor;

    StateMachine<State> _stateMachine{State::Idle};
    State _next = State::Idle; // where a window leads back to
    Way _way = SceneDefine::StaticScene::Title; // the one that is taken next
    int64_t _exchangeId = 0; // that the shop opens
    bool _isShowCommonMenu = false, _isDisabledTransition = false, _hasStoryEvent = false;
    bool _isSkipMainSelect = false, _isReloadedAll = false; // the next way in leads to the foes, and says so
    bool _isToHome = false; // a wave was lost
    BackKeyUtil _backKey;

    Handle<WallDefenseTargetList> _targetList;
    int64_t _targetId = -1; // chosen there
    int64_t _reloadId = 0;
    Handle<App::QuestDetail> _questDetail;
    Handle<WallDefenseBattleResult> _battleResult; // of the last fight, until its scene goes
    Handle<WallDefenseComInfoSpiritBuff> _spiritBuffInfo;
    int64_t _friendRequestUserId = 0, _friendRequestStyleId = 0;

    FieldStatus _fieldStatus = FieldStatus::Unload;
    SceneLoader _fieldScene;
    Ref<WallDefenseTargetData> _currentFieldTargetData; // that the field shows
    Handle<DungeonPartyUnitActor> _playerActor, _friendActor;
    Handle<DungeonEnemyActor> _watchmanActor, _foeActor;

    List<Ref<EventItemData>> _eventItemDataList; // the player's, before the last news, as is the next
    List<Ref<StoryTourInfo>> _storyTourInfoList;
    bool _isSkipCutIn = false, _isSkipWaveInfo = false; // a tap cuts them short
    bool _isShowResultRanking = false, _invasionCutin = true; // they are due
    bool _isWaveEnd = false;
    Time _waveEndTime;
    int64_t _waveEndApostleCount = 0;
    List<int64_t> _mvpStyleList = List<int64_t>::Empty(); // who has beaten the greatest foes
    int32_t _newDestroyApostleCount = 0; // since the player last looked
    bool _isRequestWaveCheck = false, _isRequestNotify = false;
    State _waveCheckedState = State::MainSelect; // where the check was made
};

} // namespace App
