/*
 * Takes a picture of the screen at a tap. OnTap() asks whether the screen is ready and starts
 * Capture() on the canvas, which hides the button, lets a frame pass, saves the picture and
 * restores the button. _isCapturing blocks further taps until SetFinish(). Setup() must come
 * first, with OnClickCallback, PreExec and PostExec filled in; the other two callbacks may be
 * empty.
 */
#include "ui/CaptureScreenButton.hpp"

#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "core/define/EnvDefine.hpp"
#include "engine/draw/Png.hpp"
#include "engine/Platform.hpp"
#include "engine/Program.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/EventSystem.hpp"
#include "ui/input/TouchEffectArea.hpp"
#include "ui/UIUtil.hpp"

#include <filesystem>

namespace App
{

HOVRA_COMPONENT(CaptureScreenButton)

namespace
{

// While a picture is taken nothing else begins that would get onto it.
struct Stillness
{
    Stillness() { EventSystem::SetEnabled(false); }
    Stillness(const Stillness&) = delete;
    ~Stillness() { EventSystem::SetEnabled(true); }
};

} // namespace

std::string CaptureScreenButton::GetScreenShotPath() { return Folders::Persistent() + "/ScreenShot/TmpSS.jpg"; }

Bitmap CaptureScreenButton::SaveScreenShot()
{
    constexpr int Quality = 96;
    const std::string path = GetScreenShotPath();
    const auto signature = Instantiate(Template::Find("ui/CaptureRender"));
    Bitmap frame = Program::CaptureFrame();
    signature->Destroy(); // nobody has seen it
    // An empty frame counts as a failure, like a failed write. The caller still gets the frame
    // when just the file is missing.
    if (!frame.Pixels.empty() && WriteFileSafely(path, EncodeJpeg(frame, Quality)))
        return frame;
    Log::Warning("ui", "the picture of the screen can't be written");
    std::error_code error;
    // With an error code this doesn't throw, even if there is no file.
    std::filesystem::remove(path, error); // nobody shares an older one instead
    return frame;
}

void CaptureScreenButton::WhenEnabled()
{
    if (_needsUpload && EnvDefine::IsEnvFlagOn(MstEnvironmentFlags::DisableSnsUpload))
        UIUtil::SetDisplay(this, false);
}

void CaptureScreenButton::Setup(Setting setting)
{
    _setting = std::move(setting);
    if (!_button)
        _button = GetSceneObject()->Get<AppButton>();
    UIUtil::AddListener(_button, {this, &CaptureScreenButton::OnTap});
    UIUtil::SetDisplay(_button, true);
    SetEnable(true);
}

void CaptureScreenButton::SetEnable(bool isEnabled) { UIUtil::SetButtonInteractable(_button, isEnabled); }

void CaptureScreenButton::OnTap()
{
    if (_isCapturing || (_setting.OnParentReady && !_setting.OnParentReady()))
        return;
    _isCapturing = true;
    _setting.OnClickCallback();
    _setting.CaptureRenderRoot->GetInParents<Canvas>()->Run(Capture()); // the button itself is hidden meanwhile
}

Routine CaptureScreenButton::Capture()
{
    // Lives in the coroutine's frame, so input stays off across the yield and through the
    // callbacks, and returns when the routine ends or is destroyed.
    const Stillness stillness;
    TouchEffectArea::Instance()->Clear();
    // The click callback may already have hidden the button, so its earlier state is restored.
    const bool isShown = _button->GetSceneObject()->IsActive();
    UIUtil::SetDisplay(_button, false);
    _setting.PreExec();
    co_yield Frame{}; // drawn without what has just been hidden
    SaveScreenShot();
    UIUtil::SetDisplay(_button, isShown);
    _setting.PostExec();
    // The callback's side may call SetFinish() long after this routine has ended.
    if (_setting.OnFinishCallback)
        _setting.OnFinishCallback();
    else
        SetFinish();
}

} // namespace App
