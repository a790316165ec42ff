/*
 * Lets a button take a picture of a screen and then tries to share it. As IsSnsAppInstall() is
 * false here, the attempt shows an error dialog and reports ShareResult::Error.
 */
#include "platform/SnsManager.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

Routine SnsManager::ShareScreenShot(Callback<void(ShareResult)> callback)
{
    if (!IsSnsAppInstall())
        co_yield NotInstallDialog();
    callback(ShareResult::Error);
}

void SnsManager::ShareFrom(CaptureScreenButton* button, Component* screen, Callback<bool()> isIdle)
{
    const Handle<CaptureScreenButton> capture = button;
    // Calls SetFinish() on the button whatever the result is, so a failed share also brings the
    // capture to its end.
    const auto share = [capture, screen]
    { screen->Run(ShareScreenShot({capture, [capture](ShareResult) { capture->SetFinish(); }})); };
    button->Setup({.CaptureRenderRoot = screen->GetSceneObject(),
        .OnParentReady = std::move(isIdle),
        .OnFinishCallback = {screen, share}});
}

Routine SnsManager::NotInstallDialog()
{
    return DialogManager::OpenErrorModal(Message::Get(MstMessageTypeEnum::MsgTwitterNotFound));
}

} // namespace App
