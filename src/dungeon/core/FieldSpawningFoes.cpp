/*
 * Puts the foes on the field, looks them up by symbol number and clears them away again.
 * AddEnemySpawn has to register the places first, since SpawnEnemy joins them with the enemy sets
 * by that number and passes over a set without a place. On a resumed run it also leaves out foes
 * that the exploring data lists as met in battle or run away; ClearEnemyEntity writes the second
 * of these lists. ChangeEnemyModel fills a figure with its level, place, messages and icons.
 */
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "dungeon/core/FieldMiniMap.hpp"
#include "dungeon/core/FieldSpawning.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/DungeonManager.hpp"
#include "dungeon/foes/DungeonEnemyCtrlAI.hpp"
#include "dungeon/hud/DungeonAutoMessageList.hpp"
#include "dungeon/hud/DungeonEnemyStatusIconList.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

void FieldSpawning::AddEnemySpawn(DungeonEnemySpawn* spawn)
{
    // A later spawn with the same number replaces the earlier one; null is ignored.
    if (spawn)
        EnemySpawns.insert_or_assign(spawn->SymbolNo, spawn);
}

void FieldSpawning::SpawnEnemy(bool restart, int32_t addLv, SceneObject* enemyRoot,
    std::map<int32_t, DungeonEnemySetData>& symbolEnemySets, const std::vector<int64_t>& appendPopEnemys)
{
    for (SceneObject* child : std::vector(enemyRoot->Children()))
        child->Destroy();
    // Stays null for a new run, and then isGone is false for every number.
    const auto run = restart ? DungeonManager::Instance()->GetExploringData() : nullptr;
    const auto isGone = [&run](int32_t symbolNo)
    {
        return run
            && (IsExistSymbolNo(run->BattleInfo.get(), symbolNo)
                || std::ranges::find(run->RunAwayEnemySymbolIds, symbolNo) != run->RunAwayEnemySymbolIds.end());
    };
    for (auto& [symbolNo, set] : symbolEnemySets)
    {
        const auto spawn = EnemySpawns.find(symbolNo);
        // The tests go from left to right, so the spawn is looked at only after the iterator is
        // known to be valid. A set without a first enemy is passed over before a figure is made
        // for it.
        if (spawn == EnemySpawns.end() || !spawn->second || isGone(symbolNo) || !set.EnemySetData.GetFirstEnemyData())
            continue;
        const Handle<DungeonEnemyActor> actor =
            _prefabs.EnemyActor ? Instantiate<DungeonEnemyActor>(_prefabs.EnemyActor, enemyRoot) : nullptr;
        if (!actor)
            continue;
        const bool isCalled = std::ranges::find(appendPopEnemys, symbolNo) != appendPopEnemys.end();
        ChangeEnemyModel(
            set.DungeonEnemyRecord ? set.DungeonEnemyRecord->Id : 0, spawn->second, set, actor, isCalled, addLv);
        // Validity is known only after ChangeEnemyModel has run Setup. A figure that fails is
        // destroyed before it gets an entity, so ActorEntityList never holds it.
        if (!actor->IsSetupValid()) // it would be waited for in vain
        {
            actor->GetSceneObject()->Destroy();
            continue;
        }
        const auto entity = MakeRef<DungeonActorEntity>(actor);
        entity->SetController(DungeonActorEntity::CtrlType::Main, std::make_unique<DungeonEnemyCtrlAI>());
        ActorEntityList.AddEntity(entity);
    }
}

