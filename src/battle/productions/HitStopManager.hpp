#pragma once
#include "core/SingletonComponent.hpp"
#include "engine/Coroutine.hpp"

namespace App
{

// Gives blows their weight: for a moment the whole battle stands still, or nearly. A new blow takes the place of the
// last one. Without a battle's time nothing happens.
class HitStopManager final : public SingletonComponent<HitStopManager>
{
public:
    void Slow(float duration, float timeScale, float delay); // seconds of battle time; the delay goes by unslowed
    void Stop(float duration) { Slow(duration, 0, 0); }
    void SetPause(bool isPaused); // a game of skill has the time to itself: no blow counts
    bool IsIdle() const { return !_stop.IsRunning(); }

private:
    void EachFrame() override { _stop.Update(); }
    void OnSingletonDestroy() override { SetFactor(1); }
    Routine Exec(float duration, float timeScale, float delay);
    static void SetFactor(float factor);

    Coroutine _stop;
    bool _isPaused = false;
};

} // namespace App
