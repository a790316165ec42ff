/*
 * Turns pointer events and the interactable state into sound, scale and tint. With colour change
 * on, the authored colours move into a saved block at creation, and SetColor() shows one of them
 * through a canvas group. A press shrinks and tints the button and keeps the event; a release, or
 * leaving the button, undoes that and forgets it. AfterFrame() follows changes of the interactable
 * state and makes up for a release that never came.
 */
#include "ui/AppButton.hpp"

#include "ui/QelUICanvasGroupColor.hpp"

namespace App
{

HOVRA_COMPONENT(AppButton)

namespace
{

// Returns a reference into the block, so the same choice serves for reading a colour and for
// setting it.
Colour& ColorOf(ColourBlock& block, AppButton::ButtonColor state)
{
    switch (state)
    {
    case AppButton::ButtonColor::Disable: return block.Disabled;
    case AppButton::ButtonColor::Pressed: return block.Pressed;
    case AppButton::ButtonColor::Selected: return block.Selected;
    case AppButton::ButtonColor::Highlighted: return block.Highlighted;
    case AppButton::ButtonColor::Normal: break;
    }
    return block.Normal;
}

} // namespace

void AppButton::Bind(SceneFields& fields)
{
    QelButton::Bind(fields);
    fields.Bind(NAMED(Mute, SystemType, _isChangeColorEnable, _isScaleChangeEnable, _pressedScale, _scaleDuration,
        PointerExitKeepPress));
}

void AppButton::WhenCreated()
{
    QelButton::WhenCreated();
    if (_isChangeColorEnable)
    {
        // Saved before Colours is reset, because SetColor() reads the authored colours from here
        // afterwards.
        _originalColorBlock = Colours;
        Colours = {
            .Pressed = {}, .Disabled = {}, .Multiplier = Colours.Multiplier, .FadeDuration = Colours.FadeDuration};
    }
    // Shows the disabled tint until the first AfterFrame() sets the real one.
    SetColor(ButtonColor::Disable);
    _awaken = true;
}

void AppButton::WhenDisabled()
{
    QelButton::WhenDisabled();
    if (_lastPointerDownEventData)
        _lastPointerDownEventData->IsEligibleForClick = false; // shown again, it must not find an old click
    _lastPointerDownEventData = nullptr;
}

bool AppButton::IsPressed() const
{
    // With PointerExitKeepPress the kept event alone holds the press, until the release or until
    // the button is disabled.
    return QelButton::IsPressed() || (PointerExitKeepPress && _lastPointerDownEventData);
}

void AppButton::SetColor(ButtonColor color)
{
    if (!_isChangeColorEnable)
        return;
    Handle<QelUICanvasGroupColor> group = Get<QelUICanvasGroupColor>();
    if (!group)
        group = GetSceneObject()->Add<QelUICanvasGroupColor>();
    group->color = ColorOf(_originalColorBlock, color);
}

void AppButton::SetColorBlock(ButtonColor state, Colour color) { ColorOf(Block(), state) = color; }

void AppButton::SetColorBlock(Colour color)
{
    ColourBlock& block = Block();
    block.Normal = block.Highlighted = block.Pressed = block.Selected = block.Disabled = color;
}

void AppButton::SetScale(bool inOut)
{
    const Graphic* graphic = TargetGraphic;
    // The flag holds the direction of the last tween, so repeated calls don't restart it. While
    // the button isn't interactable neither scale nor flag changes.
    if (!_isScaleChangeEnable || !graphic || !IsInteractable() || _pressedScaleInOut == inOut)
        return;
    Tween::Scale(graphic->GetSceneObject(), inOut ? _pressedScale : One, _scaleDuration, {.IgnoresTimeScale = true});
    _pressedScaleInOut = inOut;
}

void AppButton::AfterFrame()
{
    QelButton::AfterFrame();
    const bool isInteractable = IsInteractable();
    if (isInteractable != _preInteractable || _isFirst)
    {
        SetColor(isInteractable ? ButtonColor::Normal : ButtonColor::Disable);
        _isFirst = false;
    }
    _preInteractable = isInteractable;
    // SetScale(false) does nothing on a button that isn't interactable. The flag then stays set
    // and this runs again in later frames, until the button can grow back and take its normal
    // tint.
    if (_pressedScaleInOut && !IsPressed()) // its release was missed
    {
        SetScale(false);
        if (isInteractable && !_pressedScaleInOut)
            SetColor(ButtonColor::Normal);
    }
}

void AppButton::OnPointerDown(PointerEvent& event)
{
    SetScale(true);
    if (IsInteractable())
        SetColor(ButtonColor::Pressed);
    _lastPointerDownEventData = &event;
    QelButton::OnPointerDown(event);
}

void AppButton::OnPointerUp(PointerEvent& event)
{
    SetScale(false);
    if (IsInteractable())
        SetColor(ButtonColor::Normal);
    _lastPointerDownEventData = nullptr;
    QelButton::OnPointerUp(event);
}

void AppButton::OnPointerExit(PointerEvent& event)
{
    if (_lastPointerDownEventData)
        event.IsEligibleForClick = false; // let go outside, it never clicks
    QelButton::OnPointerExit(event);
    // Leaving counts as the release here, which also clears the kept event.
    if (!PointerExitKeepPress && _lastPointerDownEventData)
        OnPointerUp(event);
}

void AppButton::OnPointerClick(PointerEvent& event)
{
    // Sounds before the click is handled: PlaySe() is silent on a button that isn't interactable,
    // and the click may make it so.
    PlaySe();
    QelButton::OnPointerClick(event);
}

void AppButton::PlaySe() const
{
    if (!Mute && IsInteractable())
        PlaySe(SystemType);
}

void AppButton::AddListenerOnHold(const Callback<void()>& callback)
{
    // Added before the callback because it needs the kept event, which is cleared if the callback
    // hides the button.
    OnLongPress.AddOnce({this, &AppButton::TakeTap});
    OnLongPress.AddOnce(callback);
}

void AppButton::RemoveAllListeners()
{
    // This removes TakeTap as well; the next AddListenerOnHold() brings it back.
    for (Event<>* event :
        {&OnClick, &OnPointerDownEvent, &OnPointerUpEvent, &OnLongPress, &OnPointerEnterEvent, &OnPointerExitEvent})
        event->Clear();
}

Vector2 AppButton::GetGraphicSize() const
{
    const Graphic* graphic = TargetGraphic;
    return graphic ? graphic->GetRect()->GetRect().Size() : Vector2();
}

Vector2 AppButton::GetOwnSize() const { return GetRect() ? GetRect()->GetRect().Size() : Vector2(); }

} // namespace App
