/*
 * Brings enemies onto the field. Planned sets come from the battle's settings in the order of
 * _enesetIndex, which moves on only after a set has been placed; InstantiateEneset places one set
 * per call, InstantiateAllEnemy as many as fit. Summoned sets go through SpawnEnemySetInt, which
 * checks for room first and leaves that index alone. New figures are awaited until they are idle,
 * so the turn order is shown again only with figures that already stand.
 */
#include "battle/flow/NormalBattleSystem.hpp"
#include "core/Message.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

namespace
{

// Ends also when the figure falls or disappears meanwhile, else the wait would never finish.
Routine WaitForIdle(Handle<CharacterActor> figure)
{
    while (!IsNullOrDead(figure) && !figure->IsIdleState())
        co_yield Frame();
}

} // namespace

bool NormalBattleSystem::IsRestEneset() const
{
    return size_t(_enesetIndex) < BattleCore::Instance()->Setting->EnemySetDatas.size();
}

void NormalBattleSystem::TellWave()
{
    BattleNews::OnWave(_enesetIndex, int32_t(BattleCore::Instance()->Setting->EnemySetDatas.size()));
}

Routine NormalBattleSystem::PlaceEnemies(
    EnemySetData set, Handle<CharacterActor> summoner, int32_t initialTurnPoint, bool isSamePosition)
{
    const auto world = BattleCore::Instance();
    std::vector<Handle<CharacterActor>> placed;
    for (const auto& enemy : set.Enemys)
    {
        // Only the first figure that really appears takes the summoner's place: placed is empty
        // until then, so if the first of three fails to spawn, the second gets it.
        EnemyActor* figure = isSamePosition && placed.empty() && summoner
            ? world->SpawnEnemy(enemy, *summoner->GetSceneObject())
            : world->SpawnEnemy(enemy);
        if (!figure)
            continue;
        figure->Status->SetInitialTurnPoint(initialTurnPoint);
        figure->Status->Reset();
        figure->Status->Summoner = summoner ? summoner->Status.get() : nullptr;
        placed.push_back(figure);
    }
    for (const auto& figure : placed)
        co_yield WaitForIdle(figure);
    if (_playBattle) // the opening shows those who stand before it
        for (const auto& figure : placed)
            if (!IsNullOrDead(figure))
                co_yield static_cast<EnemyActor*>(static_cast<CharacterActor*>(figure))->PlaySpawnEffect(0);
}

Routine NormalBattleSystem::InstantiateEneset()
{
    if (!IsRestEneset())
        co_return;
    co_yield PlaceEnemies(BattleCore::Instance()->Setting->EnemySetDatas[size_t(_enesetIndex)], nullptr, 0, false);
    ++_enesetIndex;
    TellWave();
}

Routine NormalBattleSystem::InstantiateAllEnemy()
{
    const auto world = BattleCore::Instance();
    while (IsRestEneset())
    {
        const EnemySetData set = world->Setting->EnemySetDatas[size_t(_enesetIndex)];
        // Without room for the whole set it stops with the index unchanged, and the next call
        // tries the same set again. With two free places a set of three waits entire.
        if (!world->IsVacantEnemy(int32_t(set.Enemys.size())))
            co_return;
        for (const auto& enemy : set.Enemys)
            if (const Handle<EnemyActor> figure = world->SpawnEnemy(enemy))
            {
                figure->StartSpawnEffect(0);
                co_yield WaitForIdle(figure);
                RebuildOrder();
                co_yield Seconds(0.15f);
            }
        ++_enesetIndex;
        UpdateActiveOrder();
        co_yield BattleNews::Wait(BattleNews::Show::Order);
        TellWave();
    }
}

Routine NormalBattleSystem::SpawnEnemySetInt(EnemySetData set, Handle<CharacterActor> summoner,
    int32_t initialTurnPoint, bool isBirdViewCamera, bool isSamePosition)
{
    const auto world = BattleCore::Instance();
    if (!world->IsVacantEnemy(int32_t(set.Enemys.size())))
    {
        if (summoner)
            co_yield WaitForBattleInfoWindow("", Message::Get(MstMessageTypeEnum::BattleMsgNobodyCame), 1);
        co_return;
    }
    const bool isSeen = world->IsSeen(), wasBirdView = world->IsBirdViewCamera();
    if (isSeen)
    {
        BattleCore::LoadEnemySet(set);
        co_yield ObjectPoolManager::Instance()->WaitForLoading();
    }
    if (isBirdViewCamera && isSeen)
    {
        world->SetBirdViewCamera(true);
        co_yield Seconds(1);
    }
    co_yield PlaceEnemies(set, summoner, initialTurnPoint, isSamePosition);
    // Kept apart from the planned sets, so IsRestEneset doesn't count it. Moved only here, after
    // the last use of set.
    _additionalEnemySetDatas.push_back(std::move(set));
    RebuildOrder();
    UpdateActiveOrder();
    if (isBirdViewCamera && isSeen)
    {
        co_yield Seconds(1);
        world->SetBirdViewCamera(wasBirdView);
    }
}

Routine NormalBattleSystem::InfoChangeAction()
{
    // The list is emptied before the first wait, so changes noted while a window is open go into
    // the fresh list and are shown at the next call.
    for (const auto& enemy : std::exchange(BattleCore::Instance()->ChangedEnemies, {}))
    {
        if (IsNullOrDead(enemy))
            continue;
        co_yield WaitForBattleInfoWindow("",
            Message::Get(MstMessageTypeEnum::BattleMsgChangeAction, {enemy->GetName()}), 1.5f,
            BattleNews::InfoColor::Danger);
        co_yield Seconds(0.5f);
    }
}

} // namespace App
