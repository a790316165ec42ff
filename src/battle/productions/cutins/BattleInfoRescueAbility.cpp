/*
 * Shows what a rescue brings as a growing stack of short-lived entries. Each new entry first
 * pushes the living ones along by one step, then plays its animation and destroys itself. The list
 * keeps the handles of entries that are gone; they read as empty, and by that WaitForAnimation
 * knows when it may end.
 */
#include "battle/productions/cutins/BattleInfoRescueAbility.hpp"

#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(BattleInfoRescueAbility)
HOVRA_COMPONENT(BattleInfoRescueAbilityItem)

void BattleInfoRescueAbility::CreateItem(const BattleRescueData::RescueEffectData& data)
{
    // This runs before the new entry is added, so that the new one stays at the starting place.
    for (const auto& item : _items)
        if (item)
            item->SlideUp();
    const bool isProof = data.Type == BattleRescueData::RescueEffectType::Proof;
    _items.push_back(Instantiate<BattleInfoRescueAbilityItem>(isProof ? _prefabProof : _prefabTreasure, _nullRoot));
    _items.back()->Initialize(data);
}

Routine BattleInfoRescueAbility::WaitForAnimation() const
{
    while (std::ranges::any_of(_items, [](const auto& item) { return bool(item); }))
        co_yield Frame();
}

void BattleInfoRescueAbilityItem::Initialize(const BattleRescueData::RescueEffectData& data)
{
    UIUtil::SetText(_textDisplayName, data.DisplayName);
    UIUtil::SetText(_textCount, "×" + std::to_string(data.Count));
    Run(InOut());
}

void BattleInfoRescueAbilityItem::SlideUp()
{
    constexpr float Step = -28;
    // Two tweens would pull at the same position. The target counts from the start, not from where
    // the entry is now: the second call aims for -56 even if the first move was cut short.
    if (_tweener)
        _tweener->Kill();
    _tweener = Tween::Move(_clipPlayer->GetSceneObject(), {0, Step * float(++_slide), 0}, 0.2f);
}

Routine BattleInfoRescueAbilityItem::InOut()
{
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Default");
    GetSceneObject()->Destroy();
}

} // namespace App
