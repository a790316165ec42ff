#pragma once
#include "art/navigation/AppNavMeshBuilder.hpp"
#include "battle/BattleNews.hpp"
#include "battle/flow/BattleSettings.hpp"
#include "battle/flow/BattleStart.hpp"
#include "battle/flow/BattleTimeScale.hpp"
#include "battle/world/BattleCore.hpp"
#include "battle/world/MoveRange.hpp"
#include "core/actor/SerializedSingletonActor.hpp"
#include "core/StateMachine.hpp"
#include "engine/Reply.hpp"
#include "engine/SceneFields.hpp"
#include "ui/BackKey.hpp"

namespace App
{

// The course of one fight, from the loading of its scene to the last word: both sides come, turns follow each other
// until one side has fallen, and the mode gets the result. The rules stand in BattleWorld; widgets hear BattleNews.
class NormalBattleSystem final : public SerializedSingletonActor<NormalBattleSystem>
{
public:
    enum class State
    {
        Idle,
        Init, // loads, and places the party
        InitEnemy, // brings in enemies, and sees whether it is over
        Ready, // waits for the mode
        Start,
        InitTurn,
        InTurn,
        FinishTurn,
        Result,
        Finalize,
        Finish,
        InterruptSkill // somebody's last one
    };

    NormalBattleSystem() : SerializedSingletonActor(ActorGroup::System) {}

    std::string ReturnActiveSceneName; // where the mode goes on
    BattleSettings Settings;
    BattleTimeScale TimeScale;

    // ---- the course: NormalBattleSystem.cpp

    State GetState() const { return _stateMachine.Current(); }
    bool IsReady() const { return GetState() == State::Ready; }
    bool IsStartState() const { return GetState() == State::Start; }
    bool IsInAction() const { return GetState() == State::InTurn; }
    bool IsResult() const { return GetState() == State::Result; }
    bool IsFinish() const { return GetState() == State::Finish; }
    bool IsBattleFinished() const { return IsResult() || GetState() == State::Finalize || IsFinish(); }
    bool IsGameState() const;
    bool IsFinishTurn() const;
    void PlayBattle();
    Routine Unload();
    void OnGiveUp();
    void SetOverlayImageEnable(bool isShown); // covers the whole picture
    void SetSystemPause(bool isPaused) { _systemPause = isPaused; } // holds the end of each turn
    bool IsPlayBattle() const { return _playBattle; }
    void CreateBattlePause(); // opens the menu, where there may be one now
    void SetTutorial(MstTutorialTypeEnum tutorialTypeEnum); // the prologue's fights leave nothing to chance
    static bool IsBattlePause() { return BattleNews::IsHeld(BattleNews::Show::Pause); }

    // ---- turns: Turns.cpp

    static CharacterActor* ActiveCharacter(); // whose turn it is, or who comes next; none without a fight
    std::vector<CharacterActor*> ActiveOrder() const;
    bool IsExistTurn() const;
    void SortOrder();
    void UpdateActiveOrder();
    void SetActiveCharacter(CharacterActor* character);
    void SetActiveSkill(); // the one that it aims with
    static void SetFollowCameraActive(const CharacterActor* character); // of nobody else
    void CreateActiveOrderList(); // it is shown from now on; a second time changes nothing
    void UpdateMoveRange(bool forcibly);

    // ---- enemies that come later: EnemySets.cpp

    int32_t EnesetIndex() const { return _enesetIndex; } // of the next set
    const std::vector<EnemySetData>& AdditionalEnemySetDatas() const { return _additionalEnemySetDatas; }
    bool IsRestEneset() const;
    Routine InstantiateEneset(); // the next one, all at once
    Routine InstantiateAllEnemy(); // one after the other, as long as a whole set has room
    // `summoner` may be none; with the flag the first one stands where that one did.
    Routine SpawnEnemySetInt(EnemySetData set, Handle<CharacterActor> summoner, int32_t initialTurnPoint,
        bool isBirdViewCamera, bool isSamePosition);
    Routine InfoChangeAction(); // tells who has changed its mind

    // ---- the player, and auto battle: PlayerInput.cpp

