/*
 * Keeps figures in the order they were added and passes frame steps and pauses on to them. Those
 * loops walk a copy of the list, so an entity that leaves midway stays alive until the loop ends,
 * and one that joins waits for the next call.
 */
#include "dungeon/figures/DungeonActorEntityList.hpp"

#include <algorithm>

namespace App
{

void DungeonActorEntityList::AddEntity(Entity entity)
{
    if (entity && !GetEntity(entity->GetActor()))
        _entitys.push_back(std::move(entity));
}

int DungeonActorEntityList::GetIndex(const DungeonCharaActor* actor) const
{
    // A null actor matches nothing, so entities whose figure is gone are not found by it.
    const auto found =
        std::ranges::find_if(_entitys, [actor](const Entity& entity) { return actor && entity->GetActor() == actor; });
    return found == _entitys.end() ? -1 : int(found - _entitys.begin());
}

DungeonActorEntityList::Entity DungeonActorEntityList::GetEntity(const DungeonCharaActor* actor) const
{
    const int index = GetIndex(actor);
    return index < 0 ? nullptr : _entitys[size_t(index)];
}

void DungeonActorEntityList::RemoveEntity(const DungeonCharaActor* actor)
{
    if (const Entity entity = GetEntity(actor))
    {
        entity->Clear();
        std::erase(_entitys, entity);
    }
}

void DungeonActorEntityList::RemoveInvalidEntity()
{
    // These go without Clear(), unlike in RemoveEntity().
    std::erase_if(_entitys, [](const Entity& entity) { return !entity->IsValid(); });
}

void DungeonActorEntityList::Clear()
{
    // The list is emptied first, so whatever Clear() sets off finds nobody here.
    for (const Entity& entity : std::exchange(_entitys, {}))
        entity->Clear();
}

bool DungeonActorEntityList::IsSetupFinishedAll() const
{
    // A figure that is gone holds nobody up, and an empty list counts as finished.
    return std::ranges::all_of(
        _entitys, [](const Entity& entity) { return !entity->GetActor() || entity->GetActor()->SetupFinished; });
}

void DungeonActorEntityList::UpdateEntity()
{
    for (const Entity& entity : std::vector(_entitys))
        entity->Update();
}

void DungeonActorEntityList::UpdateEnemyHideAppear()
{
    for (const Entity& entity : std::vector(_entitys))
        if (entity->IsValid() && entity->GetEnemyActor())
            entity->UpdateHideAppear();
}

void DungeonActorEntityList::Pause(bool isPaused)
{
    for (const Entity& entity : std::vector(_entitys))
        entity->Pause(isPaused);
}

void DungeonActorEntityList::PauseEnemy(bool isPaused)
{
    for (const Entity& entity : std::vector(_entitys))
        if (entity->IsValid() && entity->GetEnemyActor())
            entity->Pause(isPaused);
}

} // namespace App
