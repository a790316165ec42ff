/*
 * Keeps the screen on until the threshold has passed since the last touch, and calls the platform
 * only on a change. While switched off, every frame counts as a touch, so switching on starts a
 * full wait.
 */
#include "hub/session/ScreenSleep.hpp"

#include "engine/Clock.hpp"
#include "engine/Platform.hpp"
#include "engine/Pointer.hpp"

namespace App
{

void ScreenSleep::CountAsTouched() { _lastTouchTime = Clock::RealTime(); }

void ScreenSleep::UpdateScreenSleep()
{
    if (!_enableUpdateScreenSleep || Pointer::IsDown)
        CountAsTouched();
    const bool isWatched = Clock::RealTime() - _lastTouchTime < ScreenSleepThresholdMinutes * 60;
    if (isWatched != IsScreenKeptOn())
        KeepScreenOn(isWatched);
}

void ScreenSleep::SetUpdateScreenSleep(bool enable)
{
    _enableUpdateScreenSleep = enable;
    if (!enable && !IsScreenKeptOn())
        KeepScreenOn(true);
}

} // namespace App
