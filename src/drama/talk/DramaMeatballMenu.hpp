#pragma once
#include "engine/ClipPlayer.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/Image.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Three dots, which open a menu and are gone while that is open. Left alone they fade, so that nothing hides the stage.
class DramaMeatballMenu final : public Component
{
public:
    Event<> OnOptionClick;
    void Show();
    void Hide();

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void OnClick();
    void SetMenuOpacity(float opacity) { _menuImage->Tint.A = opacity; }
    void SetIconOpacity(float opacity) { _iconImage->Tint.A = opacity; }

    Handle<AppButton> _appButton;
    Handle<Image> _menuImage, _iconImage;
    float _disableAlpha = 0, _animDuration = 1, _delayDuration = 3; // seconds
    Handle<ClipPlayer> _animation; // "In", "Loop", "Out"
    Handle<Tween> _currentMenuTween, _currentIconTween;
};

} // namespace App
