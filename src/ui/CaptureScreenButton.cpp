#include "ui/CaptureScreenButton.hpp"

#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "engine/draw/Png.hpp"
#include "engine/Platform.hpp"
#include "engine/Program.hpp"
#include "engine/ui/Canvas.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CaptureScreenButton)

std::string CaptureScreenButton::GetScreenShotPath() { return Folders::Persistent() + "/ScreenShot/TmpSS.png"; }

void CaptureScreenButton::SaveScreenShot()
{
    const Bitmap frame = Program::CaptureFrame();
    if (!frame.Pixels.empty() && !WriteFileSafely(GetScreenShotPath(), EncodePng(frame)))
        Log::Warning("ui", "the picture of the screen can't be written");
}

void CaptureScreenButton::Setup(Setting setting)
{
    _setting = std::move(setting);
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
    _setting.PreExec();
    co_yield Frame{}; // drawn without what has just been hidden
    SaveScreenShot();
    _setting.PostExec();
    if (_setting.OnFinishCallback)
        _setting.OnFinishCallback();
    else
        SetFinish();
}

} // namespace App
