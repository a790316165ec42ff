#pragma once
#include "dungeon/figures/DungeonActorEntity.hpp"

namespace App
{

// Everybody on the field, in the order in which they act: the leader, those who follow, foes, people in need. Figures
// may come and go while it is being told something.
class DungeonActorEntityList
{
public:
    using Entity = Ref<DungeonActorEntity>;
    const std::vector<Entity>& Entitys() const { return _entitys; }

    void AddEntity(Entity entity); // a figure only once
    int GetIndex(const DungeonCharaActor* actor) const; // -1 for none
    Entity GetEntity(const DungeonCharaActor* actor) const;
    void RemoveEntity(const DungeonCharaActor* actor); // it ends
    void RemoveInvalidEntity();
    void Clear(); // all of them end

    bool IsSetupFinishedAll() const;
    void UpdateEntity(); // once a frame
    void UpdateEnemyHideAppear();
    void Pause(bool isPaused);
    void PauseEnemy(bool isPaused);

private:
    std::vector<Entity> _entitys;
};

} // namespace App
