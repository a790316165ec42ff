#pragma once
#include "core/App.hpp"
#include "engine/draw/Png.hpp"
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

    // What is seen now, signed with the game's name. It is also written where sharing looks for it, or nothing is left
    // there. Empty without a window.
    static Bitmap SaveScreenShot();
    static std::string GetScreenShotPath(); // where the last picture is

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_button, _needsUpload)); }
    void WhenEnabled() override;
    void OnTap();
    Routine Capture();

    Handle<AppButton> _button; // its own object's, unless the scene names another one
    bool _needsUpload = false; // hidden as long as nothing can be shared
    Setting _setting;
    bool _isCapturing = false;
};

} // namespace App
