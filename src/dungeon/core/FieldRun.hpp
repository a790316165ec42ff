#pragma once
#include "dungeon/core/FieldBase.hpp"
#include "dungeon/events/kinds/EventRT_Battle.hpp"
#include "dungeon/run/IDungeonSystem.hpp"

namespace App
{

class TutorialDungeonSetting;

// What the field asks of the run. Without one it is neither ready nor at play, but finished.
class FieldRun : public virtual FieldBase
{
public:
    using DisplayFlag = IDungeonSystem::DisplayFlag;

    void SetDungeonSystem(const Tracked* run, IDungeonSystem* face) { _system = {run, face}; }
    IDungeonSystem* System() const { return _system; } // none before the run begins

    bool IsReady() const { return _system && _system->IsReady(); }
    bool IsPlay() const { return _system && _system->IsPlay(); }
    bool IsDungeonEvent() const { return _system && _system->IsDungeonEvent(); }
    bool IsFinished() const { return !_system || _system->IsFinished(); }
    void Play();
    DungeonExploringResultType GetResultType() const;
    int64_t GetDungeonId() const { return _system ? _system->GetDungeonId() : 0; }
    int64_t GetWorldLayerId() const { return _system ? _system->GetWorldLayerId() : 0; }
    bool IsEnableSupportItem() const { return _system && _system->IsEnableSupportItem(); }
    bool IsEnableCameraExitAnim() const { return _system && _system->IsEnableCameraExitAnim(); }
    bool IsDisableCallback() const { return !_system || _system->IsDisableCallback(); } // it takes no touches now
    SceneObject* ObjectRoot() const { return _system ? _system->ObjectRoot() : nullptr; }
    Canvas* GetUICameraCanvas() const { return _system ? _system->UICameraCanvas() : nullptr; }

    Handle<TutorialDungeonSetting> DungeonTutorialSetting; // what a lesson changes about this run; none otherwise
    void SetupDungeonTutorialSetting(int64_t questId);
    bool IsIconOnly(int64_t styleId) const; // a guest who is carried along: seen among the gauges alone

    // Where the crew is now, for the run's result: the runs of events tell when they begin, open chests and end.
    void AddDungeonCheckLog(
        DungeonCheckLog::CheckPointTypeEnum type, int64_t symbolNo = 0, int64_t eventBattleId = 0) const;

    // ---- waits; over at once without a run

    Routine UnloadMap();
    Routine UpdateBattleStartWait(Ref<EventRT_Battle> ev, bool isRetry);
    Routine UpdateBattleEndWait();
    Routine UpdateDramaWait(int64_t dramaSceneId, bool isPlayDeactive);
    Routine UpdateTutorialWait(MstTutorialTypeEnum tutorial);

    // ---- what the run has set while it plays

    Callback<void(DisplayFlag, bool)> OnSetDisplay;
    void SetDisplay(DisplayFlag flag, bool isShown) { OnSetDisplay(flag, isShown); }
    Callback<bool(Ref<EventRT_Base>, DungeonEventSystem::RunType)> OnRequestEventStart;
    bool RequestEventStart(Ref<EventRT_Base> eventData, DungeonEventSystem::RunType runType) // whether it will run
    {
        return OnRequestEventStart(std::move(eventData), runType);
    }

private:
    Handle<IDungeonSystem> _system;
};

} // namespace App
