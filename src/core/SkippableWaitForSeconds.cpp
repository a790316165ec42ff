/*
 * Ends a wait at a fixed end time or at a press of the pointer, whichever comes first. The clock
 * is handed in as a function, so both kinds share one check.
 */
#include "core/SkippableWaitForSeconds.hpp"

#include "engine/Clock.hpp"
#include "engine/Pointer.hpp"

namespace App
{

SkippableWaitForSeconds::SkippableWaitForSeconds(float seconds) : SkippableWaitForSeconds(seconds, &Clock::GameTime) {}

SkippableWaitForSeconds::SkippableWaitForSeconds(float seconds, double (*clock)())
    : _clock(clock),
      _end(clock() + double(seconds))
{
}

bool SkippableWaitForSeconds::KeepWaiting()
{
    // Looked at before the time, so a press in the very frame the time runs out still counts as
    // skipped.
    if (Pointer::WentDown)
        Skipped = true;
    return !Skipped && _clock() < _end;
}

SkippableWaitForSecondsRealTime::SkippableWaitForSecondsRealTime(float seconds)
    : SkippableWaitForSeconds(seconds, &Clock::RealTime)
{
}

} // namespace App
