/*
 * Plays a warning clip once and hides it again; a Play during the clip is ignored.
 */
#include "dungeon/hud/DungeonCutinWarning.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonCutinWarning)

void DungeonCutinWarning::Play()
{
    if (!std::exchange(_isPlaying, true))
        Run(UpdatePlay());
}

Routine DungeonCutinWarning::UpdatePlay()
{
    UIUtil::SetDisplay(_root, true);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Default");
    UIUtil::SetDisplay(_root, false);
    _isPlaying = false;
}

void DungeonCutinWarning::WhenDisabled()
{
    StopRoutines();
    UIUtil::StopSafe(_anim);
    UIUtil::SetDisplay(_root, false);
    // A stopped routine never reaches its own reset, and every later Play would be ignored.
    _isPlaying = false;
}

} // namespace App
