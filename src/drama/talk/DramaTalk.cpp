/*
 * Puts a line of the story on the screen and waits until it is confirmed. StartTalk resolves name
 * and text, prepares the window, starts the voice and then writes the text bit by bit or fades it
 * into a side box. WaitForTap follows it and ends by a tap, by auto or by skipping, then stops the
 * voice. _isSkipped cuts the writing short and _isConfirmed ends the waiting; a tap sets both. The
 * resolver holds the current text between these steps.
 */
#include "drama/talk/DramaTalk.hpp"

#include "drama/player/DramaSystem.hpp"
#include "drama/portrait/DramaCharaIcon.hpp"
#include "engine/Clock.hpp"
#include "records/master/chara.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DramaTalk)

namespace
{

constexpr float WindowFadeDuration = 0.3f; // seconds
constexpr float SecondsPerCharacter = 0.05f, SecondsAfterLine = 1, SecondsAfterVoice = 0.5f; // on auto

// Used without a check, so a story with its settings must be running.
const DramaSystemRuntimeSetting& Setting() { return *DramaSystem::Instance()->GetSetting(); }

} // namespace

// ---- windows

std::vector<Handle<DramaTalkWindow>> DramaTalk::AllWindows() const
{
    return _messageWindowTop ? _messageWindowTop->GetAllInChildren<DramaTalkWindow>(true)
                             : std::vector<Handle<DramaTalkWindow>>();
}

void DramaTalk::SetupWindow()
{
    _currentWindow = nullptr;
    for (const auto& window : AllWindows())
    {
        window->GetSceneObject()->SetActive(false);
        // The first window of the current scene type is taken. If none fits it stays null, and
        // CurrentWindow searches again at its next call.
        if (!_currentWindow && window->SceneType() == Setting().GetSceneType())
            _currentWindow = window;
    }
}

Handle<DramaTalkWindow> DramaTalk::CurrentWindow()
{
    if (!_currentWindow)
        SetupWindow();
    return _currentWindow;
}

void DramaTalk::SetMessage(const std::string& message)
{
    if (const auto window = CurrentWindow())
        window->SetMessage(message);
}

bool DramaTalk::ShowTapIcon()
{
    // The tap that cut the writing short has set this too. Cleared here, it doesn't also count as
    // the tap to go on.
    _isConfirmed = false;
    return CurrentWindow() && CurrentWindow()->ShowTapIcon();
}

void DramaTalk::HideTapIcon()
{
    if (const auto window = CurrentWindow())
        window->HideTapIcon();
}

void DramaTalk::ShowAutoIcon()
{
    // Every window gets the icon, so a later change of window still shows that auto is on.
    for (const auto& window : AllWindows())
        window->ShowAutoIcon();
    HideTapIcon();
}

void DramaTalk::HideAutoIcon()
{
    for (const auto& window : AllWindows())
        window->HideAutoIcon();
}

Routine DramaTalk::ShowMessageWindow(float duration)
{
    if (const auto window = CurrentWindow())
        co_yield window->Show(duration);
}

Routine DramaTalk::HideMessageWindow(float duration)
{
    if (const auto window = CurrentWindow())
        co_yield window->Hide(duration);
}

void DramaTalk::SetWindowLayout(DramaTalkWindow::Layout layout)
{
    if (const auto window = CurrentWindow())
        window->SetWindowLayout(layout);
}

Routine DramaTalk::ForceHide(bool immediately) { return HideMessageWindow(immediately ? 0 : WindowFadeDuration); }

// ---- a line

