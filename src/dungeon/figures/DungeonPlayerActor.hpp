#pragma once
#include "art/actor/ActorController.hpp"
#include "dungeon/figures/DungeonActionCollision.hpp"
#include "dungeon/figures/DungeonCharaActor.hpp"
#include "dungeon/figures/DungeonStaminaData.hpp"
#include "hub/party/ClientPartyData.hpp"

namespace App
{

class DungeonPlayerStatusIconList;
class DungeonStaminaGauge;

// Who leads the crew, and whom the player steers.
class DungeonPlayerActor final : public DungeonCharaActor
{
public:
    struct SetupData
    {
        int64_t CharaId = 0, StyleId = 0, WeaponId = 0, SkillId = 0;
        Vector3 StartPosition;
        Quaternion StartRotation;
    };
    enum class AnimType
    {
        Idle,
        Run,
        Attack,
        AttackDash
    };
    enum class MoveType // who says where it goes
    {
        Manual,
        AutoToGoal, // the run to the exit, or through the map
        AutoToOther // a place that was tapped on the map
    };

    DungeonPlayerActor() : DungeonCharaActor(ActorGroup::Player) {}

    void Setup(const SetupData& data); // also when somebody else leads from now on
    int64_t GetCharaId() const override { return _setupData.CharaId; }
    int64_t GetStyleId() const { return _setupData.StyleId; }

    // ---- motions; 0 is the coat's own one

    void SetAnim(AnimType type);
    void SetIdleAnim() override { SetAnim(AnimType::Idle); }
    void SetRunAnim() override { SetAnim(AnimType::Run); }
    void ResetAnim() override;
    bool IsAttackFinished() const;
    void OverrideIdleSubId(int32_t subId) { _overrideIdleSubId = subId; }
    void OverrideRunSubId(int32_t subId, float speedRate);

    // ---- ways

    struct Speed
    {
        float Walk = 0, DashRate = 1; // metres a second
    };
    Speed GetSpeed() const;
    void SetSpeedRate(float rate); // of dashes
    void AddSpeedRate(float rate);
    std::optional<Vector3> SetNavMove(Vector3 target, NavMove how) override;
    void ResetNavMove() override;
    void BackupNavMovePosition(); // while something else goes on
    void RestoreNavMovePosition();
    Vector3 GetLookDirection() const { return GetTransform()->ForwardDirection(); }

    bool IgnoreInput = false; // the stick turns nobody
    bool UpdateController(ActorController& controller, MoveType& moveType); // a step; whether something was in the way
    void ResetRotation(const ActorController& controller) { controller.ResetRotation(GetSceneObject()); }
    bool IsDash() const { return _latestDashInput; }
    void ResetDash() { _latestDashInput = false; }

    // ---- whether it has stood still for a moment

    void ResetStableIdleTimer();
    void RestartStableIdleTimerWithoutFirst();
    bool IsStableIdle() const;

    // ---- foes don't see it

    bool IsInvisible() const { return _invisibleTime > 0; }
    void SetInvisibleTime(float seconds); // 0 takes only the sign of it away
    void AddInvisibleTime(float seconds);

    // ---- its breath, and where its blow hits

    DungeonStaminaData Stamina;
    void SetStaminaGauge(DungeonStaminaGauge* gauge);
    void CreateActionCollision();
    void SetActionCollisionPos() { _actionCollision.SetPosition(GetSceneObject()); }
    void DestroyActionCollision() { _actionCollision.Destroy(); }
    bool IsActionCollisionEnabled() const { return _actionCollision.IsEnabled(); }

    // ---- what hangs on it

    void SetStatusInfoObj(DungeonPlayerStatusIconList* icons);
    void SetDisplayDirectionArrow(bool isShown);
    void SetLockDisplayArrow(bool isLocked) { _lockChangeDisplayArrow = isLocked; }
    void SetDirectionArrowAuto(); // another one while it walks by itself
    void PlayMiasmaEff();
    void PlayRippleEff();
    void PlayOdorEff();
    void RemoveOdorEff();
    SceneObject* GetPreemptiveAttackEffect(SceneObject* parent) const; // a new one

private:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void WhenEnabled() override;
    void WhenDestroyed() override;
    void PrepareEvents(AnimationCallback& events) const override;
    void UpdateOwn();
    Routine UpdateLoad() override;
    Routine UpdateExecute() override;
    void OnCameraLateUpdate();
    void PlayEffectAt(Handle<SceneObject>& effect, MstDungeonCharaCommonVfxTypeEnum type, SceneObject* place);

    SetupData _setupData;
    Ref<const MstDungeonPlayerParamRecord> _paramRecord;
    Handle<DungeonPlayerStatusIconList> _statusIconList;
    Handle<DungeonStaminaGauge> _staminaGauge;
    DungeonActionCollision _actionCollision;
    std::optional<Vector3> _backupNavMoveDestPos;
    std::optional<double> _stableIdleSince; // real time; none until it has moved
    bool _timerStart = false;
    bool _latestDashInput = false;
    float _dashRate = 1, _overrideRunSpdRate = 1;
    int32_t _overrideIdleSubId = 0, _overrideRunSubId = 0;
    float _invisibleTime = 0; // seconds

    Handle<SceneObject> _objDirArrowRoot, _objDirArrowAuto, _objDirArrowNormal;
    bool _lockChangeDisplayArrow = false;
    Handle<SceneObject> _rippleEff, _miasmaEff, _odorEff;
};

} // namespace App
