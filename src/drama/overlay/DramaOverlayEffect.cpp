/*
 * Lays coloured planes over the stage, one for each root node, and animates their opacity. A
 * command picks the nodes of its layer, and their fades run side by side with the talk window's
 * when the command asks for that. FadeIn uncovers the stage and FadeOut covers it, so the plane's
 * opacity runs opposite to the name. What the talk window is doing is kept in _uiControlType, so
 * that SkipUiAnimation can repeat it with no duration.
 */
#include "drama/overlay/DramaOverlayEffect.hpp"

#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"
#include "drama/player/DramaOperations.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/talk/DramaTalk.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaOverlayEffect)

namespace
{

Routine Fade(Handle<Image> image, float from, float to, float duration, TweenOptions options = {})
{
    image->Tint.A = from;
    const auto tween = Tween::Go(from, to, duration,
        {image,
            [image](float opacity)
            {
                // The tween goes on over many frames, and the image may be destroyed in the
                // meantime.
                if (image)
                    image->Tint.A = opacity;
            }},
        std::move(options));
    while (tween)
        co_yield Frame{};
}

} // namespace

void DramaOverlayEffect::OnAwake()
{
    DramaPart::OnAwake();
    for (const RootNode& node : _rootNodes)
        UIUtil::SetDisplay(node._fadePlaneImage, false);
    SetEnable(true);
}

void DramaOverlayEffect::SetEnable(bool enable)
{
    for (const RootNode& node : _rootNodes)
        UIUtil::SetDisplay(node._overlayEffectTop, enable);
}

Routine DramaOverlayEffect::SetOverlayEffect(Ref<const DramaCommandOverlayEffect> command, bool forceSkip)
{
    const Colour colour = GetColor(Master().Get<MstDramaColorPalletteRecord>(), command->ColorId);
    const float duration = forceSkip ? 0 : command->Duration;
    std::vector<Routine> animations;
    if (command->WithUIControl)
        animations.push_back(StartUiControl(command->Control, duration));
    for (const RootNode& node : _rootNodes)
    {
        if (node._layerType != command->Layer)
            continue;
        if (command->Control == ControlType::Flush)
            animations.push_back(SimpleFlushAnimation(node._fadePlaneImage, colour, duration));
        else if (command->Control != ControlType::None)
            animations.push_back(SimpleAlphaAnimation(node, colour, command->Control == ControlType::FadeIn, duration));
    }
    co_yield Zip(std::move(animations));
}

// The node is taken by value, so the coroutine keeps its own handles across the frames it waits.
Routine DramaOverlayEffect::SimpleAlphaAnimation(RootNode node, Colour baseColor, bool fadeIn, float duration)
{
    const Handle<Image> plane = node._fadePlaneImage;
    if (!node._overlayEffectTop || !plane)
        co_return;
    node._overlayEffectTop->SetActive(true);
    UIUtil::SetDisplay(plane, true);
    // The tint gets its final opacity first, which is all that a duration of 0 needs. Fade then
    // starts from the opposite end: with a base of 0.8, FadeIn ends at 0 and runs from 0.8,
    // FadeOut ends at 0.8 and runs from 0.
    plane->Tint = baseColor.WithAlpha(fadeIn ? 0 : baseColor.A);
    if (duration > 0)
        co_yield Fade(plane, baseColor.A - plane->Tint.A, plane->Tint.A, duration);
    if (fadeIn)
        UIUtil::SetDisplay(plane, false);
}

Routine DramaOverlayEffect::SimpleFlushAnimation(Handle<Image> target, Colour baseColor, float duration)
{
    // A flash leaves nothing behind, so without a duration there is nothing to do.
    if (!target || duration <= 0)
        co_return;
    UIUtil::SetDisplay(target, true);
    target->Tint = baseColor;
    // Two rounds of half the time each: a flash of 1 second rises for 0.5 and falls for 0.5.
    co_yield Fade(target, 0, baseColor.A, duration / 2, {.Way = Ease::Linear, .Rounds = 2, .GoesBack = true});
    UIUtil::SetDisplay(target, false);
}

// ---- the talk window goes and comes with it

Routine DramaOverlayEffect::StartUiControl(ControlType type, float duration)
{
    const auto talk = DramaSystem::Instance()->DramaTalk();
    _uiControlType = type;
    if (talk && type == ControlType::FadeOut)
        co_yield talk->HideMessageWindow(duration);
    else if (talk && type == ControlType::FadeIn)
        co_yield talk->ShowMessageWindow(duration);
    _uiControlType = ControlType::None;
}

Routine DramaOverlayEffect::SkipUiAnimation() { return StartUiControl(_uiControlType, 0); }

} // namespace App
