/*
 * Shows the current level and the highest one as plain numbers. Initialize already writes the
 * final value, so PlayUpAnimation only adds a sound and a clip and does not count up.
 */
#include "wall/show/WallDefenseEliminationReportCount.hpp"

#include "audio/AudioManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseEliminationReportCount)

void WallDefenseEliminationReportCount::Initialize(int64_t currentLevel, int64_t maxLevel)
{
    UIUtil::SetText(_current, std::to_string(currentLevel));
    UIUtil::SetText(_max, std::to_string(maxLevel));
    UIUtil::PlaySafe(_animation, "Default");
}

Routine WallDefenseEliminationReportCount::PlayUpAnimation()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_Light_Reflect02);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Up");
}

} // namespace App
