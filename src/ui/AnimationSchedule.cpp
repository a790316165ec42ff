/*
 * Adds up frame times as its own clock and walks the list in one coroutine that waits for each
 * entry's time and then for its clip.
 */
#include "ui/AnimationSchedule.hpp"

#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AnimationSchedule)

void AnimationSchedule::EachFrame() { _currentTime += Clock::DeltaTime(); }

Routine AnimationSchedule::Play()
{
    const Handle<ClipPlayer> player = Get<ClipPlayer>();
    for (const AnimationScheduleData& data : _animationScheduleDatas)
    {
        // Equality still waits, so a time of 0 plays after the clock has first moved.
        while (_currentTime <= data.Time)
            co_yield Frame{};
        co_yield UIUtil::WaitForPlayAnimation(player, data.Name);
    }
}

} // namespace App
