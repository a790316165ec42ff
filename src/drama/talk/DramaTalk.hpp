#pragma once
#include "audio/IAudioStatus.hpp"
#include "drama/stage/DramaPart.hpp"
#include "drama/talk/DramaTalkWindow.hpp"
#include "ui/text/FontTagResolver.hpp"

namespace App
{

// Says one line at a time: the window comes, the line is written letter by letter, and waits until it is tapped away.
class DramaTalk final : public DramaPart
{
public:
    void SetupWindow(); // finds the one for this kind of story
    Handle<DramaTalkWindow> CurrentWindow();

    Routine StartTalk(
        Ref<const DramaCommandTalk> talk, std::optional<std::string> overwriteName, bool forceSkip, bool scroll);
    Routine WaitForTap(); // or until it goes on by itself
    void OnTap(); // the rest of the line at once, then the next one
    void RequestHideWindow(bool useFadeOut, float delayTime); // with the tap that follows
    void ForceShowMessage(const std::string& name, const std::string& message, bool isMonologue); // after a skip

    void SetMessage(const std::string& message);
    bool ShowTapIcon();
    void HideTapIcon();
    void ShowAutoIcon();
    void HideAutoIcon();

    Routine ShowMessageWindow(float duration);
    Routine HideMessageWindow(float duration);
    bool IsShowMessageWindow() { return CurrentWindow() && CurrentWindow()->GetSceneObject()->IsActive(); }
    void SetWindowLayout(DramaTalkWindow::Layout layout);
    bool IsPreWindowLayoutSide() { return CurrentWindow() && IsSide(CurrentWindow()->GetPreWindowLayout()); }

    Routine ForceHide(bool immediately) override;

private:
    struct HideWindowRequest
    {
        bool UseFadeOut = false;
        float DelayTime = 0;
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_messageWindowTop)); }
    std::vector<Handle<DramaTalkWindow>> AllWindows() const;
    Routine PrepareWindow(Ref<const DramaCommandTalk> talk, std::string name, bool forceSkip, bool scroll);
    Routine Write(bool forceSkip);
    Routine ShowInSideBox(float duration, bool forceSkip);
    bool IsConfirmed(float waited);
    void Confirm();

    Handle<SceneObject> _messageWindowTop;
    Handle<DramaTalkWindow> _currentWindow;
    FontTagResolver _resolver;
    Ref<IAudioStatus> _voiceAudioStatus;
    std::optional<HideWindowRequest> _hideWindowRequest;
    bool _isConfirmed = false, _isSkipped = false; // the line was tapped away; it shall be there at once
    bool _isMessageShow = false; // it is being written
    bool _wasAuto = false; // in the frame before
    float _autoLimit = 0; // seconds until a line goes on by itself
};

} // namespace App
