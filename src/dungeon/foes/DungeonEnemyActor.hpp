#pragma once
#include "art/models/DungeonEnemyModelInfo.hpp"
#include "dungeon/figures/DungeonCharaActor.hpp"
#include "dungeon/foes/DungeonCharaStatusVfx.hpp"
#include "dungeon/foes/DungeonEnemyDefine.hpp"
#include "dungeon/foes/DungeonEnemySpawn.hpp"
#include "dungeon/foes/EncountInfo.hpp"
#include "records/master/enemy_names.hpp"

namespace App
{

class DungeonEnemyStatusIconList;

// A foe that walks about, and stands for everybody who fights beside it.
class DungeonEnemyActor final : public DungeonCharaActor
{
public:
    using ActionStatus = DungeonEnemyDefine::ActionStatus;
    enum class AnimType
    {
        Idle,
        Walk,
        Run,
        KnockBack
    };
    struct SetupData
    {
        int32_t SymbolNo = 0;
        float LifeTime = 0; // seconds until a rare one goes; 0 for all others
        float RimLightAddRate = 1, RimLightMulRate = 1;
        bool IsHide = false; // until it is called
        int32_t BaseLv = 0, TreasureEffectAddLv = 0;
        int64_t DungeonEnemyId = 0, EnemyId = 0;
        Vector3 StartPosition;
        Quaternion StartRotation;
        std::vector<DungeonEnemySpawn::EnemyRoutePoint> RoutePoints;
        std::vector<DungeonEnemySpawn::EnemySummon> SummonEnemys;
    };

    DungeonEnemyActor() : DungeonCharaActor(ActorGroup::Enemy) {}

    Callback<void(EncountInfo)> OnEncount;
    Callback<void(int32_t symbolNo, int32_t lv)> OnBAMessageTrigger; // a great one is near; once
    Callback<void(int32_t symbolNo)> OnEscapeMessageTrigger; // once

    void Setup(const SetupData& data);
    // Otherwise it never comes. One that belongs to no dungeon just stands there.
    bool IsSetupValid() const { return _enemyRecord && (_actionRuleRecord || _setupData.DungeonEnemyId == 0); }

    int32_t GetSymbolNo() const { return _setupData.SymbolNo; }
    int64_t GetEnemyId() const override { return _setupData.EnemyId; }
    MstDungeonEnemyMapIconEnum GetMapIcon() const;
    const Ref<const MstDungeonEnemyActionRuleRecord>& GetActionRuleRecord() const { return _actionRuleRecord; }
    const Ref<const MstEnemyRecord>& GetEnemyRecord() const { return _enemyRecord; }
    const SetupData& GetSetupData() const { return _setupData; }
    SceneObject* GetStatusIconTrans() const;
    int32_t GetLv() const;
    void AddTreasureEffectAddLv(int32_t addLv) { _setupData.TreasureEffectAddLv += addLv; }
    bool IsRareEnemy() const { return _setupData.LifeTime > 0; }
    bool IsBlackAlternative() const { return GetMapIcon() == MstDungeonEnemyMapIconEnum::BA; }
    void SetActionStatus(ActionStatus status) { _actionStatus = status; }
    ActionStatus GetActionStatus() const { return _actionStatus; }
    void SetStatusInfoObj(DungeonEnemyStatusIconList* signs); // it ends with the foe

    // ---- whether it is there. One that comes out can be touched a little before it is seen.

    bool IsHide() const { return _isHide; }
    bool IsEscape() const { return _isEscape; }
    bool IsStealth() const { return !IsDisplayModel(); }
    void HideAppear();
    void ReleaseHide();
    void Escape();
    bool CheckLifeTime(float seconds); // false when it is over
    void PlayAppearEffect(); // once, as the next
    void PlayEscapeEffect();

    // ---- who touches it

    bool EncountEnable() const { return !_isHide || _isHideAppear; }
    void EncountCancel(); // nobody, until play goes on
    void ResumeEncountCancel();
    bool CheckNearPlayer(float radius) const;
    Routine KnockBack(Vector3 direction, bool isDashAttack);

    // ---- motions

    void SetAnim(AnimType type);
    void SetIdleAnim() override { SetAnim(AnimType::Idle); }
    void SetRunAnim() override { SetAnim(AnimType::Run); }
    void ResetAnim() override;

private:
    static constexpr float HideReleaseLength = 2, DisplayMessageLength = 15, DisplayStatusIconLength = 25; // metres

    void OnAwake() override;
    void WhenDestroyed() override;
    Routine UpdateLoad() override;
    Routine UpdateExecute() override;
    void TakeModelInfo(DungeonEnemyModelInfo* info);
    bool IsTold() const; // a line at the edge still speaks of it
    void ExecRareEnemy();
    void ExecBlackAlternativeEnemy();
    void OnCameraLateUpdate();
    void UpdateAreaEffect();
    void OnTouch(Collider* other);

    SetupData _setupData;
    Ref<const MstEnemyRecord> _enemyRecord;
    Ref<const MstDungeonEnemyRecord> _dungeonEnemyRecord;
    Ref<const MstDungeonEnemyActionRuleRecord> _actionRuleRecord;
    Handle<DungeonEnemyModelInfo> _enemyModelInfo;
    Handle<DungeonEnemyStatusIconList> _statusIconList;
    Handle<DungeonCharaStatusVfx> _charaStatusVfx;

    ActionStatus _actionStatus{};
    MstDungeonAreaEffectEnum _areaEffect{}; // of the place where it stands
    Ref<const MstDungeonAreaEffectParamRecord> _areaEffectParam;
    int32_t _areaAddLv = 0;

    bool _isHide = false, _isHideAppear = false, _isEscape = false;
    bool _isBaMessageTrigger = false, _isBaActionStatusTrigger = false, _isRareActionStatusTrigger = false;
    bool _encountCancel = false;
    float _currentLifeTime = -1; // seconds
    Handle<SceneObject> _appearVfx, _escapeVfx;
};

} // namespace App
