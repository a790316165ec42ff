#pragma once
#include "base/Enum.hpp"
#include "core/StateMachine.hpp"

#include <deque>

namespace App
{

class EventRT_Base;

// Runs the events of a map, one with all that follows from it at a time. The core has two: one for events that
// interrupt play, one for those beside it.
class DungeonEventSystem final : public Tracked
{
public:
    enum class EnumEventType : int32_t
    {
        None = -1,
        Nop,
        Battle,
        GameObject,
        FlagCtrl,
        Instantiate, // nothing is of this kind
        TimeWait,
        Log,
        TestDialog,
        Drama,
        UICtrl,
        PlaySE,
        PlayVOICE,
        PlayBGM,
        Branch,
        PostEffect,
        ChangeCamera,
        Exit,
        ForceExit,
        Tutorial,
        DistinyBranch,
        EnemyPop,
        RandomDrama,
        Message,
        DoorSwitch,
        AutoStop,
        KingSignBranch
    };
    enum class RunType : int32_t
    {
        Interruption,
        Immediate
    };
    enum class State
    {
        Init,
        Wait,
        Event
    };

    explicit DungeonEventSystem(RunType runType);

    void Update(); // once a frame
    bool RequestEventStart(Ref<EventRT_Base> eventData); // false while another one runs
    bool IsEventFinished() const { return !_stateMachine.IsState(State::Event); }

private:
    Routine UpdateInit();
    Routine UpdateWait();
    Routine UpdateEvent();
    Routine RunEvent(Ref<EventRT_Base> event);

    StateMachine<State> _stateMachine{State::Init};
    const RunType _runType;
    Ref<EventRT_Base> _eventData;
    std::vector<Ref<EventRT_Base>> _runEventStack; // from the one that was asked for to the one that runs now
};

// Events that wait for their runner, each only once.
class DungeonEventQueue
{
public:
    bool Enqueue(Ref<EventRT_Base> ev);
    bool IsExist(const EventRT_Base* ev) const;
    Ref<EventRT_Base> Dequeue(); // none when it is empty
    Ref<EventRT_Base> Peek() const;
    bool IsEmpty() const { return _events.empty(); }
    void Clear() { _events.clear(); }
    static bool IsValidEvent(const EventRT_Base* ev);

private:
    std::deque<Ref<EventRT_Base>> _events;
};

} // namespace App

ENUM_MEMBERS(App::DungeonEventSystem::EnumEventType, {"None", -1}, {"Nop", 0}, {"Battle", 1}, {"GameObject", 2},
    {"FlagCtrl", 3}, {"Instantiate", 4}, {"TimeWait", 5}, {"Log", 6}, {"TestDialog", 7}, {"Drama", 8}, {"UICtrl", 9},
    {"PlaySE", 10}, {"PlayVOICE", 11}, {"PlayBGM", 12}, {"Branch", 13}, {"PostEffect", 14}, {"ChangeCamera", 15},
    {"Exit", 16}, {"ForceExit", 17}, {"Tutorial", 18}, {"DistinyBranch", 19}, {"EnemyPop", 20}, {"RandomDrama", 21},
    {"Message", 22}, {"DoorSwitch", 23}, {"AutoStop", 24}, {"KingSignBranch", 25});
