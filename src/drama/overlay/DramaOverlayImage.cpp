/*
 * Carries out the commands for full-screen pictures. In hides a different picture that is still
 * shown, then makes or finds the new one and shows it; Out hides one; everything else goes to the
 * animation on the picture's object. A skipped command takes the same path with durations of 0, so
 * that the stage ends up as if it had been played. CoverScreen runs beside this and sizes the
 * common root.
 */
#include "drama/overlay/DramaOverlayImage.hpp"

#include "drama/player/DramaSystem.hpp"
#include "engine/ui/Canvas.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DramaOverlayImage)

using Control = DramaCommandOverlayImage::ControlType;

Routine DramaOverlayImage::SetOverlayImage(Ref<const DramaCommandOverlayImage> command, bool forceSkip)
{
    const Handle<DramaPicture> current = _pictures.Current();
    // An ImageId of 0 means the picture that is shown now. An id that was never made gives null,
    // which Hide and the lookup of the animation below both accept.
    const Handle<DramaPicture> picture = command->ImageId ? _pictures.Find(command->ImageId) : current;
    const float duration = forceSkip ? 0 : command->Duration;
    if (command->Control == Control::In)
        return Show(current, command->ImageId, {command->PosX, command->PosY}, duration);
    if (command->Control == Control::Out)
        return Hide(picture, duration);
    const auto animation = picture && picture->Object ? picture->Object->Get<DramaImageAnimation>() : nullptr;
    return animation ? Move(animation, command, forceSkip) : Routine();
}

Routine DramaOverlayImage::Show(Handle<DramaPicture> current, int64_t imageId, Vector2 percent, float duration)
{
    if (current && current->Id != imageId)
        co_yield Hide(current, duration);
    if (const auto picture = _pictures.Make(imageId, Resource, _rootTop))
    {
        const auto animation = picture->Object->Get<DramaImageAnimation>();
        // The position is set with no duration before the picture appears, so that it isn't seen
        // moving there. A position of zero leaves the picture where it is.
        if (animation && percent != Vector2{})
            co_yield animation->Scroll(percent, 0);
        if (!picture->IsShow())
            co_yield picture->Show(duration);
    }
    _pictures.Trim();
}

Routine DramaOverlayImage::Hide(Handle<DramaPicture> picture, float duration)
{
    // This is done before the picture begins to go, and also when there is none to hide.
    DramaSystem::Instance()->SetVisibleOnCovered(true);
    if (picture && picture->IsShow())
        co_yield picture->Hide(duration);
}

Routine DramaOverlayImage::Move(
    Handle<DramaImageAnimation> animation, Ref<const DramaCommandOverlayImage> command, bool forceSkip)
{
    const DramaImageShake::Way shake{.Strength = {command->StrengthX, command->StrengthY},
        .Duration = forceSkip ? 0 : command->ShakeDuration,
        .Interval = command->Interval,
        .DurationForMaxStrength = command->Control == Control::Impact ? 0 : command->DurationForMaxStrength,
        .Randomness = command->ShakeRandomness};
    switch (command->Control)
    {
    case Control::Scroll: return animation->Scroll({command->PosX, command->PosY}, forceSkip ? 0 : command->Duration);
    case Control::ShakeStart: // in a story that is skipped only one without an end begins
        return forceSkip && command->ShakeDuration > 0 ? Routine() : animation->ShakeStart(shake);
    case Control::ShakeStop: return animation->ShakeStop(shake.Duration);
    case Control::Impact: return animation->Impact(shake);
    case Control::Zoom:
        return animation->Zoom(
            command->Scale, {command->ZoomPosX, command->ZoomPosY}, forceSkip ? 0 : command->ZoomDuration);
    default: return {};
    }
}

// The pictures are drawn for the usual screen; on a longer or a higher one they grow, also while it is being pulled.
void DramaOverlayImage::CoverScreen()
{
    const Vector2 screen = _rootTop->Parent()->GetRect()->GetRect().Size();
    // The larger ratio wins, and both axes share it so that nothing is distorted: a screen 1.2
    // times as wide and 0.9 times as high as the reference gives 1.2. It never falls below 1.
    const float scale = std::max({1.0f, screen.X / Canvas::ReferenceSize.X, screen.Y / Canvas::ReferenceSize.Y});
    _rootTop->GetTransform()->SetLocalScale({scale, scale, 1});
}

} // namespace App