Routine DramaTalk::StartTalk(
    Ref<const DramaCommandTalk> talk, std::optional<std::string> overwriteName, bool forceSkip, bool scroll)
{
    const Handle<DramaSystem> drama = DramaSystem::Instance();
    if (!CurrentWindow())
        co_return;
    if (Setting().IsSimpleTalk())
        CurrentWindow()->ApplyWindowLayoutPosition();
    _isMessageShow = false;
    // A request to hide that was left from the line before must not apply to this one.
    _hideWindowRequest.reset();
    _resolver.SetMonologueColorString(Setting().MonologueColor);
    _resolver.SetHeroName(DramaManager::Instance()->GetHeroName());

    const auto chara = Master().Get<MstCharaRecord>().Get(talk->CharaId);
    // The hero's lines count as monologue: they get no name of their own, and the resolver is told
    // so.
    const bool isMonologue = talk->CharaId && chara && chara->CharaType == MstCharaTypeEnum::Hero;
    std::string name = talk->CharaId && chara && !isMonologue ? std::string(chara->DisplayName) : "";
    if (const auto icon = drama->DramaCharaIcon(); icon && Setting().IsSimpleTalk())
        icon->SetCurrentTalkCharId(talk->CharaId);
    // An overwriting name wins here too, for the hero as well.
    name = overwriteName.value_or(name);

    // The window has to be emptied and shown before the text is set, since PrepareWindow clears
    // the message.
    co_yield PrepareWindow(talk, name, forceSkip, scroll);
    _resolver.SetMessage(CurrentWindow()->SetAlignCenter(talk->AlignCenter, talk->Message), isMonologue);
    drama->SetSnsTalkData(name, _resolver.Message());
    if (Setting().IsAuto)
        ShowAutoIcon();
    // Null stands for no voice; IsConfirmed and WaitForTap check for that.
    _voiceAudioStatus = forceSkip || talk->VoiceCueName.empty() || Setting().IsFastForward
        ? nullptr
        : drama->PlayVoiceDrama(talk->VoiceCueName);
    if (IsSide(talk->WindowLayout))
        co_yield ShowInSideBox(talk->InAnimDuration, forceSkip);
    else
        co_yield Write(forceSkip);
    _isMessageShow = false;
}

Routine DramaTalk::PrepareWindow(Ref<const DramaCommandTalk> talk, std::string name, bool forceSkip, bool scroll)
{
    const Handle<DramaTalkWindow> window = CurrentWindow();
    const float duration = forceSkip ? 0 : WindowFadeDuration;
    _isConfirmed = _isSkipped = false;
    window->HideTapIcon();
    if (IsSide(talk->WindowLayout))
    {
        // Gives a box that is still hiding itself up to 0.3 seconds to finish. On a forced skip
        // the duration is 0 and the loop doesn't run.
        for (float waited = 0; waited < duration && !window->IsFinishAutoHide(); waited += Clock::RealDeltaTime())
            co_yield Frame{};
        window->SetMessage("");
        window->ApplyWindowLayoutPosition();
        co_yield window->Show(duration);
        // A side box gets neither name nor voice icon nor scrolling.
        co_return;
    }
    window->SetTalkName(name);
    window->ApplyWindowLayoutPosition();
    if (scroll)
    {
        // The old text scrolls away before it is cleared, so it has to stay in place until then.
        co_yield window->ScrollUpMessage();
        window->SetMessage("");
        co_yield Frame{};
    }
    window->ResetScrollMessage();
    window->SetMessage("");
    co_yield window->Show(duration);
    window->SetVoiceIcon(!talk->VoiceCueName.empty());
}

Routine DramaTalk::Write(bool forceSkip)
{
    const float step = Setting().TextSpeed;
    // Any speed but the default writes two prefixes' worth at each step.
    const size_t letters = Setting().IsTextSpeedDefault() ? 1 : 2; // a step
    const std::vector<std::string> prefixes = _resolver.ReadMessage();
    _isMessageShow = true;
    for (size_t i = 0; i < prefixes.size(); i += letters)
    {
        // Asked at each step, so a tap midway puts the whole text there; a step of 0 does so from
        // the start.
        if (_isSkipped || forceSkip || step <= 0)
        {
            SetMessage(_resolver.Message());
            co_yield Frame{};
            co_return;
        }
        // The min catches an odd end. With 5 prefixes and 2 a step, the indices shown are 1, 3 and
        // 4.
        CurrentWindow()->WriteMessage(_resolver.Message(), prefixes[std::min(i + letters, prefixes.size()) - 1]);
        co_yield Seconds{step};
    }
}

