#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"

namespace App
{

// The first scene's few frames after everything is set up: then the next scene is loaded.
class InitSequence final : public QelComponent
{
public:
    static inline std::string FirstSceneName = "Logo"; // what comes after this one

private:
    enum class State
    {
        Init,
        Permission,
        Wait
    };

    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    Routine UpdateInit();
    Routine UpdatePermission();
    Routine UpdateWait();

    StateMachine<State> _stateMachine{State::Init};
};

} // namespace App
