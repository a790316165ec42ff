/*
 * Plays a lead-in clip as a routine that ends when the clip is over or when the clip calls OnInfo,
 * whichever comes first.
 */
#include "kit/rewards/ResultItemGetPreEffect.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ResultItemGetPreEffect)

void ResultItemGetPreEffect::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_anim));
    fields.BindOperations(this, NAMED(&ResultItemGetPreEffect::OnInfo));
}

Routine ResultItemGetPreEffect::Play()
{
    GetSceneObject()->SetActive(true);
    // Cleared before the restart, or a second Play would end at once on the earlier call.
    _goNext = false;
    UIUtil::Restart(_anim, "Default");
    while (!_goNext && !UIUtil::IsFinishedNormalizedTime(_anim, "Default"))
        co_yield Frame{};
}

} // namespace App
