/*
 * Runs one battle from a written order. FightOrder turns the words into a setting, BattleManager
 * starts, plays and unloads the battle, and then the object for the end is shown.
 */
#include "stage/Fight.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "battle/flow/BattleManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "hub/battle/QuestBattles.hpp"
#include "hub/item/Belongings.hpp"
#include "stage/FightOrder.hpp"

namespace App
{

HOVRA_COMPONENT(Fight)

void Fight::Bind(SceneFields& fields) { fields.Bind(NAMED(_order, _over)); }

Routine Fight::Play()
{
    // Taking the order empties it, so the next fight goes back to the words of its scene.
    const FightOrder order = FightOrder::Read(Order.empty() ? _order : std::exchange(Order, {}));
    order.Setting->PlayerName = Hub<Belongings>()->GetHeroName();
    order.Setting->ClientPartyBattleResult = Hub<QuestBattles>()->CalcBattleResult(
        {.PartyData = order.Setting->PartyData, .FixedGold = 60, .FixedExp = 300});
    const auto manager = BattleManager::Instance();
    co_yield manager->StartBattle(GetSceneObject()->GetScene()->Name(), order.Setting);
    // Comes after StartBattle, and only if there is a normal battle system to take it.
    if (const auto system = NormalBattleSystem::Instance())
        system->SetAutoBattleEnable(order.IsAuto);
    if (const auto loading = NowLoading::Instance())
        loading->Hide();
    co_yield manager->PlayBattle();
    co_yield manager->WaitForBattleFinished();
    co_yield manager->Unload();
    // Let go only once the battle has been unloaded.
    ObjectPoolManager::Instance()->ReleaseRefAll();
    SetSceneObjectActive(_over, true);
}

} // namespace App
