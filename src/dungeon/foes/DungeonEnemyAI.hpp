#pragma once
#include "core/StateMachine.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "dungeon/foes/DungeonEnemyActor.hpp"

namespace App
{

class DungeonPlayerActor;

// A foe's mind: it goes from place to place, looks ahead, and comes, calls or flees when it notices the player. Where
// it goes by itself is what its kinds differ in.
class DungeonEnemyAIBase : public Tracked
{
public:
    using ActionStatus = DungeonEnemyDefine::ActionStatus;
    using AnimType = DungeonEnemyActor::AnimType;
    enum class State
    {
        Init,
        PointChoice,
        Move,
        Arrive,
        CallEnemy,
        Chase,
        RunAway
    };
    struct DestInfo
    {
        Vector3 Position;
        float Angle = -1; // degrees, where it looks on arrival; below 0: as it came
        float WaitSec = 0;
    };

    Callback<void(int64_t speciesId, float distance, DungeonPlayerActor*)> OnCallEnemy;
    Callback<void()> OnChaseEnd;
    Callback<void(const std::vector<DungeonEnemySpawn::EnemySummon>&)> OnSummonEnemy;

    static std::unique_ptr<DungeonEnemyAIBase> Create(const DungeonEnemyActor& enemy); // none for an unknown kind

    void UpdateAI(NavigationAgent* agent); // once a frame
    void Pause(bool isPaused);
    AnimType GetCurrentAnimType() const { return _currentAnimType; }
    ActionStatus GetActionStatus() const { return _actionStatus; }
    const MstDungeonEnemyActionRuleRecord& Rule() const { return *_rule; }

    void SetIgnorePlayer(bool isIgnored);
    bool IsIgnorePlayer() const { return _isIgnorePlayer; }
    bool IsChase(const DungeonPlayerActor* player) const;
    DungeonCharaActor* GetFocusTarget() const; // whom it was sent after, else whom it has found
    void SetForceFocus(DungeonPlayerActor* player);
    void ClearForceFocus() { _forceFocus = nullptr; }

protected:
    DungeonEnemyAIBase();
    virtual std::optional<DestInfo> GetNextDestInfo() = 0;
    std::optional<Vector3> GetNextRandomPoint(Vector3 basePoint, float maxDistance);
    std::optional<Vector3> GetWalkable(Vector3 point) const; // none where no foe may go

    Vector3 _homePosition;
    Quaternion _homeRotation;
    std::vector<DungeonEnemySpawn::EnemyRoutePoint> _routePoints;
    AnimType _currentAnimType = AnimType::Walk;

private:
    static constexpr float ChasePosUpdateSec = 0.1f, RunAwayRepathTrySec = 1; // between two new ways
    static constexpr float SearchHeight = 2, RunAwayRepathDistance = 10; // metres

    Routine UpdatePointChoice();
    Routine UpdateMove();
    Routine UpdateArrive();
    Routine UpdateCallEnemy();
    Routine UpdateChase();
    Routine UpdateRunAway();
    Routine Startle(); // it stops short, and then runs
    void Forget();

    bool IsBlocked() const; // it stands where no foe may be
    bool IsNear(const DungeonCharaActor& target) const;
    bool Notices(); // somebody whom it can see
    bool SearchFocusTarget();
    DungeonCharaActor* FindPlayer() const;
    bool Flee(const DungeonCharaActor& target); // past whatever is in the way; whether there is somewhere to go

    StateMachine<State> _stateMachine{State::PointChoice};
    Ref<const MstDungeonEnemyActionRuleRecord> _rule;
    std::vector<DungeonEnemySpawn::EnemySummon> _summonEnemies;
    Handle<NavigationAgent> _agent;
    Handle<DungeonCharaActor> _forceFocus, _ownFocus;
    ActionStatus _actionStatus{};
    DestInfo _moveDestInfo;
    float _actionTime = 0; // seconds since it began what it does
    bool _isIgnorePlayer = false;
    RandUtil _rand;
};

// Strolls around its home.
class DungeonEnemyAIWander final : public DungeonEnemyAIBase
{
    std::optional<DestInfo> GetNextDestInfo() override;
};

// Stays at home, and goes back there.
class DungeonEnemyAIStandStill final : public DungeonEnemyAIBase
{
public:
    DungeonEnemyAIStandStill() { _currentAnimType = AnimType::Idle; }

private:
    std::optional<DestInfo> GetNextDestInfo() override;
};

// Walks its round.
class DungeonEnemyAIPatrol final : public DungeonEnemyAIBase
{
    std::optional<DestInfo> GetNextDestInfo() override;
    size_t _nextRoutePoint = 0;
};

} // namespace App
