#pragma once
#include "dungeon/events/EventRT_Base.hpp"

namespace App
{

// Events that change what stands on the field. Beware: a run that goes on later knows nothing of what GameObject did;
// what has to last hangs on a flag or a switch.

class EventRT_GameObject final : public EventRT_Base
{
public:
    struct DungeonObject
    {
        std::string Guid; // of a DungeonGameObjectCtrl
        int32_t Index = -1; // one of the objects that it names, or itself
        std::string DispName; // for whoever draws the map

        void Bind(SceneFields& fields);
        SceneObject* Find() const; // none when the map has no such object
        std::string ToString() const { return DispName + "(" + Guid + ")"; }
    };

    EventRT_GameObject() : EventRT_Base(EnumEventType::GameObject) {}
    void Bind(SceneFields& fields) override;
    void StartEvent() override;

private:
    std::vector<DungeonObject> _enableObjectSceneDataList, _disableObjectSceneDataList;
};

class EventRT_FlagCtrl final : public EventRT_Base // before and after what is chained to it
{
public:
    EventRT_FlagCtrl() : EventRT_Base(EnumEventType::FlagCtrl) {}

    std::vector<int64_t> PreDungeonFlagArray, PreEventFlagArray, PostDungeonFlagArray, PostEventFlagArray;
    void Bind(SceneFields& fields) override;
    void StartEvent() override;
    void PostEvent() override;
};

class EventRT_DoorSwitch final : public EventRT_Base
{
public:
    EventRT_DoorSwitch() : EventRT_Base(EnumEventType::DoorSwitch) {}

    int64_t SwitchFlag = 0; // bits
    void Bind(SceneFields& fields) override;
    void StartEvent() override;
};

class EventRT_EnemyPop final : public EventRT_Base // hidden foes come out
{
public:
    EventRT_EnemyPop() : EventRT_Base(EnumEventType::EnemyPop) {}

    std::vector<int32_t> EnemySymbolNoList;
    void Bind(SceneFields& fields) override;
    void UpdateEvent() override;
};

class EventRT_AutoStop final : public EventRT_Base // whoever walks by itself stops
{
public:
    EventRT_AutoStop() : EventRT_Base(EnumEventType::AutoStop) {}
    void StartEvent() override;
};

} // namespace App