void FieldSpawning::ChangeEnemyModel(int64_t dungeonEnemyId, DungeonEnemySpawn* spawn, DungeonEnemySetData& set,
    DungeonEnemyActor* actor, bool releaseHide, int32_t addLv)
{
    // This changes the caller's set, not a copy. It comes before the first enemy is read, so that
    // BaseLv below takes in what AddLv has done.
    set.EnemySetData.AddLv(addLv);
    const auto* first = set.EnemySetData.GetFirstEnemyData();
    const Transform& place = *spawn->GetTransform();
    const auto meetGreat = [this](int32_t symbolNo, int32_t lv)
    {
        AudioManager::PlaySe(SeMap::BundleCue::Se_BlackAlternative_In);
        Tell(_prefabs.AutoMessage, &DungeonAutoMessageList::ShowMessageAlternateEnemy,
            Message::Get(MstMessageTypeEnum::BAEnemyAppeared, {lv}), symbolNo);
    };
    const auto miss = [this](int32_t symbolNo)
    {
        Tell(_prefabs.AutoMessage, &DungeonAutoMessageList::ShowMessageRareEnemy,
            Message::Get(MstMessageTypeEnum::RareEnemyEscaped), symbolNo, true);
    };
    // Both callbacks are in place before Setup runs, so a message triggered during it would
    // already have a receiver.
    actor->OnBAMessageTrigger = {this, meetGreat};
    actor->OnEscapeMessageTrigger = {this, miss};
    // Missing data has fallbacks: no record gives a life time of 0, no first enemy gives level and
    // id 0, and no map gives rim light rates of 1. With a map the foe starts at the centre of its
    // grid cell, otherwise exactly where the spawn stands.
    actor->Setup({.SymbolNo = spawn->SymbolNo,
        .LifeTime = set.DungeonEnemyRecord ? set.DungeonEnemyRecord->LifeTime : 0,
        .RimLightAddRate = _dungeonMap ? _dungeonMap->RimlightAddRate : 1,
        .RimLightMulRate = _dungeonMap ? _dungeonMap->RimlightMulRate : 1,
        .IsHide = spawn->IsHide != releaseHide,
        .BaseLv = first ? first->Lv : 0,
        .DungeonEnemyId = dungeonEnemyId,
        .EnemyId = first ? first->GetEnemyId() : 0,
        .StartPosition = _dungeonMap ? _dungeonMap->GetGridCenter(place.Position()) : place.Position(),
        .StartRotation = place.Rotation(),
        .RoutePoints = spawn->RouteList,
        .SummonEnemys = spawn->SummonList});
    const auto mini = Dungeon<FieldMiniMap>();
    if (DungeonEnemyStatusIconList* signs = mini ? mini->CreateEnemyStatusIconList() : nullptr)
    {
        // The name uses the figure's own symbol number, so this has to follow Setup, which is
        // given that number.
        signs->GetSceneObject()->Name = "EnemyStatusIcon_" + std::to_string(actor->GetSymbolNo());
        actor->SetStatusInfoObj(signs);
    }
}

DungeonEnemyActor* FieldSpawning::GetEnemyActor(int64_t symbolNo) const
{
    for (const auto& entity : ActorEntityList.Entitys())
        if (auto* enemy = entity->GetEnemyActor(); enemy && enemy->GetSymbolNo() == symbolNo)
            return enemy;
    return nullptr;
}

void FieldSpawning::ClearEnemyEntity(int64_t symbolNo, bool isRunAway)
{
    // Goes over a copy of the entities, so Clear may change the list without upsetting the loop.
    // There is no early exit: every foe with this number is cleared.
    for (const auto& entity : std::vector(ActorEntityList.Entitys()))
        if (const auto* enemy = entity->GetEnemyActor(); enemy && enemy->GetSymbolNo() == symbolNo)
            entity->Clear();
    const auto run = isRunAway ? DungeonManager::Instance()->GetExploringData() : nullptr;
    // The search beforehand keeps a number from being listed twice when the same foe is cleared
    // again.
    if (run && std::ranges::find(run->RunAwayEnemySymbolIds, symbolNo) == run->RunAwayEnemySymbolIds.end())
        run->RunAwayEnemySymbolIds.push_back(symbolNo); // it doesn't come back when the run goes on
}

} // namespace App
