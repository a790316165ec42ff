/*
 * Plays the opening clip with a sound chosen by mode. Play ends with the clip, while PlaySimple
 * returns at once and leaves the timing to the caller, who can ask GetAnimTime for the length.
 */
#include "map/widgets/DungeonSelectMapOpenCutIn.hpp"

#include "audio/AudioManager.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonSelectMapOpenCutIn)

Routine DungeonSelectMapOpenCutIn::Play(Mode mode)
{
    PlaySe(mode);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
}

void DungeonSelectMapOpenCutIn::PlaySimple(Mode mode)
{
    PlaySe(mode);
    UIUtil::Restart(_animation, "Default");
}

float DungeonSelectMapOpenCutIn::GetAnimTime() const { return UIUtil::GetAnimLength(_animation, "Default"); }

void DungeonSelectMapOpenCutIn::PlaySe(Mode mode)
{
    using enum SeMap::BundleCue;
    AudioManager::PlaySe(mode == Mode::Normal ? Se_Unlock_Quest : Se_Unlock_Quest_02);
}

} // namespace App
