#pragma once
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// The way to where players show each other what they have seen. It leads over an app of the device.
class SnsManager
{
public:
    enum class ShareResult
    {
        Cancel,
        Error,
        Success
    };

    static bool IsSnsAppInstall() { return false; } // there is none for this system
    static Engine::Routine ShareScreenShot(Engine::Callback<void(ShareResult)> callback); // the last one
    // A picture of that screen, which has a canvas; only while `isIdle` says so, if it is given.
    static void ShareFrom(CaptureScreenButton* button, Engine::Component* screen, Engine::Callback<bool()> isIdle = {});

private:
    static Engine::Routine NotInstallDialog();
};

} // namespace App
