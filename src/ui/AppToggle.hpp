#pragma once
#include "engine/ui/Label.hpp"
#include "engine/ui/Toggle.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A toggle that sounds, with objects that are shown while it is on or off.
class AppToggle final : public Toggle
{
public:
    bool Mute = false, PlayOffSe = false;
    SeMap::SystemType SystemType = SeMap::SystemType::Tap;

    void UpdateLinkStatus();
    void ResetCallback();
    void OnValueChangeCallback(bool isOn);

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;

    Handle<SceneObject> _linkObj, _reverseLinkObj;
};

// A tab: a button with a look for on and one for off.
class AppButtonTab final : public Component
{
public:
    Handle<AppButton> GetButton() const { return _button; }
    void Set(bool onOff);
    void SetText(const std::string& text);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _on, _off, _text)); }

    Handle<AppButton> _button;
    Handle<SceneObject> _on, _off;
    Handle<Label> _text;
};

} // namespace App
