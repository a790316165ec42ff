#pragma once
#include <cstdint>

namespace App
{

// The time that a fight has taken, and what it may take.
struct BattleClock
{
    float PlayTime = 0; // seconds; an escape's goes on from the map's
    float TimeLimit = 0; // 0 or less for none
    float PauseTime = 0; // for which something still holds it
    bool IsStopped = true; // until everybody has begun
    int64_t PlayTurn = 0; // turns of the leader
    int64_t TurnLimit = 0; // 0 or less for none

    void Run(float seconds)
    {
        if (!IsStopped)
            (PauseTime > 0 ? PauseTime : PlayTime) += PauseTime > 0 ? -seconds : seconds;
    }
    bool IsTimeUp() const { return TimeLimit > 0 && PlayTime > TimeLimit; }
    bool IsTurnLimit() const { return TurnLimit > 0 && PlayTurn >= TurnLimit; }
    // Which turn it is, from 1 on. At the limit it is still the last one.
    int64_t CurrentTurn() const { return IsTurnLimit() ? TurnLimit : PlayTurn + 1; }
};

} // namespace App
