#pragma once
#include "assets/BatchLoader.hpp"
#include "dungeon/run/DungeonActionParamData.hpp"
#include "dungeon/run/RunBattles.hpp"
#include "dungeon/run/RunFoes.hpp"
#include "dungeon/run/RunMenus.hpp"
#include "dungeon/run/RunParty.hpp"
#include "dungeon/run/RunResult.hpp"
#include "dungeon/run/RunStories.hpp"
#include "dungeon/run/RunTouches.hpp"

namespace App
{

// The course of one run, from the loading of its scene until its map can go. Its parts stand in files of their own; ask
// for the part: Dungeon<RunParty>().
class DungeonSystem : public RunBattles,
                      public RunParty,
                      public RunStories,
                      public RunResult,
                      public RunTouches,
                      public RunFoes,
                      public RunMenus
{
public:
    // ---- where it has come to

    bool IsReady() const override { return _stateMachine.IsState(State::Ready); }
    bool IsPlay() const override { return _stateMachine.IsState(State::Play); }
    bool IsDungeonEvent() const override { return _stateMachine.IsState(State::DungeonEvent); }
    bool IsFinished() const override { return _stateMachine.IsState(State::Finish); }
    void Play() override; // once it is ready
    Routine UnloadMap() override; // once it has finished

    // ---- what it is

    int64_t GetDungeonId() const override { return _dungeonInfo.DungeonId; }
    int64_t GetWorldLayerId() const override { return _dungeonInfo.WorldLayerId; }
    bool IsEnableSupportItem() const override { return DungeonDefine::IsEnableSupportItem(_dungeonInfo.SystemMode); }
    bool IsEnableCameraExitAnim() const override
    {
        return DungeonDefine::IsEnableCameraExitAnim(_dungeonInfo.SystemMode);
    }
    SceneObject* ObjectRoot() const override { return _basicRoot ? _basicRoot->ObjectRoot : nullptr; }
    Canvas* UICameraCanvas() const override { return _basicRoot ? _basicRoot->UICameraCanvas : nullptr; }
    FixedValueInt64 GetActionParamValue(
        MstDungeonActionParamCategoryEnum category, MstDungeonActionParamTypeEnum type) const override
    {
        return _actionParamData.GetParameter(category, type);
    }

    // ---- events: RunEvents.cpp

    bool RequestEventStart(Ref<EventRT_Base> eventData, DungeonEventSystem::RunType runType); // whether it will run
    bool IsDisableCallback() const override; // something else is going on: touches count later

    virtual void SetDisplay(DisplayFlag flag, bool isShown);

protected:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;

    // ---- what variants do otherwise

    virtual void OnBackgroundChange(bool isBehind);
    virtual Routine UpdateLoadDungeon();
    virtual Routine UpdateLoadWait();
    virtual void SetupDungeonStart();
    virtual bool SpawnCrew(); // false when nobody can lead it
    virtual void SpawnOthers() {} // besides the crew and its foes
    virtual Routine UpdatePlayStart();
    virtual void EnterPlay();
    virtual bool ClearsMessages() { return true; } // whenever play goes on
    virtual Routine UpdatePlay();
    virtual Routine UpdateDungeonEvent();
    virtual Routine EndEvent(); // play goes on afterwards
    virtual Routine UpdateLastProcess();
    virtual Routine UpdateAskRescueRetire() { return {}; }
    virtual Routine UpdateAskRescueRequest() { return {}; }
    virtual Routine UpdateRescueEnterRoom() { return {}; }
    virtual Routine UpdateRevival() { return {}; }
    virtual void PlayBgm();
    virtual void PlayAmb();

    bool StartOnMap(); // shows the field; whether its map begins by itself
    bool StartMapEvent(); // the same for a run that belongs to an event, with its music
    void PlayPlace(); // its music and ambience; not where the run is over, or a first note of them would be heard
    Routine PlayOn(); // until something comes up, by the next three
    void ShowField();
    bool IsPlaying() const { return _interruptEventQueue.IsEmpty() && !_dungeonInfo.IsNeedResult(); }
    void LeavePlay();
    bool TakeResult(); // an exit that an event has asked for, a result that is there already
    Routine Fail(std::string reason); // nothing can be played: tells the player, and the run is over

    DungeonEventQueue _interruptEventQueue, _immediateEventQueue;
    Ref<BatchLoader> _batchLoader;
    DungeonActionParamData _actionParamData;

private:
    void UpdateOwn();
    void UpdateImmediateEvents();
    Routine UpdateInit();
    Routine UpdateInitDungeon();
    Routine UpdateLotteryDungeon();
    void ExitPlay();
    bool IsBetweenEvents() const;
    Routine UpdateClean();
};

} // namespace App
