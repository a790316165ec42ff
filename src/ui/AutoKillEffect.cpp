/*
 * Works out one waiting time at the start and destroys the object when it has passed.
 */
#include "ui/AutoKillEffect.hpp"

#include "engine/ComponentClass.hpp"
#include "engine/space/ParticleSystem.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(AutoKillEffect)

void AutoKillEffect::Bind(SceneFields& fields) { fields.Bind(NAMED(_duration)); }

void AutoKillEffect::WhenStarted()
{
    // With _duration 2, systems of 1.5 and 3 seconds and a looping one of 10, the wait is 3.
    float longest = _duration;
    for (const auto& particles : GetSceneObject()->GetAllInChildren<ParticleSystem>(true))
        if (!particles->IsLooping)
            longest = std::max(longest, particles->Duration);
    Run(End(longest));
}

Routine AutoKillEffect::End(float seconds)
{
    co_yield Seconds{seconds};
    GetSceneObject()->Destroy();
}

} // namespace App
