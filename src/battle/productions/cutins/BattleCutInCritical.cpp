/*
 * Plays the sound and clip for a critical or super critical hit, then destroys its own object, and
 * with it the news hold it has as a member.
 */
#include "battle/productions/cutins/BattleCutInCritical.hpp"

#include "audio/AudioManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleCutInCritical)

Routine BattleCutInCritical::InOut(bool isSuper)
{
    using enum SeMap::BundleCue;
    AudioManager::PlaySe(isSuper ? Se_CriticalHit_Check_03 : Se_CriticalHit_Check_02);
    const Handle<ClipPlayer> player = isSuper ? _animSuperCritical : _animCritical;
    UIUtil::SetDisplay(player, true);
    co_yield UIUtil::WaitForPlayAnimation(player, "Default");
    GetSceneObject()->Destroy();
}

} // namespace App
