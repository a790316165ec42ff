/*
 * Plays a fight as a state machine of two coroutines. The first waits for FieldRun to get the
 * battle started; the second waits for its end, reads the result from FieldFoes and picks the
 * event to jump to, or goes back to the first on a retry. StartEvent must come before UpdateEvent,
 * since it registers both steps and chooses the first. Any result but a win also makes IsAbort
 * true, which stops the chain.
 */
#include "dungeon/events/kinds/EventRT_Battle.hpp"

#include "dungeon/core/FieldFoes.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"

namespace App
{

Ref<EventRT_Battle> EventRT_Battle::CreateSymbolEncount(bool isNormalAttack, bool isDashAttack, int32_t symbolNo,
    Vector3 enemyKnockBackDir, Vector3 enemyForward, BattleConstants::EncountType encountType,
    BattleConstants::EncountDirection encountDirection)
{
    // EventBattleId is left at 0, so IsEventBattle is false for a fight built this way.
    const auto event = MakeRef<EventRT_Battle>();
    event->IsNormalAttack = isNormalAttack;
    event->IsDashAttack = isDashAttack;
    event->EncountSymbolNo = symbolNo;
    event->EnemyKnockBackDir = enemyKnockBackDir;
    event->EnemyForward = enemyForward;
    event->EncountType = encountType;
    event->EncountDirection = encountDirection;
    return event;
}

void EventRT_Battle::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(EventBattleId));
    fields.BindOptional(NAMED(_battleWinEvent, _battleLoseEvent, _battleNoneEvent));
}

void EventRT_Battle::StartEvent()
{
    EventRT_Base::StartEvent();
    // The steps are registered on the first start only; a later start just goes back to
    // BattleStartWait.
    if (!_stateMachine.IsRegistered(State::BattleStartWait))
    {
        _stateMachine.Register(State::BattleStartWait, {this, &EventRT_Battle::UpdateBattleStartWait});
        _stateMachine.Register(State::BattleEndWait, {this, &EventRT_Battle::UpdateBattleEndWait});
    }
    _stateMachine.Next(State::BattleStartWait);
}

Routine EventRT_Battle::UpdateBattleStartWait()
{
    // shared_from_this needs the event to be owned by a shared pointer already, as it is when it
    // comes from MakeRef.
    if (const auto run = Dungeon<FieldRun>())
        co_yield run->UpdateBattleStartWait(std::static_pointer_cast<EventRT_Battle>(shared_from_this()), _isRetry);
    _stateMachine.Next(State::BattleEndWait);
}

Routine EventRT_Battle::UpdateBattleEndWait()
{
    if (const auto run = Dungeon<FieldRun>())
        co_yield run->UpdateBattleEndWait();
    const auto foes = Dungeon<FieldFoes>();
    const DungeonBattleResultInfo result = foes ? foes->BattleResultInfo : DungeonBattleResultInfo();
    if (result.Retry)
    {
        // The return skips both the choice of a target and End, so the event stays running and the
        // next start wait is told that it is a retry.
        _isRetry = true;
        _stateMachine.Next(State::BattleStartWait);
        co_return;
    }
    switch (result.ResultType)
    {
    case DungeonBattleResultType::Win: _execEventGuid = _battleWinEvent; break;
    case DungeonBattleResultType::Lose: _execEventGuid = _battleLoseEvent; break;
    case DungeonBattleResultType::None: _execEventGuid = _battleNoneEvent; break;
    }
    _isAbortRequest = _isAbortRequest || result.ResultType != DungeonBattleResultType::Win;
    End();
}

} // namespace App
