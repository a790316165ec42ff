#pragma once
#include "audio/option/SoundOptionMenuItem.hpp"

namespace App
{

// The options for sound: music, ambience, effects and voices. Each change is heard at once.
class SoundOptionMenu final : public QelComponent
{
public:
    Callback<void()> OnTapDefault; // all volumes as they were at first; the owner asks, then initializes anew

    void Initialize();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_soundOptionMenuItems, _defaultButton)); }
    void WhenCreated() override;
    void WhenDestroyed() override;

    std::vector<Handle<SoundOptionMenuItem>> _soundOptionMenuItems; // in that order
    Handle<AppButton> _defaultButton;
};

} // namespace App