    bool IsEnableUserInput() const;
    bool IsUserInput() const { return _isUserInput.value_or(false); }
    void SetUserInput(bool isEnabled);
    void UpdateUserInput() { SetUserInput(IsEnableUserInput()); }
    bool IsCharacterTurnWait() const;
    int32_t RestBp() const; // what the active one has left, and what its skill costs
    int32_t ActiveBp() const;
    bool AutoMove(); // it walks into reach; false when it is there, or can't come nearer
    bool SetLockOnTarget(EntityActor* target);
    void ReserveSkill(const Ref<const MstSkillRecord>& skill, const CharacterActor* user);
    void FinishTurn();
    CharacterActor* GetHealTarget() const { return ActiveCharacter(); }
    void InvokeHeal(CharacterActor* target); // with a flask
    bool IsAutoBattle() const { return Settings.IsAuto; }
    void SetAutoBattleEnable(bool isEnabled);
    void ApplySpeed() { TimeScale.SetSpeed(Settings.TimeScale()); }

    // ---- words across the screen

    Routine WaitForBattleInfoWindow(std::string small, std::string large, float seconds,
        BattleNews::InfoColor color = BattleNews::InfoColor::Normal);
    Routine WaitForBattleInfoWindowWithCamera(std::string large, Handle<CharacterActor> character);
    Routine UpdateInterruptSkillInt();
    bool IsInterruptSkill(const CharacterActor* character) const; // it uses one, or is about to

    // ---- whom skills were meant for

    void SetLastAttackedActor(const EntityActor* target);
    EntityActor* LastAttackedActor() const; // none once it has fallen
    void SetCommonLockOnTarget(const EntityActor* target); // of the whole party; an enemy
    EntityActor* CommonLockOnTarget() const;

private:
    void OnAwake() override;
    void OnStart() override;
    void WhenDestroyed() override;
    void UpdateOwn();

    Routine UpdateInit();
    Routine UpdateInitEnemy();
    Routine UpdateStart();
    Routine UpdateInitTurn();
    void EnterInTurn();
    Routine UpdateInTurn();
    void ExitInTurn();
    Routine UpdateFinishTurn();
    Routine UpdateResult();
    Routine UpdateFinalize();
    Routine UpdateInterruptSkill();
    void End(BattleConstants::BattleResultEnum result);
    std::optional<BattleConstants::BattleResultEnum> JudgeSides() const;
    std::optional<BattleConstants::BattleResultEnum> Judge() const; // none while it goes on
    void OnBackKey(); // before the fight has begun, and after it, the menu waits for its button
    void OnBackground(bool isBehind);
    static void PlayNormalBgm();
    static void SpawnParty();
    static void InitTurnPoints();
    Routine PlayTutorial();
    static void InitializeTimer();
    Routine UpdateInitialDamage();
    static Reply<ContinueOffer::ResultData> AskToContinue();
    Routine Continue(ContinueOffer::ResultData answer);
    static Routine PlayInterruptSkill(Handle<CharacterActor> attacker, InterruptSkillData data);
    void RebuildOrder();
    Routine UpdateInitialStatusEffect();
    Routine PlaceEnemies(
        EnemySetData set, Handle<CharacterActor> summoner, int32_t initialTurnPoint, bool isSamePosition);
    bool DoesTurnGoOn() const;
    void WhenActiveChanged();
    void TellWave();

    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_overlayImage, _moveRange, _uiInAnimation)); }

    StateMachine<State> _stateMachine{State::Idle};
    Handle<SceneObject> _overlayImage;
    Handle<MoveRange> _moveRange;
    Handle<ClipPlayer> _uiInAnimation; // "In", with the opening
    AppNavMeshBuilder _navMeshBuilder;
    bool _isOrderShown = false;
    BackKeyUtil _backKey;
    Handle<BattleStart> _battleStart; // until the first turn
    bool _playBattle = false, _systemPause = false, _giveUp = false;
    std::optional<bool> _isUserInput;
    int32_t _enesetIndex = 0;
    std::vector<EnemySetData> _additionalEnemySetDatas;
    std::vector<InitialStatusEffect> _initialStatusEffects; // that are still to come
    InterruptSkillData _currentInterruptSkillData;
    Handle<EntityStatus> _lastAttackedActor, _commonLockOnTarget;
    Handle<EntityStatus> _watched; // whose parameters the move range follows
    float _moveRangeValue = 0;
};

} // namespace App
