/*
 * Shows spoken lines one after the other in one of two windows, with a voice where the line has
 * one and a wait for a tap where the setting asks for it. Talk passes each line to ShowMessage,
 * which opens the window, writes the text and waits. _mode tells which window is up and is the
 * index into _windows, so Current() needs a mode other than Invalid. OnTap reaches the running
 * coroutines through flags alone.
 */
#include "drama/destiny/DestinyChoiceMessageWindowControl.hpp"

#include "drama/player/DramaSystem.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceMessageWindowControl)

namespace
{

constexpr float FadeTime = 0.3f; // seconds

} // namespace

void DestinyChoiceMessageWindowControl::SetupMascotChara(int64_t charaId, int64_t bodyId, int64_t faceId)
{
    if (_charaCtrl)
        _charaCtrl->SetChara({.CharaId = charaId, .BodyId = bodyId, .FaceId = faceId}, nullptr);
}

void DestinyChoiceMessageWindowControl::RemoveMascotChara()
{
    if (_charaCtrl)
        _charaCtrl->Release();
}

Routine DestinyChoiceMessageWindowControl::Talk(std::vector<TalkInfo> talk, MessageSetting setting)
{
    using Speaker = DramaCommandDestinyChoice::SpeakerType;
    for (const TalkInfo& line : talk)
    {
        // The voice is started but not waited for; the text keeps its own pace.
        if (const auto story = DramaSystem::Instance(); story && !line.VoiceCueName.empty())
            story->PlayVoiceDrama(line.VoiceCueName);
        co_yield ShowMessage(
            line.SpeakerId == Speaker::Mascot ? Mode::DungeonUI : Mode::AdventureUI, line.Name, line.Message, setting);
    }
    // An empty talk leaves a window that is already open as it is.
    if (!talk.empty())
        co_yield Hide();
}

Routine DestinyChoiceMessageWindowControl::ShowMessage(
    Mode mode, std::string charaName, std::string message, MessageSetting setting)
{
    if (_mode != Mode::Invalid && _mode != mode)
        co_yield Hide();
    co_yield Show(mode);
    _resolver = {};
    if (const auto story = DramaManager::Instance())
        _resolver.SetHeroName(story->GetHeroName());
    _resolver.SetMessage(message, false);
    Current()->SetTalkName(charaName);
    // Zero is a real setting: an IntervalTime of 0 writes the message in one go, while -1 falls
    // back to _intervalTime.
    co_yield Write(setting.IntervalTime >= 0 ? setting.IntervalTime : _intervalTime,
        setting.WaitTime >= 0 ? setting.WaitTime : _waitTime);
    if (!setting.RequireTap)
        co_return;
    Current()->ShowTapIcon();
    // Forgets taps made during the writing, or the tap that completes the text would also dismiss
    // it.
    _isTap = false;
    while (!_isTap)
        co_yield Frame{};
    _isTap = false;
}

Routine DestinyChoiceMessageWindowControl::Write(float interval, float wait)
{
    _isTapWaitForMessageAtOnce = true;
    _isShowOnce = false;
    if (interval > 0)
        for (const std::string& step : _resolver.ReadMessage())
        {
            // A tap during the pause is noticed when the interval is over.
            if (_isShowOnce)
                break;
            Current()->WriteMessage(_resolver.Message(), step);
            co_yield Seconds{interval};
        }
    Current()->SetMessage(_resolver.Message());
    if (wait > 0 && !_isShowOnce)
        co_yield Seconds{wait};
}

void DestinyChoiceMessageWindowControl::OnTap()
{
    // The first tap after Write begins asks for the whole text; later ones just set _isTap.
    if (std::exchange(_isTapWaitForMessageAtOnce, false))
        _isShowOnce = true;
    _isTap = true;
}

Routine DestinyChoiceMessageWindowControl::Show(Mode mode)
{
    // Set first, because ClearWindow and Current() below go by it.
    _mode = mode;
    ClearWindow();
    for (const auto& window : _windows)
        if (window != Current())
            UIUtil::SetDisplay(window, false);
    co_yield Current()->Show(FadeTime);
    if (mode == Mode::DungeonUI)
        UIUtil::SetDisplay(_charaCtrl, true);
}

Routine DestinyChoiceMessageWindowControl::Hide()
{
    if (_mode == Mode::Invalid)
        co_return;
    UIUtil::SetDisplay(_charaCtrl, false);
    co_yield Current()->Hide(FadeTime);
    ClearWindow();
    // Comes last, as Current() needs the old mode until the window is hidden and cleared.
    _mode = Mode::Invalid;
}

void DestinyChoiceMessageWindowControl::ClearWindow()
{
    Current()->SetTalkName("");
    Current()->SetMessage("");
    Current()->HideTapIcon();
}

} // namespace App
