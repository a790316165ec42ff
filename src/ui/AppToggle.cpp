/*
 * Hears its own change of value, plays the sound for it and swaps the two linked objects.
 */
#include "ui/AppToggle.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AppToggle)
HOVRA_COMPONENT(AppButtonTab)

void AppToggle::Bind(SceneFields& fields)
{
    Toggle::Bind(fields);
    fields.Bind(NAMED(Mute, PlayOffSe, SystemType));
    fields.BindOptional(NAMED(_linkObj, _reverseLinkObj));
}

void AppToggle::WhenStarted()
{
    // Sets the objects for the authored value, for which no change is reported.
    UpdateLinkStatus();
    ResetCallback();
}

void AppToggle::UpdateLinkStatus()
{
    UIUtil::SetDisplay(_linkObj, IsOn());
    UIUtil::SetDisplay(_reverseLinkObj, !IsOn());
}

// Added once, so calling this again doesn't double the sound.
void AppToggle::ResetCallback() { OnValueChanged.AddOnce({this, &AppToggle::OnValueChangeCallback}); }

void AppToggle::OnValueChangeCallback(bool isOn)
{
    // Switching off is silent unless PlayOffSe is set.
    if (!Mute && (PlayOffSe || isOn))
        AppButton::PlaySe(SystemType);
    UpdateLinkStatus();
}

void AppButtonTab::Set(bool onOff)
{
    UIUtil::SetDisplay(_on, onOff);
    UIUtil::SetDisplay(_off, !onOff);
}

void AppButtonTab::SetText(const std::string& text) { UIUtil::SetText(_text, text); }

} // namespace App
