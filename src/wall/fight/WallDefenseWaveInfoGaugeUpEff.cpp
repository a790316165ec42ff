/*
 * Plays one flight and then destroys its own scene object, so each instance serves once; a known
 * style's face is loaded before the clip starts, to be there from its beginning.
 */
#include "wall/fight/WallDefenseWaveInfoGaugeUpEff.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseWaveInfoGaugeUpEff)

Routine WallDefenseWaveInfoGaugeUpEff::PlayOnce(int64_t styleId)
{
    UIUtil::SetDisplay(_unknown, styleId < 1);
    UIUtil::SetDisplay(_face, false);
    if (styleId > 0)
    {
        SpriteManager::SetStyleFace(_face, styleId, _loadInfo);
        co_yield _loadInfo.LoadState;
    }
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
    GetSceneObject()->Destroy();
}

} // namespace App
