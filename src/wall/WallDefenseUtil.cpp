/*
 * Plays or waits frame by frame, and asks the skip condition before each frame is given up.
 */
#include "wall/WallDefenseUtil.hpp"

#include "engine/Clock.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

Routine WallDefenseUtil::WaitForPlayAnimation(
    Handle<ClipPlayer> player, std::string stateName, SkipCondition skipCondition)
{
    UIUtil::Restart(player, stateName);
    while (!UIUtil::IsFinishedNormalizedTime(player, stateName))
    {
        // A skip jumps to the end of the state instead of leaving, so the final pose is reached.
        if (skipCondition())
            UIUtil::SetNormalizedTime(player, stateName, 1);
        else
            co_yield Frame{};
    }
}

Routine WallDefenseUtil::WaitForSeconds(float seconds, SkipCondition skipCondition)
{
    for (float time = 0; time < seconds && !skipCondition(); time += Clock::DeltaTime())
        co_yield Frame{};
}

} // namespace App
