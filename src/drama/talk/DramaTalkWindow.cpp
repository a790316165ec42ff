/*
 * Puts a line of speech into one of two labels, the default one or the one in the side box;
 * whichever layout was set last decides which. SetWindowLayout therefore has to come before text
 * is set or measured, and ApplyWindowLayoutPosition after it, to show the matching half. Fades,
 * the blinking mark and the scroll run on tweens kept in handles that turn null once the tween is
 * over, and the waiting loops and the IsFinish queries rest on that. An automatic hide is brought
 * to its end before the window is shown or hidden in another way.
 */
#include "drama/talk/DramaTalkWindow.hpp"

#include "base/Format.hpp"
#include "core/util/StringExtensions.hpp"
#include "ui/QelUIRubyText.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DramaTalkWindow)

void DramaTalkWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_sceneType, _message, _characterName, _characterNameLine, _tapIcon, _canvasGroup, _messageMask,
        _windowDefaultTop));
    // A scene may leave these out, which is why the side box and the icons are tested for null
    // before their members are used.
    fields.BindOptional(NAMED(_autoIcon, _voiceIcon, _windowSideTop, _windowSideCanvasGroup, _windowSidePos,
        _windowSideMessage, _windowSideLeftMiddlePos, _windowSideLeftBottomPos, _windowSideRightMiddlePos,
        _windowSideRightBottomPos, _scrollUpDuration, _scrollUpDistanceY, _messageMaskPosAlignCenter));
}

void DramaTalkWindow::WhenCreated()
{
    for (const auto& label : {_message, _windowSideMessage, _characterName})
        UIUtil::SetText(label, Text::Empty());
    // The place and opacity from the scene are the rest state. SetScroll reckons from them and not
    // from the current values, so repeated scrolls don't add up.
    if (_message)
    {
        _messagePosOrigin = _message->GetRect()->AnchoredPosition;
        _messageOpacity = _message->Tint.A;
    }
    if (_messageMask)
        _messageMaskPosDefault = _messageMask->GetRect()->AnchoredPosition.X;
    SetVoiceIcon(false);
}

void DramaTalkWindow::WhenDestroyed() { ResetFadeSideMessage(); }

// ---- what is said

void DramaTalkWindow::SetMessage(const std::string& message)
{
    const auto label = CurrentLabel();
    if (const auto readings = label ? label->Get<QelUIRubyText>() : nullptr)
        readings->SetText(message);
    else
        UIUtil::SetText(label, Text(message));
    // Lifts the limit that writing letter by letter may have left on the label.
    if (label)
        label->VisibleCharacters = -1;
}

// The whole message goes in first and is then cut down to its beginning. The other way round,
// SetMessage would make everything visible again.
void DramaTalkWindow::WriteMessage(const std::string& message, const std::string& beginning)
{
    SetMessage(message);
    QelUIRubyText::ShowBeginning(CurrentLabel(), beginning);
}

size_t DramaTalkWindow::GetMessageLength() const
{
    const auto label = CurrentLabel();
    return label ? label->Layout().Characters.size() : 0;
}

void DramaTalkWindow::SetTalkName(const std::string& name)
{
    UIUtil::SetText(_characterName, Text(name));
    // A name of nothing but blanks, the full-width one included, counts as none.
    UIUtil::SetDisplay(_characterNameLine, name.find_first_not_of(" \t\n　") != name.npos);
}

// Must also be called with false, since that is what undoes the centring of an earlier line. The
// side box centres by its anchor and gives the message back unchanged; the default window moves
// its mask and pads each line, so the returned text is the one to show.
std::string DramaTalkWindow::SetAlignCenter(bool alignCenter, const std::string& message)
{
    const auto label = CurrentLabel();
    if (IsSide(_curWindowLayout))
    {
        if (label)
            label->Anchor = alignCenter ? TextAnchor::Middle : TextAnchor::Top;
        return message;
    }
    if (RectTransform* const mask = _messageMask ? _messageMask->GetRect() : nullptr)
        mask->AnchoredPosition.X = alignCenter ? _messageMaskPosAlignCenter : _messageMaskPosDefault;
    return alignCenter && label ? IndentLines(*label, message) : message;
}

// Each line begins where it will stand in the middle, so that no letter moves while the next ones are written.
std::string DramaTalkWindow::IndentLines(const Label& label, const std::string& message)
{
    const float room = label.GetRect()->GetRect().Width;
    std::string result;
    for (const std::string& line : StringExtensions::SplitLines(message))
    {
        // Readings are left out of the measured width. In a room of 600 a line of 400 gets a space
        // of 100, and one of 700 gets 0 instead of a negative space. Each piece starts with its
        // tag, so the result is empty only before the first line and blank lines keep their break.
        const float width = label.LayoutOf(QelUIRubyText::DeleteReadings(line)).Size.X;
        result += (result.empty() ? "" : "\n") + Format("<space={0}>{1}", {std::max(0.0f, room - width) / 2, line});
    }
    return result;
}

// ---- marks

bool DramaTalkWindow::ShowTapIcon()
{
    // While a story runs on by itself this counts as shown, though no tap mark appears.
    if (_isAuto)
        return true;
    if (!_tapIcon || !GetSceneObject()->IsActive())
        return false;
    // Ends a blink that is still running, or two tweens would drive the same opacity.
    HideTapIcon();
    UIUtil::SetDisplay(_tapIcon->GetSceneObject(), true);
    _iconTween = Tween::Go(1.0f, 0.0f, 3, {this, &DramaTalkWindow::SetTapIconOpacity}, {.Rounds = 0, .GoesBack = true});
    return true;
}

