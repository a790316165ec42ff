/*
 * Shows battle points as a row of lamps: Initialize makes one for each point the fighter can have,
 * and EachFrame relights them when the count changes.
 */
#include "battle/hud/order/ActiveOrderListItemBpGauge.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ActiveOrderListItemBp)
HOVRA_COMPONENT(ActiveOrderListItemBpGauge)

void ActiveOrderListItemBp::SetOn(bool on)
{
    // An unchanged lamp is left alone, so its loop does not start over.
    if (std::exchange(_isOn, on) == on)
        return;
    UIUtil::Restart(_clipPlayer, on ? "In" : "Default");
    if (on)
        UIUtil::PlaySafeQueued(_clipPlayer, "Loop", ClipPlayer::QueueMode::CompleteOthers);
}

void ActiveOrderListItemBpGauge::Initialize(EntityStatus* characterActor)
{
    if (!characterActor)
        return;
    _characterActor = characterActor;
    // No real count, so the next frame lights the new lamps.
    _currentBp = -1;
    for (const auto& item : std::exchange(_items, {}))
        item->GetSceneObject()->Destroy();
    for (int64_t i = 0; i < characterActor->GetMaxBattlePoint(); ++i)
        _items.push_back(Instantiate<ActiveOrderListItemBp>(_prefab, _layoutGroup));
}

void ActiveOrderListItemBpGauge::EachFrame()
{
    if (!_characterActor || _characterActor->CurrentBp() == _currentBp)
        return;
    _currentBp = _characterActor->CurrentBp();
    // With 3 points of 5, lamps 0 to 2 light up.
    for (size_t i = 0; i < _items.size(); ++i)
        _items[i]->SetOn(int32_t(i) < _currentBp);
}

} // namespace App
