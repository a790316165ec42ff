#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Slider.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// How loud one kind of sound is: a slider, its value as a whole number, and a button that silences it.
class SoundOptionMenuItem final : public QelComponent
{
public:
    Callback<void(float volume)> OnChangeValue; // 0 to 1
    Callback<void(bool isMute)> OnChangeMute;
    Callback<void()> OnPointerDown, OnPointerUp; // on a slider that can be moved

    void Initialize(float volume, bool mute);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapMute();
    void SetVolumeText(float volume);
    void SetMuteButtonColor();

    Handle<Slider> _slider;
    Handle<Label> _volumeText;
    Handle<AppButton> _muteButton;
    Handle<SceneObject> _muteOff, _muteOn; // the button's two looks
    Colour _muteSliderColor, _nonMuteSliderColor;
    float _rate = 10; // steps of the slider
    bool _isMute = false;
};

} // namespace App
