#pragma once
#include "core/App.hpp"
#include "engine/Routine.hpp"

namespace App
{

// Seconds of game time, counted from its creation, that a tap cuts short; even the tap that was going on when the wait
// began, if it began in the same frame.
//   const auto wait = std::make_shared<SkippableWaitForSeconds>(2.0f);
//   co_yield wait;
//   if (wait->Skipped) …
class SkippableWaitForSeconds : public WaitObject
{
public:
    explicit SkippableWaitForSeconds(float seconds);
    bool KeepWaiting() override;

    bool Skipped = false;

protected:
    SkippableWaitForSeconds(float seconds, double (*clock)());

private:
    double (*_clock)();
    double _end;
};

// The same, of real time.
class SkippableWaitForSecondsRealTime final : public SkippableWaitForSeconds
{
public:
    explicit SkippableWaitForSecondsRealTime(float seconds);
};

} // namespace App
