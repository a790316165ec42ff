#pragma once
#include "art/actor/ActorController.hpp"
#include "core/StateMachine.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/figures/IDungeonActorCtrl.hpp"
#include "dungeon/hud/MenuIcons.hpp"

namespace App
{

// The player's hand: stick, buttons, and the crew's own sense of where it is going.
class DungeonPlayerCtrlManual final : public IDungeonActorCtrl
{
public:
    enum class State
    {
        Init,
        Idle,
        Move,
        Attack
    };
    using MoveType = DungeonPlayerActor::MoveType;

    bool EnableCameraUpdate = true; // the view leans towards where it walks
    bool ForceAttackFinish = false; // the blow that goes on is cut short

    void Init(Handle<DungeonCharaActor> actor) override;
    void Clear() override { _actor = nullptr; }
    void Update() override;
    void Pause(bool isPaused) override; // it goes on by itself a moment later
    bool IsPause() const override { return _pause; }
    std::optional<Vector3> Move(Vector3 target, DungeonCharaActor::NavMove how) override;
    void Stop() override;
    void Dash(bool isOn) override;

    DungeonPlayerActor* GetPlayerActor() const;
    bool IsMove() const { return _stateMachine.IsState(State::Move); }
    bool IsAttack() const { return _stateMachine.IsState(State::Attack); }
    bool IsManual() const { return _moveType == MoveType::Manual; }
    bool IsAutoToGoal() const { return _moveType == MoveType::AutoToGoal; }
    void SetMoveType(MoveType type) { _moveType = type; }
    void SetMoveManual();
    std::optional<Vector3> SetAutoToOther(Vector3 target, bool isQuick);
    Vector3 GetLastMoveDirection() const { return _actorController.GetLastMoveDirection(); }

    // ---- blows: PlayerAttack.cpp

    void Attack(bool isOn) override;
    void SetEncountEnemyFlag(bool isOn); // a foe was met: the blow doesn't end by itself
    void ResetAttack();
    void ResetDashAttack(bool collisionDestroy);
    Vector3 GetDashAttackDirection() const; // towards a foe that is ahead and near enough

    // ---- the run by itself: PlayerAutoRun.cpp

    enum class PathType
    {
        Goal,
        Key,
        Treasure,
        EventArea,
        Locator
    };
    struct GoalAndKeyPathData
    {
        Vector3 Position;
        int64_t AutoRunNo = 0; // the order of the map; the exit comes last
        PathType Type{};
        bool IsAutoTarget = false, IsSearchTarget = false; // on the way out, on a search
    };
    const std::vector<GoalAndKeyPathData>& GoalPathDatas() const { return _goalPathDatas; }
    const GoalAndKeyPathData* GetGoalData() const; // the way out

    void SetGoalPath(); // what the map still has for it
    void SetAutoToGoal(bool isDash, AutoMoveType autoMoveType);
    void GetDoorKey(int64_t autoRunNo); // these have been reached
    void GetTreasure(int64_t autoRunNo);
    void GetAreaEvent(int64_t autoRunNo);
    void GetAutoTarget(int64_t autoRunNo); // with all before it
    void ClearAutoTarget();

private:
    Routine UpdateInit();
    void EnterIdle();
    Routine UpdateIdle();
    Routine UpdateMove();
    Routine UpdateAttack();
    void ExitAttack();
    void UpdateMoveTarget(bool isDash);
    FixedValueInt64 GetParam(bool isDash, MstDungeonActionParamTypeEnum type) const;
    const GoalAndKeyPathData* GetNearestPathData(AutoMoveType autoMoveType) const;
    const GoalAndKeyPathData* GetReachablePathData() const;
    void RemovePath(PathType type, int64_t autoRunNo);
    void RetryAutoToGoal();

    static constexpr int MoveTypeRevertTime = 10; // frames

    Handle<DungeonCharaActor> _actor;
    ActorController _actorController;
    StateMachine<State> _stateMachine{State::Init};
    bool _pause = false;
    bool _pressDashButton = false;
    bool _encountEnemyFlag = false;
    bool _reserveAutoToGoal = false; // it runs on after blows, pauses and arrivals
    bool _autoMoveDash = false;
    int _autoRevertCount = 0, _calcRetryCount = 0;
    Vector3 _targetPoint; // that was tapped on the map
    MoveType _moveType{};
    AutoMoveType _autoMoveType{};
    std::vector<GoalAndKeyPathData> _goalPathDatas;
};

} // namespace App
