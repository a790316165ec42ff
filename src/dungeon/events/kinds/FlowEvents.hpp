#pragma once
#include "dungeon/DungeonDefine.hpp"
#include "dungeon/events/EventRT_Base.hpp"

namespace App
{

// Events that hold the script together, and those that end the run.

class EventRT_Nop final : public EventRT_Base // only its chain counts
{
public:
    EventRT_Nop() : EventRT_Base(EnumEventType::Nop) {}
    void StartEvent() override;
};

class EventRT_Log final : public EventRT_Base // a note for whoever draws the map
{
public:
    EventRT_Log() : EventRT_Base(EnumEventType::Log) {}

    std::string Message;
    void Bind(SceneFields& fields) override;
    void StartEvent() override;
};

class EventRT_TestDialog final : public EventRT_Base // shown nowhere
{
public:
    EventRT_TestDialog() : EventRT_Base(EnumEventType::TestDialog) {}

    std::string Message;
    void Bind(SceneFields& fields) override;
    void UpdateEvent() override { End(); }
};

class EventRT_TimeWait final : public EventRT_Base
{
public:
    EventRT_TimeWait() : EventRT_Base(EnumEventType::TimeWait) {}

    float WaitTime = 0; // seconds
    bool IsEnemyPop = false; // hidden foes go on coming out meanwhile
    void Bind(SceneFields& fields) override;
    void StartEvent() override;
    void UpdateEvent() override;

private:
    float _elapsed = 0;
};

class EventRT_Exit final : public EventRT_Base // won
{
public:
    EventRT_Exit() : EventRT_Base(EnumEventType::Exit) {}
    static Ref<EventRT_Exit> CreateSymbolEncount(int32_t destNo); // by stairs

    int32_t DestNo = 1; // which way the crew leaves
    void Bind(SceneFields& fields) override;
    void StartEvent() override;
    void UpdateEvent() override;

private:
    float _elapsed = 0, _fadeCountdown = 0;
};

class EventRT_ForceExit final : public EventRT_Base
{
public:
    EventRT_ForceExit() : EventRT_Base(EnumEventType::ForceExit) {}

    DungeonDefine::DungeonExitResultEnum ExitResult{};
    void Bind(SceneFields& fields) override;
    void StartEvent() override;
};

} // namespace App
