#pragma once
#include "dungeon/events/DungeonEventSystem.hpp"
#include "dungeon/events/EventConditions.hpp"

namespace App
{

// A step of a map's script: a fight, a story, a message. One class a kind, in events/kinds. Its runner starts it,
// updates it once a frame until it has ended, asks it where to jump, and then runs whatever is chained to it.
class EventRT_Base : public Tracked, public std::enable_shared_from_this<EventRT_Base>
{
public:
    using EnumEventType = DungeonEventSystem::EnumEventType;

    explicit EventRT_Base(EnumEventType type);

    // ---- what the map says

    const EnumEventType EventType;
    std::string GUID; // a new one unless the map names it
    std::vector<std::string> ChainEventGUIDArray; // what follows, in this order
    int32_t RepeatNum = -1; // how often it can run while the map is loaded; below 0: as often as it likes
    std::string Name() const; // that of its kind, unless it has one
    void SetName(std::string name) { _name = std::move(name); }
    virtual void Bind(SceneFields& fields); // kinds add theirs

    // ---- what its runner asks

    virtual bool CanStart() const;
    virtual bool IsActive() const;
    bool IsRun() const { return _isStart && !_isEnd; }
    bool IsEnd() const { return _isEnd; }
    virtual void StartEvent();
    virtual void DestroyEvent() { ++_repeatEventNum; }
    virtual void PostEvent() {} // after its chain
    virtual void UpdateEvent() {}
    virtual std::string ExecEvent() { return {}; } // the event to jump to
    virtual bool IsAbort() const { return false; } // neither its chain nor the rest of its parent's goes on
    bool IsAnotherOnlyEvent() const; // of quests by night

    int64_t SymbolNo = 0; // of the area that it belongs to
    std::vector<Ref<EventRT_Base>> ChainEventArray; // the map fills it in; none where it knows no such event
    int32_t ChainEventIndex = -1; // of the one that runs now
    void ChainArrayToGUIDArray();

    bool IsEnableEvent(const DisableParam* param) const;
    static bool IsBranchParamResult(const BranchParam* param);
    static bool IsBranchParamAnd(const BranchParam& param);
    static bool IsBranchParamOr(const BranchParam& param);
    static bool IsDisableParamAnd(const DisableParam& param);
    static bool IsDisableParamOr(const DisableParam& param);

protected:
    void End() { _isEnd = true; }
    int32_t RunCount() const { return _repeatEventNum; } // so far

private:
    std::string _name;
    Ref<DisableParam> _disableBranchParam;
    Ref<BranchParam> _activeBranchParam;
    bool _isStart = false, _isEnd = false;
    int32_t _repeatEventNum = 0;
};

} // namespace App