Routine DramaTalk::ShowInSideBox(float duration, bool forceSkip)
{
    const Handle<DramaTalkWindow> window = CurrentWindow();
    _isMessageShow = true;
    window->SetMessage(_resolver.Message());
    window->FadeSideMessage(true, duration);
    // Ends with the fade, a tap or a forced skip; the reset below follows in each case.
    while (!_isSkipped && !forceSkip && !window->IsFinishFadeSideMessage())
        co_yield Frame{};
    window->ResetFadeSideMessage();
    co_yield Frame{};
}

// ---- after it

Routine DramaTalk::WaitForTap()
{
    const Handle<DramaSystem> drama = DramaSystem::Instance();
    // A window that shows no tap icon isn't waited for, and the picture's text is dropped at once.
    if (!ShowTapIcon())
    {
        drama->ClearSnsTalkData();
        co_return;
    }
    // A line of 40 characters gets 0.05 × 40 + 1 = 3 seconds on auto.
    _autoLimit = SecondsPerCharacter * float(CurrentWindow()->GetMessageLength()) + SecondsAfterLine;
    _wasAuto = Setting().IsAuto;
    for (float waited = 0; !IsConfirmed(waited); waited += Clock::DeltaTime())
        co_yield Frame{};

    // The request is kept until the line is confirmed; the exchange makes sure it is applied once.
    if (const auto hide = std::exchange(_hideWindowRequest, std::nullopt))
        CurrentWindow()->SetAutoHide(hide->UseFadeOut ? WindowFadeDuration : 0, hide->DelayTime);
    if (_voiceAudioStatus && _voiceAudioStatus->IsValid())
        _voiceAudioStatus->Stop();
    drama->ClearSnsTalkData();
}

bool DramaTalk::IsConfirmed(float waited)
{
    if (_isConfirmed)
        return true;
    const DramaSystemRuntimeSetting& setting = Setting();
    const bool isSpeaking = _voiceAudioStatus && _voiceAudioStatus->IsValid();
    // The limit grows with the voice but doesn't shrink. From 3 seconds, a Time() of 4.2 raises it
    // to 4.7.
    if (isSpeaking)
        _autoLimit = std::max(_autoLimit, _voiceAudioStatus->Time() + SecondsAfterVoice);
    // Holds what auto was at the last check, so that switching it can be noticed. Switched on with
    // no voice playing, it confirms at once; with one playing, it waits for the limit.
    const bool wasAuto = std::exchange(_wasAuto, setting.IsAuto);
    if (setting.SkipToBranch || setting.SkipToEnd || setting.IsFastForward
        || (setting.IsAuto && (waited >= _autoLimit || (!wasAuto && !isSpeaking))))
        Confirm();
    else if (wasAuto && !setting.IsAuto && !CurrentWindow()->IsShowTapIcon())
        CurrentWindow()->ShowTapIcon();
    return _isConfirmed;
}

void DramaTalk::Confirm()
{
    // Both are set because the line may still be being written or already be waiting.
    _isConfirmed = _isSkipped = true;
    HideTapIcon();
}

void DramaTalk::OnTap()
{
    Confirm();
    // Shows the full text in the same moment instead of at the next step of Write.
    if (_isMessageShow)
        SetMessage(_resolver.Message());
}

void DramaTalk::RequestHideWindow(bool useFadeOut, float delayTime) { _hideWindowRequest = {useFadeOut, delayTime}; }

void DramaTalk::ForceShowMessage(const std::string& name, const std::string& message, bool isMonologue)
{
    const auto window = CurrentWindow();
    if (!window)
        return;
    // Puts a text there at once, without writing, voice or fade. The hero's name isn't set here,
    // so the resolver uses the one it had last.
    _resolver.SetMonologueColorString(Setting().MonologueColor);
    window->ResetScrollMessage();
    window->SetTalkName(name);
    _resolver.SetMessage(message, isMonologue);
    window->SetMessage(_resolver.Message());
}

} // namespace App
