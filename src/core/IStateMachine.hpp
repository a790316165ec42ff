#pragma once
#include "core/App.hpp"
#include "engine/Routine.hpp"

namespace App
{

// A state machine whatever its states are: one machine may carry another one along.
class IStateMachine : public Tracked
{
public:
    Handle<IStateMachine> Child; // updated after this one's state, until the next change of state
    bool IsEnd = false; // for whoever waits

    virtual void Update() = 0;
    Routine Wait();
};

} // namespace App
