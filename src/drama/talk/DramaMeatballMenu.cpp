/*
 * Runs the button that opens the story's menu. At the start it fades image and icon after a delay.
 * A click first raises OnOptionClick and then hides the button; Show brings it back with its clips
 * and makes it clickable again.
 */
#include "drama/talk/DramaMeatballMenu.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaMeatballMenu)

void DramaMeatballMenu::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_appButton, _menuImage, _iconImage, _animation));
    fields.BindOptional(NAMED(_disableAlpha, _animDuration, _delayDuration));
}

void DramaMeatballMenu::WhenStarted()
{
    // Earlier fades are stopped first, or two tweens would write the same opacity.
    for (const auto& fade : {_currentMenuTween, _currentIconTween})
        if (fade)
            fade->Kill();
    UIUtil::SetColor(_menuImage, Colour());
    const TweenOptions options{.Delay = _delayDuration};
    // With the default values the image waits 3 seconds, then goes from 1 to 0 within 1 second.
    // The icon starts from the opacity it has.
    if (_menuImage)
        _currentMenuTween =
            Tween::Go(1.0f, _disableAlpha, _animDuration, {this, &DramaMeatballMenu::SetMenuOpacity}, options);
    if (_iconImage)
        _currentIconTween = Tween::Go(
            _iconImage->Tint.A, _disableAlpha, _animDuration, {this, &DramaMeatballMenu::SetIconOpacity}, options);
}

// Paired with WhenDisabled, so enabling it again doesn't add a second listener.
void DramaMeatballMenu::WhenEnabled() { UIUtil::AddListener(_appButton, {this, &DramaMeatballMenu::OnClick}); }
void DramaMeatballMenu::WhenDisabled() { UIUtil::RemoveAllListeners(_appButton); }

void DramaMeatballMenu::OnClick()
{
    OnOptionClick();
    Hide();
}

void DramaMeatballMenu::Show()
{
    if (_menuImage)
        UIUtil::SetDisplay(_menuImage->GetSceneObject(), true);
    UIUtil::StopSafe(_animation);
    UIUtil::PlaySafe(_animation, "In");
    // Queued, so that "Loop" follows "In" instead of cutting it off.
    UIUtil::PlaySafeQueued(_animation, "Loop", ClipPlayer::QueueMode::CompleteOthers);
    UIUtil::SetButtonInteractable(_appButton, true);
}

void DramaMeatballMenu::Hide()
{
    UIUtil::StopSafe(_animation);
    UIUtil::PlaySafe(_animation, "Out");
    if (_menuImage)
        UIUtil::SetDisplay(_menuImage->GetSceneObject(), false);
    UIUtil::SetButtonInteractable(_appButton, false);
}

} // namespace App
