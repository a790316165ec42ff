#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// Whether the device may turn off its screen.
class ScreenSleep : public virtual HubBase
{
public:
    double ScreenSleepThresholdMinutes = 30; // without a touch
    void SetUpdateScreenSleep(bool enable); // while off, the screen stays on

protected:
    void UpdateScreenSleep(); // once a frame
    void CountAsTouched();

private:
    double _lastTouchTime = 0; // real time
    bool _enableUpdateScreenSleep = true;
};

} // namespace App
