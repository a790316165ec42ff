#pragma once
#include "dungeon/events/EventRT_Base.hpp"

namespace App
{

// Events that stop the field for a story. Each plays once while the map is loaded; later runs end at once.
class StoryEvent : public EventRT_Base
{
public:
    void StartEvent() final;
    void UpdateEvent() final { _stateMachine.Update(); }

protected:
    using EventRT_Base::EventRT_Base;
    virtual Routine Play() = 0;

private:
    enum class State
    {
        Wait
    };
    Routine UpdateWait();
    StateMachine<State> _stateMachine{State::Wait};
};

class EventRT_Drama final : public StoryEvent
{
public:
    EventRT_Drama() : StoryEvent(EnumEventType::Drama) {}

    int64_t DramaId = 0;
    void SetParameter(bool isPlayDeactive) { _isPlayDeactive = isPlayDeactive; } // whoever stood there has vanished
    void Bind(SceneFields& fields) override;

private:
    Routine Play() override;
    bool _isPlayDeactive = false;
};

class EventRT_RandomDrama final : public StoryEvent // never starts unless one was drawn for this run
{
public:
    EventRT_RandomDrama() : StoryEvent(EnumEventType::RandomDrama) {}

    int64_t RandomDramaId = 0;
    void SetParameter(bool isPlayDeactive) { _isPlayDeactive = isPlayDeactive; }
    bool CanStart() const override { return RandomDramaId != 0 && StoryEvent::CanStart(); }

private:
    Routine Play() override;
    bool _isPlayDeactive = false;
};

class EventRT_Tutorial final : public StoryEvent
{
public:
    EventRT_Tutorial() : StoryEvent(EnumEventType::Tutorial) {}

    int64_t TutorialId = 0; // of its parameters
    void Bind(SceneFields& fields) override;

private:
    Routine Play() override;
};

} // namespace App
