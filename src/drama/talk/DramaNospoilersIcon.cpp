/*
 * Shows the icon, waits for the named clip to end and passes to "Loop"; PlayLoop alone starts with
 * the loop at once.
 */
#include "drama/talk/DramaNospoilersIcon.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaNospoilersIcon)

Routine DramaNospoilersIcon::Play(std::string animationName)
{
    UIUtil::SetDisplay(_animation, true);
    co_yield UIUtil::WaitForPlayAnimation(_animation, animationName);
    PlayLoop();
}

void DramaNospoilersIcon::PlayLoop()
{
    UIUtil::SetDisplay(_animation, true);
    UIUtil::PlaySafe(_animation, "Loop");
}

} // namespace App
