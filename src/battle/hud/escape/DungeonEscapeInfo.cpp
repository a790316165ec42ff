/*
 * Plays the start and end banners of an escape as routines that last as long as their clips. Each
 * hides the other's root first, as the end banner is left on display and might still be there.
 */
#include "battle/hud/escape/DungeonEscapeInfo.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonEscapeInfo)

void DungeonEscapeInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_startAnimationRoot, _endAnimationRoot, _startAnimation, _endAnimation));
}

Routine DungeonEscapeInfo::PlayEscapeStartAnimation()
{
    UIUtil::SetDisplay(_endAnimationRoot, false);
    UIUtil::SetDisplay(_startAnimationRoot, true);
    co_yield UIUtil::WaitForPlayAnimation(_startAnimation, "Default");
    UIUtil::SetDisplay(_startAnimationRoot, false);
}

Routine DungeonEscapeInfo::PlayEscapeEndAnimation()
{
    UIUtil::SetDisplay(_startAnimationRoot, false);
    UIUtil::SetDisplay(_endAnimationRoot, true);
    co_yield UIUtil::WaitForPlayAnimation(_endAnimation, "Default");
}

} // namespace App
