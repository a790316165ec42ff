/*
 * Sets the clip's position from the real clock instead of letting it run freely: at 7 seconds, a
 * clip 2 long is put at 3.5 lengths.
 */
#include "ui/SyncTweenAnimation.hpp"

#include "engine/Clock.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

HOVRA_COMPONENT(SyncTweenAnimation)

void SyncTweenAnimation::Bind(SceneFields& fields) { fields.Bind(NAMED(_clip)); }

void SyncTweenAnimation::EachFrame()
{
    const auto player = Get<ClipPlayer>();
    const ClipPlayer::State* state = player ? player->Find(_clip) : nullptr;
    if (state && state->Length() > 0)
        player->SetNormalizedTime(_clip, float(Clock::RealTime() / double(state->Length())));
}

} // namespace App
