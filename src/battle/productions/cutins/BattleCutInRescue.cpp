/*
 * Presents the effects of a rescue kind by kind and then destroys its object. InOut awaits Tell
 * for each kind, so the two banners do not overlap, though both fill the same list.
 */
#include "battle/productions/cutins/BattleCutInRescue.hpp"

#include "audio/AudioManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleCutInRescue)

using Type = BattleRescueData::RescueEffectType;

// Taken by value, since the routine lives on after the caller's reference may be gone.
Routine BattleCutInRescue::InOut(BattleRescueData rescue)
{
    for (const Type type : {Type::Proof, Type::Treasure})
        co_yield Tell(rescue, type);
    GetSceneObject()->Destroy();
}

Routine BattleCutInRescue::Tell(BattleRescueData rescue, Type type)
{
    using enum SeMap::BundleCue;
    constexpr float Apart = 0.1f; // seconds between two lines
    const auto effects = rescue.GetRescueEffect(type);
    // A kind without effects passes with neither sound nor banner.
    if (effects.empty())
        co_return;
    AudioManager::PlaySe(type == Type::Proof ? Se_Rescue_BattleStart_Proof : Se_Rescue_BattleStart_Gimmick);
    const Handle<ClipPlayer> banner = type == Type::Proof ? _proof : _treasure;
    UIUtil::SetDisplay(banner, true);
    co_yield UIUtil::WaitForPlayAnimation(banner, "In");
    UIUtil::Restart(banner, "Default");
    for (const auto& effect : effects)
    {
        _battleInfoRescueAbility->CreateItem(effect);
        co_yield Seconds(Apart);
    }
    // The banner goes out only after the last row has finished moving.
    co_yield _battleInfoRescueAbility->WaitForAnimation();
    co_yield UIUtil::WaitForPlayAnimation(banner, "Out");
}

} // namespace App
