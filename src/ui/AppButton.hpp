#pragma once
#include "engine/Tween.hpp"
#include "ui/QelButton.hpp"
#include "ui/UiHooks.hpp"

namespace App
{

// The button that every screen places: it sounds, shrinks while it is held, and tints all of itself by its state.
class AppButton final : public QelButton
{
public:
    enum class ButtonColor
    {
        Normal,
        Disable,
        Pressed,
        Selected,
        Highlighted
    };

    bool Mute = false;
    SeMap::SystemType SystemType = SeMap::SystemType::Tap;
    bool PointerExitKeepPress = false; // leaving it doesn't count as letting go

    bool IsPressed() const override;
    bool IsEnable() const { return IsInteractable(); }
    const ColourBlock& OriginalColor() const { return _isChangeColorEnable && _awaken ? _originalColorBlock : Colours; }
    void SetColor(ButtonColor color);
    void SetScale(bool inOut);
    void SetColorBlock(ButtonColor state, Colour color); // shown at the next change of state
    void SetColorBlock(Colour color);
    void PlaySe() const;
    static void PlaySe(SeMap::SystemType type) { UiHooks::PlaySystemSe(type); }

    // Each adds a handler once.
    void AddListenerOnClick(const Callback<void()>& callback) { OnClick.AddOnce(callback); }
    void RemoveListenerOnClick(const Callback<void()>& callback) { OnClick.Remove(callback); }
    void AddListenerOnPointerDown(const Callback<void()>& callback) { OnPointerDownEvent.AddOnce(callback); }
    void AddListenerOnPointerUp(const Callback<void()>& callback) { OnPointerUpEvent.AddOnce(callback); }
    void AddListenerOnPointerEnter(const Callback<void()>& callback) { OnPointerEnterEvent.AddOnce(callback); }
    void AddListenerOnPointerExit(const Callback<void()>& callback) { OnPointerExitEvent.AddOnce(callback); }
    void AddListenerOnLongPress(const Callback<void()>& callback) { OnLongPress.AddOnce(callback); }
    void AddListenerOnHold(const Callback<void()>& callback); // a long press, after which letting go is no tap
    void RemoveAllListeners();

    Vector2 GetGraphicSize() const;
    Vector2 GetOwnSize() const;

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDisabled() override;
    void AfterFrame() override;
    void TakeTap() { _lastPointerDownEventData->IsEligibleForClick = false; }
    ColourBlock& Block() { return _isChangeColorEnable ? _originalColorBlock : Colours; }

    bool _isChangeColorEnable = false, _isScaleChangeEnable = true;
    Vector3 _pressedScale{0.95f, 0.95f, 0.95f};
    float _scaleDuration = 0.2f;
    ColourBlock _originalColorBlock;
    bool _isFirst = true, _preInteractable = false, _awaken = false, _pressedScaleInOut = false;
    PointerEvent* _lastPointerDownEventData = nullptr; // of the press in progress
};

} // namespace App
