#pragma once
#include "base/Time.hpp"
#include "core/StateMachine.hpp"

namespace App
{

// The device's clock may jump, and with it what the client takes for the server's time. A jump is answered by asking
// the server.
class CheckAppTime final : public Tracked
{
public:
    enum class TimeType
    {
        Quick, // a jump of the clock
        Long // a pause that ends at the title
    };

    CheckAppTime();
    void Check(); // once a frame

    static inline bool EnableFunction = false; // while a player who came through the title is logged in
    static double GetCheckMinutes(TimeType timeType);
    static bool HasPassed(Time from, Time to, TimeType timeType); // in either direction

private:
    enum class State
    {
        Check,
        Adjust
    };

    void UpdateCheck();
    Routine UpdateAdjust();

    StateMachine<State> _stateMachine{State::Check};
    Time _preServerTime; // of the last frame; none while nobody is logged in
};

} // namespace App
