#pragma once
#include "core/App.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Takes a picture of the screen and hands it on. What is done with it is its screen's business.
class CaptureScreenButton final : public Component
{
public:
    struct Setting
    {
        Handle<SceneObject> CaptureRenderRoot; // the screen that the button is on; its canvas stays
        Callback<bool()> OnParentReady; // nothing happens unless it says yes
        Callback<void()> OnClickCallback;
        Callback<void()> PreExec, PostExec; // around the picture: hide what shouldn't be on it
        Callback<void()> OnFinishCallback; // ends with SetFinish()
    };

    void Setup(Setting setting);
    void SetEnable(bool isEnabled);
    void SetFinish() { _isCapturing = false; }
    bool IsCapturing() const { return _isCapturing; } // until the picture has been dealt with

    static void SaveScreenShot(); // of what is seen now
    static std::string GetScreenShotPath(); // where the last picture is

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button)); }
    void OnTap();
    Routine Capture();

    Handle<AppButton> _button;
    Setting _setting;
    bool _isCapturing = false;
};

} // namespace App
