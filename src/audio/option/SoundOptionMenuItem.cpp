/*
 * Shows one volume as a slider with a number beside it and a mute button, and reports what the
 * player does through callbacks set by the owner. The slider runs from 0 to _rate while the owner
 * sees 0 to 1, so values are scaled on the way in and out.
 */
#include "audio/option/SoundOptionMenuItem.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/SliderHelper.hpp"
#include "ui/UIUtil.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(SoundOptionMenuItem)

void SoundOptionMenuItem::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_slider, _volumeText, _muteButton, _muteOff, _muteOn, _muteSliderColor, _nonMuteSliderColor, _rate));
}

void SoundOptionMenuItem::WhenCreated()
{
    UIUtil::AddListener(_muteButton, {this, &SoundOptionMenuItem::OnTapMute});
    if (const auto helper = _slider->Get<SliderHelper>())
    {
        // Takes a pointer to the member and not the callback's present value, because the owner
        // sets OnPointerDown and OnPointerUp later. The mute state is likewise looked up when the
        // event comes.
        const auto tell = [this](Callback<void()> SoundOptionMenuItem::* callback)
        {
            return Callback<void()>(this,
                [this, callback]
                {
                    if (!_isMute)
                        (this->*callback)();
                });
        };
        helper->OnSelectStart = tell(&SoundOptionMenuItem::OnPointerDown);
        helper->OnSelectEnd = tell(&SoundOptionMenuItem::OnPointerUp);
    }
}

void SoundOptionMenuItem::Initialize(float volume, bool mute)
{
    // Listeners go first: otherwise SetValue could report the starting value as a change, and a
    // second Initialize would leave two listeners.
    _slider->OnValueChanged.Clear();
    _slider->Least = 0;
    _slider->Most = _rate;
    _slider->SetValue(_rate * volume);
    _isMute = mute;
    SetVolumeText(_rate * volume);
    SetMuteButtonColor();
    _slider->OnValueChanged.Add({this, [this](float value)
        {
            // With a rate of 10, a slider at 7 shows "7" and reports 0.7.
            SetVolumeText(value);
            OnChangeValue(value / _rate);
        }});
}

void SoundOptionMenuItem::SetVolumeText(float volume)
{
    UIUtil::SetText(_volumeText, Text(std::to_string(std::lround(volume))));
}

void SoundOptionMenuItem::SetMuteButtonColor()
{
    UIUtil::SetDisplay(_muteOff, !_isMute);
    UIUtil::SetDisplay(_muteOn, _isMute);
    if (_slider->Fill)
        UIUtil::SetColor(_slider->Fill->Get<Image>(), _isMute ? _muteSliderColor : _nonMuteSliderColor);
    _slider->Interactable = !_isMute;
}

void SoundOptionMenuItem::OnTapMute()
{
    _isMute = !_isMute;
    SetMuteButtonColor();
    OnChangeMute(_isMute);
}

} // namespace App
