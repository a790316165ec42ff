#pragma once
#include "dungeon/events/EventRT_Base.hpp"
#include "hub/battle/BattleConstants.hpp"

namespace App
{

// A fight: one of the map's story, or with whom the crew has bumped into. The run builds it, plays it and takes its
// result in.
class EventRT_Battle final : public EventRT_Base
{
public:
    EventRT_Battle() : EventRT_Base(EnumEventType::Battle) {}
    static Ref<EventRT_Battle> CreateSymbolEncount(bool isNormalAttack, bool isDashAttack, int32_t symbolNo,
        Vector3 enemyKnockBackDir, Vector3 enemyForward, BattleConstants::EncountType encountType,
        BattleConstants::EncountDirection encountDirection);

    int64_t EventBattleId = 0;
    bool IsEventBattle() const { return EventBattleId > 0; }

    int32_t EncountSymbolNo = 0;
    bool IsNormalAttack = false, IsDashAttack = false; // of the player, which began it
    BattleConstants::EncountType EncountType{};
    BattleConstants::EncountDirection EncountDirection{};
    Vector3 EnemyKnockBackDir{0, 0, 1}, EnemyForward{0, 0, 1};

    void Bind(SceneFields& fields) override;
    void StartEvent() override;
    void UpdateEvent() override { _stateMachine.Update(); }
    std::string ExecEvent() override { return _execEventGuid; }
    bool IsAbort() const override { return _isAbortRequest; }

private:
    enum class State
    {
        BattleStartWait,
        BattleEndWait
    };
    Routine UpdateBattleStartWait();
    Routine UpdateBattleEndWait();

    std::string _battleWinEvent, _battleLoseEvent, _battleNoneEvent;
    std::string _execEventGuid;
    bool _isAbortRequest = false, _isRetry = false;
    StateMachine<State> _stateMachine{State::BattleStartWait};
};

} // namespace App
