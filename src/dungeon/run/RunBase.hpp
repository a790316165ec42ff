#pragma once
#include "core/actor/SerializedSingletonActor.hpp"
#include "core/StateMachine.hpp"
#include "dungeon/DungeonSceneLoader.hpp"
#include "dungeon/events/DungeonEventSystem.hpp"
#include "dungeon/run/DungeonBasicRoot.hpp"
#include "dungeon/run/DungeonInfo.hpp"
#include "dungeon/run/IDungeonSystem.hpp"

namespace App
{

class DungeonSystem;
template <>
void SerializedSingletonActor<DungeonSystem>::OnAwake(); // where all parts of the run are known

// What every part of a run stands on: what it knows of itself, its scene, and where it has come to. Escape, rescue and
// prologue are runs of their own: what they do otherwise is virtual.
class RunBase : public SerializedSingletonActor<DungeonSystem>, public IDungeonSystem
{
public:
    enum class State
    {
        Init,
        InitDungeon,
        LotteryDungeon,
        LoadDungeon,
        LoadWait,
        Ready, // waits for whoever has started it
        PlayStart,
        Play,
        MenuOperationIn, // a screen lies over the field
        MenuOperationOut,
        Dialog,
        HomeReturn,
        Pause,
        Result,
        Clean,
        LastProcess,
        Finish,
        DungeonEvent, // one that interrupts play
        AskRescueRetire, // these four only on a rescue
        AskRescueRequest,
        RescueEnterRoom,
        Revival
    };

    static RunBase* Current(); // see Dungeon()

    State GetState() const { return _stateMachine.Current(); }
    DungeonInfo& Info() { return _dungeonInfo; }
    const DungeonInfo& Info() const { return _dungeonInfo; }
    DungeonBasicRoot* Root() const { return _basicRoot; }

protected:
    RunBase() : SerializedSingletonActor(ActorGroup::System) {}

    std::string SystemSceneName() const // the active one whenever a scene over the field has gone
    {
        return SceneDefine::GetName(DungeonDefine::GetSystemScene(_dungeonInfo.SystemMode));
    }

    StateMachine<State> _stateMachine{State::Init};
    DungeonInfo _dungeonInfo;
    Handle<DungeonBasicRoot> _basicRoot;
    DungeonSceneLoader _dungeonSceneLoader;
};

} // namespace App
