/*
 * Shows the missing share of hit points while healing is blocked. Live loops from hidden through
 * "In", a wait for the block's end and "Out" back to hidden; EachFrame sets the gauge and then
 * moves that routine on.
 */
#include "battle/hud/InvalidRecoveryGauge.hpp"

#include "audio/AudioManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(InvalidRecoveryGauge)

void InvalidRecoveryGauge::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_invalidRecoveryGauge, _clipPlayer, _clipPlayerEff));
}

void InvalidRecoveryGauge::Initialize(EntityStatus* entityActor, bool isStatusBar)
{
    _entityActor = entityActor;
    _isStatusBar = isStatusBar;
    _life.Start(Live());
}

void InvalidRecoveryGauge::EachFrame()
{
    // With 0.3 of the hit points left, the gauge stands at 0.7.
    if (_entityActor)
        _invalidRecoveryGauge->SetValue(1 - _entityActor->HpRate());
    _life.Update();
}

Routine InvalidRecoveryGauge::Play(std::string main, std::string effect)
{
    UIUtil::SetDisplay(_clipPlayer, true);
    UIUtil::SetDisplay(_clipPlayerEff, true);
    UIUtil::Restart(_clipPlayerEff, effect);
    // Both clips have started together, so waiting for one after the other ends with the longer.
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, main);
    co_yield UIUtil::WaitForNormalizedTime(_clipPlayerEff, effect);
}

Routine InvalidRecoveryGauge::Live()
{
    for (;;)
    {
        UIUtil::SetDisplay(_clipPlayer, false);
        UIUtil::SetDisplay(_clipPlayerEff, false);
        while (!IsBlocked())
            co_yield Frame();
        // A block that ends during this is noticed only afterwards, and "Out" follows at once.
        co_yield Play("In", "In01");

        UIUtil::SetDisplay(_clipPlayerEff, false);
        UIUtil::Restart(_clipPlayer, "Default");
        while (IsBlocked())
            co_yield Frame();
        if (_isStatusBar)
            AudioManager::PlaySe(SeMap::BundleCue::Se_Debuff_RecoveryBlock_02);
        co_yield Play("Out", "In02");
    }
}

} // namespace App
