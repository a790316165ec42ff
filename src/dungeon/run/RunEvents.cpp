/*
 * Feeds two event queues to their runners. Immediate events start from UpdateImmediateEvents while
 * play goes on, whereas interrupting ones are run by UpdateDungeonEvent, which afterwards hands
 * the state machine back to Play. IsDisableCallback looks at the interruption queue and its
 * runner, so taps and contacts are refused from the moment such an event is requested.
 */
#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldSpawning.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/run/DungeonSystem.hpp"
#include "hub/quest/PlayingQuest.hpp"

namespace App
{

using RunType = DungeonEventSystem::RunType;

bool DungeonSystem::RequestEventStart(Ref<EventRT_Base> eventData, RunType runType)
{
    return (runType == RunType::Immediate ? _immediateEventQueue : _interruptEventQueue).Enqueue(std::move(eventData));
}

bool DungeonSystem::IsDisableCallback() const
{
    const auto events = Dungeon<FieldEvents>();
    return !IsPlay() || !_interruptEventQueue.IsEmpty()
        || !events->GetDungeonEventSystem(RunType::Interruption)->IsEventFinished();
}

void DungeonSystem::UpdateImmediateEvents() // one a frame, beside play
{
    const auto events = Dungeon<FieldEvents>();
    auto* runner = events ? events->GetDungeonEventSystem(RunType::Immediate) : nullptr;
    if (runner && runner->IsEventFinished() && !_immediateEventQueue.IsEmpty())
        runner->RequestEventStart(_immediateEventQueue.Dequeue());
}

Routine DungeonSystem::UpdateDungeonEvent()
{
    const auto events = Dungeon<FieldEvents>();
    if (_interruptEventQueue.IsEmpty())
    {
        _stateMachine.Next(State::Play);
        co_return;
    }
    // Waits for events that are still running before the interrupting one is started.
    while (!events->IsDungeonEventFinished())
        co_yield Frame();
    auto* runner = events->GetDungeonEventSystem(RunType::Interruption);
    // Peeking instead of dequeuing keeps the queue non-empty, so IsDisableCallback stays true
    // until the event is over.
    runner->RequestEventStart(_interruptEventQueue.Peek()); // it stays there while it runs
    while (!runner->IsEventFinished())
        co_yield Frame();
    _interruptEventQueue.Dequeue();
    Dungeon<FieldSpawning>()->PlayerActor->RestartStableIdleTimerWithoutFirst();
    co_yield EndEvent();
    _stateMachine.Next(State::Play);
}

Routine DungeonSystem::EndEvent()
{
    // A lost run is not saved at this point.
    if (_dungeonInfo.ResultInfo.ResultType != DungeonExploringResultType::Lose)
        Hub<PlayingQuest>()->SaveDungeonData();
    co_return;
}

} // namespace App
