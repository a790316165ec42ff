#pragma once
#include "art/actor/ActorController.hpp"
#include "art/models/ObjectPoolManager.hpp"
#include "battle/figures/EnemyActor.hpp"
#include "battle/figures/PlayerActor.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "battle/world/BattleCameras.hpp"
#include "battle/world/BattleEffects.hpp"
#include "battle/world/BattleInterludes.hpp"
#include "core/actor/SerializedSingletonActor.hpp"

namespace App
{

class BattleField;
class BattleStart;
class BattleFormation;
class BattleFormationSet;
class HexArea;

// The battle's world in its scene: figures for everybody who takes part, and whatever shows them. All that a scene may
// fill in can be missing: then the fight runs unseen.
class BattleCore final : public SerializedSingletonActor<BattleCore>,
                         public BattleWorld,
                         public BattleCameras,
                         public BattleEffects,
                         public BattleInterludes
{
public:
    enum class OverDriveSceneMode
    {
        None,
        TimeLine, // a scene plays
        Damage // its blow lands
    };

    BattleCore() : SerializedSingletonActor(ActorGroup::System) {}

    // ---- the figures, from their start until their objects go

    Event<EntityActor*> OnEntitySpawned, OnEntityDespawned;
    void NotifyEntitySpawned(EntityActor* entity);
    void NotifyEntityDespawned(EntityActor* entity);
    const std::vector<Handle<EntityActor>>& Entities() const { return _entities; }
    std::vector<CharacterActor*> Characters() const;
    bool CheckAllIdle() const; // nobody alive does anything
    Routine WaitForAllIdle();
    bool IsInDamageArea(const CharacterActor& attacker) const; // anybody
    // Who strikes out of turn once `attacker` has used a skill on `target`, with the ability that lets them: whom it
    // hit, and its friends. No fight asks for either.
    using Strikers = std::vector<std::pair<Handle<CharacterActor>, Ref<AbilityElementData>>>;
    Strikers GetCounterCharacterActors(const CharacterActor* attacker) const;
    Strikers GetPursuitCharacterActors(const CharacterActor* attacker, const EntityActor* target) const;
    bool IsInCautionArea(const EntityActor& target) const; // of somebody's skill that gives a warning

    // ---- what they need, asked for before the fight: Loading.cpp. ObjectPoolManager tells when it is there.

    static void LoadPlayers(const ClientPartyData& party);
    static void LoadEnemySet(const EnemySetData& set); // with those that they may call
    static void LoadEnemy(const EnemySetData::EnemyData& enemy);
    static void SetUpVfx();
    Routine Load(); // all of it, and the field; nothing when nobody would be seen
    bool IsSeen() const { return _playerActor != nullptr; }

    // ---- their places: Spawning.cpp. None where there is no room.

    PlayerActor* SpawnPlayer(MstPartyUnitPositionEnum position, const Ref<ClientPartyUnitData>& unit);
    EnemyActor* SpawnEnemy(const EnemySetData::EnemyData& enemy);
    EnemyActor* SpawnEnemy(const EnemySetData::EnemyData& enemy, const SceneObject& place); // where somebody stood
    Handle<BattleField> Field;
    void CreateBattleFormation(); // of the party's main spirit
    Vector3 Offset() const { return {0, Setting->OffsetY, 0}; } // of the field in the scene
    Vector3 GetEnablePosition(Vector3 position) const; // the nearest one where somebody can stand
    bool IsEnablePosition(Vector3 position) const;
    Vector3 GetFieldPosition(Vector3 position, float room = 0) const; // the nearest one so far from the rim
    // Nobody else is in the way. Whoever comes up to a target gets closer to that than to others.
    bool IsFreePosition(Vector3 position, const EntityActor& who, const EntityActor* target = nullptr) const;
    bool IsFree(Vector3 place, float radius) const; // nobody stands there who needs the room
    std::optional<Vector3> GetFreePlace(Vector3 near) const; // the nearest one for something new
    std::optional<Vector3> GetLocalLimitPos(
        const MstSkillRecord& skill, int32_t offset, int32_t expansion) const override;

    // ---- what is shown

    App::ActorController ActorController; // of taps and the stick
    void SetHitSignCount(int32_t count) { _hitSignCount = count; }
    void DestroyLater(SceneObject* object, float seconds) { Run(WaitAndDestroy(object, seconds)); }
    void SetOverDriveSceneMode(OverDriveSceneMode mode);
    bool IsCutScene() const { return _overDriveSceneMode != OverDriveSceneMode::None; }
    void SetDispNormal(bool isShown) const; // the controls
    void SetDispCommon(bool isShown) const; // what stays during a blow of overdrive
    float FlyTextScale() const { return IsInitialDamage ? 2.5f : IsCutScene() ? 1.5f : 1; }
    bool IsInitialDamage = false; // it is dealt just now
    SceneObject* CharacterRoot() const { return _characterRoot; }
    SceneObject* ObjectRoot() const { return _objectRoot; }
    SceneObject* UiRoot() const { return _uiRoot; }
    SceneObject* CharacterUiRoot() const { return _characterUiRoot; }
    SceneObject* OpeningCutSceneRoot() const { return _nullOpeningCutScene; }
    BattleStart* CreateBattleStart();
    static void OpenBreakInfoWindow(const EntityActor* target); // what breaks it, if anything does
    Routine CreateInitialDamage(InitialDamage damage);
    Routine AddTurnCount(int32_t add); // of the leader's, which count; whoever shows them may count down
    bool InvalidSkill = false; // nobody may use one just now
    // A window that the app brings along: T::TemplatePath. None when it doesn't.
    template <class T>
    static Handle<T> Create(SceneObject* root)
    {
        return ObjectPoolManager::CreateResourcesComponent<T>(T::TemplatePath, root);
    }

    // ---- a start that can be skipped

    void OnClickSkip();
    void SetSkipEnable(bool isShown); // never again once it was asked for
    bool IsSkip() const { return _isSkip; }
    void ResetSkip() { _isSkip = false; }

private:
    void Bind(SceneFields& fields) override;
    void OnStart() override;
    void UpdatePhase();
    static Routine WaitAndDestroy(Handle<SceneObject> object, float seconds);
    EnemyActor* SpawnEnemyAt(const EnemySetData::EnemyData& enemy, Vector3 place, Vector3 ahead);
    std::optional<Vector3> GetPlayerPlace(MstPartyUnitPositionEnum position, const ClientPartyUnitData& unit);
    HexArea* GetSpawnArea(ActorGroup group, BattleConstants::EncountType type); // any on its side
    HexArea* GetSpawnArea(Vector3 place) const; // the nearest free one
    Vector3 GetPlaceInRow(size_t index, float away) const;
    template <class F>
    Strikers FindStrikers(ActorGroup group, const CharacterActor* attacker, F&& abilitiesOf) const;
    void ShowOverDrivePoints(EntityStatus* status, int32_t points);
    template <class T>
    T* SpawnEntity(const Ref<const Template>& source, const std::string& name, Vector3 place, Vector3 ahead);
    template <class T, class S>
    T* Enter(T* figure, const Ref<S>& status); // takes part from now on

    std::vector<Handle<EntityActor>> _entities;
    Ref<const Template> _playerActor, _enemyActor;
    Ref<const Template> _battleStart;
    Handle<SceneObject> _characterRoot, _objectRoot, _uiRoot, _characterUiRoot;
    Handle<SceneObject> _nullBattleStart, _nullOpeningCutScene;
    Handle<SceneObject> _buttonSkip, _buttonFullScreenSkip;
    int32_t _shownPhaseNo = 0;
    std::vector<Handle<SceneObject>> _nullNormal, _nullCommon;
    Handle<BattleFormationSet> _battleFormationSet;
    Handle<BattleFormation> _battleFormation;
    std::vector<Handle<HexArea>> _hexAreas; // everywhere below the objects' root
    OverDriveSceneMode _overDriveSceneMode{};
    bool _isSkip = false;
};

} // namespace App
