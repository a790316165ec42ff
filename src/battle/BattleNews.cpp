/*
 * Cuts the ties between a fight and its widgets when the scene goes, and lets a coroutine wait
 * while a Hold for something shown is alive.
 */
#include "battle/BattleNews.hpp"

namespace App
{

void BattleNews::Clear()
{
    // An event added to the header has to join this list, or its subscribers stay on after the
    // scene.
    const auto clear = [](auto&... events) { (events.Clear(), ...); };
    clear(OnSetUp, OnActiveCharacter, OnBpGauge, OnTurn, OnUserInput, OnConfigEnabled, OnOrder, OnNextOrder,
        OnActiveSkill, OnMark, OnTotalDamage, OnWave, OnEnemyName, OnNewRecord, OnSpawned, OnFlyText, OnFlyTextOrder,
        OnBattlePoints, OnOverDrivePoints, OnAdditionalAbility, OnTargetSign, OnHitSign, OnStatusBar, OnAbility, OnInfo,
        OnInfoClosed, OnLeader, OnPhase, OnStart, OnOrderShown, OnChain, OnEnemyNamesPaused, OnEnemyAttack, OnCritical,
        OnFlash, OnRescue, OnEscape, OnTimer, OnTurnsLeft, OnAlert, OnBreakCondition, OnBreakInfo, OnPause, OnContinue,
        OnResult);
}

Routine BattleNews::Wait(Show show)
{
    // With nothing held it ends without yielding a frame.
    while (IsHeld(show))
        co_yield Frame();
}

} // namespace App
