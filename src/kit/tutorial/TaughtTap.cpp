/*
 * Frames one button and lets touches reach it until its listener reports the tap or the button is
 * gone.
 */
#include "kit/tutorial/TaughtTap.hpp"

#include "kit/tutorial/TutorialManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

Routine WaitForTaughtTap(Handle<AppButton> button)
{
    const auto tutorials = TutorialManager::Instance();
    const Answer<bool> isTapped;
    const Callback<void()> onTap = {Always, [isTapped] { *isTapped = true; }};
    UIUtil::AddListener(button, onTap);
    co_yield tutorials->ShowRectBlock(TutorialManager::RectBlockSetting::Around(button));
    tutorials->SetTransparentBlock(false);
    while (button && !*isTapped)
        co_yield Frame();
    UIUtil::RemoveListener(button, onTap);
    // Touches are swallowed again before the frame goes; HideRectBlock puts this state back
    // afterwards.
    tutorials->SetTransparentBlock(true);
    co_yield tutorials->HideRectBlock();
}

} // namespace App