void DramaTalkWindow::HideTapIcon()
{
    if (_iconTween)
        _iconTween->Kill();
    if (_tapIcon)
        UIUtil::SetDisplay(_tapIcon->GetSceneObject(), false);
}

void DramaTalkWindow::ShowAutoIcon()
{
    if (!_autoIcon || !GetSceneObject()->IsActive())
        return;
    UIUtil::SetDisplay(_autoIcon->GetSceneObject(), true);
    // Set only once the icon is really on. Without an icon, or in an inactive window, ShowTapIcon
    // goes on using its own mark.
    _isAuto = true;
}

void DramaTalkWindow::HideAutoIcon()
{
    if (_autoIcon)
        UIUtil::SetDisplay(_autoIcon->GetSceneObject(), false);
    _isAuto = false;
}

void DramaTalkWindow::SetVoiceIcon(bool on) { UIUtil::SetDisplay(_voiceIcon, on); }

// ---- layouts

void DramaTalkWindow::SetWindowLayout(Layout layout) { _preWindowLayout = std::exchange(_curWindowLayout, layout); }

void DramaTalkWindow::ApplyWindowLayoutPosition()
{
    const bool isSide = IsSide(_curWindowLayout);
    UIUtil::SetDisplay(_windowDefaultTop, !isSide);
    UIUtil::SetDisplay(_windowSideTop, isSide);
    // A side layout that none of the three tests names ends up at the right bottom.
    if (isSide && _windowSidePos)
        _windowSidePos->GetRect()->AnchoredPosition = _curWindowLayout == Layout::SideLeftMiddle
            ? _windowSideLeftMiddlePos
            : _curWindowLayout == Layout::SideLeftBottom  ? _windowSideLeftBottomPos
            : _curWindowLayout == Layout::SideRightMiddle ? _windowSideRightMiddlePos
                                                          : _windowSideRightBottomPos;
}

// Leaves the text raised and transparent; it stays so until ResetScrollMessage.
Routine DramaTalkWindow::ScrollUpMessage()
{
    _scrollTween = Tween::Go(0.0f, 1.0f, _scrollUpDuration, {this, &DramaTalkWindow::SetScroll});
    co_yield Seconds{_scrollUpDuration};
}

void DramaTalkWindow::ResetScrollMessage()
{
    if (_scrollTween)
        _scrollTween->Kill();
    SetScroll(0);
}

void DramaTalkWindow::SetScroll(float share)
{
    if (!_message)
        return;
    // With the default distance of 160, a share of 0.5 stands 80 higher at half the original
    // opacity.
    _message->GetRect()->AnchoredPosition = _messagePosOrigin + Vector2{0, _scrollUpDistanceY * share};
    _message->Tint.A = _messageOpacity * (1 - share);
}

void DramaTalkWindow::FadeSideMessage(bool fadeIn, float duration)
{
    if (!_windowSideCanvasGroup || !IsSide(_curWindowLayout))
        return;
    // The reset makes the box opaque, so the starting opacity has to be set after it.
    ResetFadeSideMessage();
    SetSideOpacity(fadeIn ? 0 : 1);
    _sideAnimTween = Tween::Go(fadeIn ? 0.0f : 1.0f, fadeIn ? 1.0f : 0.0f, duration,
        {this, &DramaTalkWindow::SetSideOpacity}, {.Way = Ease::InOutQuad});
}

void DramaTalkWindow::ResetFadeSideMessage()
{
    if (_sideAnimTween)
        _sideAnimTween->Kill();
    if (_windowSideCanvasGroup)
        SetSideOpacity(1);
}

// ---- coming and going

Handle<Tween> DramaTalkWindow::StartFade(float to, float duration, float delay, Callback<void()> onComplete)
{
    // Starts from the present opacity, so a fade that begins at 0.4 doesn't jump first.
    const Handle<Tween> fade = Tween::Go(_canvasGroup ? _canvasGroup->Opacity : to, to, duration,
        {this, &DramaTalkWindow::SetOpacity}, {.Delay = delay, .OnComplete = std::move(onComplete)});
    // With neither duration nor delay the end is reached within this call.
    if (duration + delay <= 0 && fade)
        fade->Complete();
    return fade;
}

Routine DramaTalkWindow::Show(float duration)
{
    // Has to come before the check. Finishing a pending automatic hide switches the object off,
    // and only then does the code below see that it must be shown again.
    UnsetAutoHide();
    if (GetSceneObject()->IsActive())
        co_return;
    GetSceneObject()->SetActive(true);
    const auto fade = StartFade(1, duration, 0, {});
    while (fade)
        co_yield Frame{};
}

Routine DramaTalkWindow::Hide(float duration)
{
    UnsetAutoHide();
    if (!GetSceneObject()->IsActive())
        co_return;
    const auto fade = StartFade(0, duration, 0, {this, &DramaTalkWindow::OnHidden});
    while (fade)
        co_yield Frame{};
}

void DramaTalkWindow::SetAutoHide(float duration, float delayTime)
{
    UnsetAutoHide();
    _autoHideTween = StartFade(0, duration, delayTime, {this, &DramaTalkWindow::OnHidden});
}

void DramaTalkWindow::UnsetAutoHide()
{
    // Completed and not killed, so that OnHidden still runs; a killed fade would leave the window
    // active and half transparent.
    if (_autoHideTween)
        _autoHideTween->Complete();
}

} // namespace App
