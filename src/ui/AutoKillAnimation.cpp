/*
 * Waits in a coroutine for the clip to end, then destroys the object, at the start or when its
 * maker runs it.
 */
#include "ui/AutoKillAnimation.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AutoKillAnimation)

void AutoKillAnimation::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_clipPlayer));
    fields.BindOptional(NAMED(_isAutoPlay));
}

void AutoKillAnimation::WhenStarted()
{
    if (_isAutoPlay)
        Run(PlayAnimation());
}

Routine AutoKillAnimation::PlayAnimation()
{
    // Leaves the object alive too.
    if (!_clipPlayer)
        co_return;
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Default");
    GetSceneObject()->Destroy();
}

} // namespace App
