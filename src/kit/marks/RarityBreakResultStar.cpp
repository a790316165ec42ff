/*
 * Plays the clips of a single star, alone or followed by a loop, and switches its glow effect.
 * Everything goes through Show, which turns the star on and tells whether it can be seen; clips
 * are played only if it can. The routines let one frame pass before they ask, while Rest acts at
 * once.
 */
#include "kit/marks/RarityBreakResultStar.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RarityBreakResultStar)

void RarityBreakResultStar::WhenCreated()
{
    UIUtil::SetDisplay(_animation, false);
    UIUtil::SetDisplay(_effect, false);
}

bool RarityBreakResultStar::Show()
{
    UIUtil::SetDisplay(this, true);
    UIUtil::SetDisplay(_animation, true);
    return UIUtil::IsDisplayHierarchy(_animation);
}

Routine RarityBreakResultStar::PlayIn(std::string in, std::string loop, bool anim)
{
    co_yield Frame();
    if (!Show())
        co_return;
    if (anim)
        co_yield UIUtil::WaitForPlayAnimation(_animation, in);
    UIUtil::PlaySafe(_animation, loop);
}

Routine RarityBreakResultStar::PlayUp()
{
    co_yield Frame();
    const bool isSeen = Show();
    // Comes before the early end, so the effect is on even if the star can't be seen at this
    // moment.
    UIUtil::SetDisplay(_effect, true);
    if (!isSeen)
        co_return;
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Up");
    UIUtil::PlaySafe(_animation, "UpLoop");
}

Routine RarityBreakResultStar::PlayUpThisTime()
{
    co_yield Frame();
    if (!Show())
        co_return;
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In01");
    // The effect waits until the unlit star has come in, and starts together with "Up".
    UIUtil::SetDisplay(_effect, true);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Up");
    UIUtil::PlaySafe(_animation, "UpLoop");
}

void RarityBreakResultStar::Rest(std::string_view loop)
{
    const bool isSeen = Show();
    UIUtil::SetDisplay(_effect, false);
    if (isSeen)
        UIUtil::PlaySafe(_animation, loop);
}

} // namespace App
