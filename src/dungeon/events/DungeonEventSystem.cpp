/*
 * Runs one requested event at a time, together with its jumps and chained events, and offers a
 * queue for events that must wait. A request fills _eventData, which takes the state machine from
 * Wait to Event and is emptied at the end, when the next request can be accepted. RunEvent calls
 * itself for each following event and keeps the path in _runEventStack to stop loops.
 */
#include "dungeon/events/DungeonEventSystem.hpp"

#include "base/Log.hpp"
#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/events/EventRT_Base.hpp"

#include <algorithm>

namespace App
{

DungeonEventSystem::DungeonEventSystem(RunType runType) : _runType(runType)
{
    _stateMachine.Register(State::Init, {this, &DungeonEventSystem::UpdateInit});
    _stateMachine.Register(State::Wait, {this, &DungeonEventSystem::UpdateWait});
    _stateMachine.Register(State::Event, {this, &DungeonEventSystem::UpdateEvent});
}

void DungeonEventSystem::Update() { _stateMachine.Update(); }

bool DungeonEventSystem::RequestEventStart(Ref<EventRT_Base> eventData)
{
    if (_eventData)
        return false;
    _eventData = std::move(eventData);
    // An extra step of the machine, so the request needn't wait for the next regular update.
    Update();
    return true;
}

Routine DungeonEventSystem::UpdateInit()
{
    _stateMachine.Next(State::Wait);
    co_return;
}

Routine DungeonEventSystem::UpdateWait()
{
    while (!_eventData)
        co_yield Frame();
    _stateMachine.Next(State::Event);
}

Routine DungeonEventSystem::UpdateEvent()
{
    // Conditions are checked only here: an accepted request may still end without its event having
    // run.
    if (_eventData && _eventData->CanStart())
        co_yield RunEvent(_eventData);
    _eventData = nullptr;
    _runEventStack.clear();
    // Comes after the slot is free; what the event changed may have switched areas on or off.
    if (const auto ways = Dungeon<FieldWays>())
        ways->CheckEnableEventArea(false);
    _stateMachine.Next(State::Wait);
}

// Goes depth first: for A with the chain B, C, all that follows from B runs before C, and A gets
// its PostEvent last.
Routine DungeonEventSystem::RunEvent(Ref<EventRT_Base> event)
{
    if (!event)
        co_return;
    // Only events still under way are on the stack, so the same one may run again later in a
    // chain, but not within itself.
    if (std::ranges::find(_runEventStack, event) != _runEventStack.end())
    {
        Log::Warning("dungeon", "event ", event->GUID, " leads back into itself");
        co_return;
    }
    _runEventStack.push_back(event);
    event->StartEvent();
    // Updated once before the first wait, so an event that ends at once costs no frame.
    event->UpdateEvent();
    while (!event->IsEnd())
    {
        co_yield Frame();
        event->UpdateEvent();
    }
    event->DestroyEvent();
    // The jump runs before the chain and, unlike chained events, without asking CanStart. An
    // unknown target comes back as null and does nothing.
    if (const std::string jump = event->ExecEvent(); !jump.empty())
        if (const auto events = Dungeon<FieldEvents>())
            co_yield RunEvent(events->GetDungeonEvent(jump));

    for (size_t i = 0; i < event->ChainEventArray.size() && !event->IsAbort(); ++i)
    {
        const Ref<EventRT_Base> next = event->ChainEventArray[i];
        if (!next || !next->CanStart())
        {
            // An entry that can't start is skipped at the cost of one frame.
            co_yield Frame();
            continue;
        }
        event->ChainEventIndex = int32_t(i);
        co_yield RunEvent(next);
        // An aborted entry ends the rest of this chain, yet this event still gets its PostEvent.
        if (next->IsAbort())
            break;
    }
    event->ChainEventIndex = -1;
    event->PostEvent();
    _runEventStack.pop_back();
}

// Events without a GUID are refused, since the queue tells them apart by nothing else.
bool DungeonEventQueue::IsValidEvent(const EventRT_Base* ev) { return ev && !ev->GUID.empty(); }

bool DungeonEventQueue::Enqueue(Ref<EventRT_Base> ev)
{
    if (!IsValidEvent(ev) || IsExist(ev))
        return false;
    _events.push_back(std::move(ev));
    return true;
}

// Compares GUIDs and not pointers, so two objects with the same GUID count as one.
bool DungeonEventQueue::IsExist(const EventRT_Base* ev) const
{
    return IsValidEvent(ev)
        && std::ranges::any_of(_events, [ev](const auto& other) { return other->GUID == ev->GUID; });
}

Ref<EventRT_Base> DungeonEventQueue::Dequeue()
{
    // Holds its own reference, so the event outlives its removal from the queue.
    const Ref<EventRT_Base> ev = Peek();
    if (ev)
        _events.pop_front();
    return ev;
}

Ref<EventRT_Base> DungeonEventQueue::Peek() const { return _events.empty() ? nullptr : _events.front(); }

} // namespace App
