/*
 * Plays the scene of a blow that falls before the first turn, and offers derived classes the means
 * to deal its damage. Initialize has to come first, as it stores the damage and lays the overlay
 * over the fight.
 */
#include "battle/productions/BattleInitialDamage.hpp"

#include "battle/world/BattleCore.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(InitialDamageEffect)

void BattleInitialDamage::Initialize(const InitialDamage& initialDamage)
{
    _initialDamage = initialDamage;
    if (_director)
        _director->IgnoresTimeScale = true; // whatever speed the player has chosen
    BattleCore::Instance()->LayOver(_uiRoot);
}

Routine BattleInitialDamage::WaitForCutScene()
{
    const auto core = BattleCore::Instance();
    core->SetSkipEnable(true);
    // Ends with the sequence, with SetFinish or with a skip, whichever comes first. Skipping is
    // allowed only during this wait.
    while (IsPlaying() && !core->IsSkip())
        co_yield Frame();
    core->SetSkipEnable(false);
    if (_director)
        _director->Stop(); // else what was skipped is still heard
    if (_uiRoot)
        _uiRoot->Destroy();
}

Routine BattleInitialDamage::WaitForDamageEffect() { co_yield Frame(); }

void BattleInitialDamage::AddDamage() const
{
    const auto core = BattleCore::Instance();
    core->AddDamageAll(_initialDamage.DamageValue, _initialDamage.DamageRate, ActorGroup::Enemy);
    // Asked after the damage, since this blow may itself have decided the fight.
    if (core->Setting->UseBossDefeatProduction && core->IsVictoryConditions())
        core->PlayBossDefeatProduction();
}

Routine InitialDamageEffect::WaitForAnimation()
{
    constexpr float GlideSeconds = 0.4f; // to the next camera
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Default");
    UIUtil::SetDisplay(_virtualCamera, false);
    co_yield Seconds(GlideSeconds);
}

} // namespace App
