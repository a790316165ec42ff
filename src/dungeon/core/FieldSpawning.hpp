#pragma once
#include "assets/BatchLoader.hpp"
#include "dungeon/core/FieldBase.hpp"
#include "dungeon/DungeonEnemyInfo.hpp"

#include <map>

namespace App
{

class DungeonEnemyActor;
class DungeonEnemySpawn;
class DungeonItemObject;
class DungeonItemSpawn;
class DungeonPartyUnitActor;

// Brings the figures onto the field, and knows them.
class FieldSpawning : public virtual FieldBase
{
public:
    // ---- the crew: FieldSpawningCrew.cpp

    struct Place
    {
        Vector3 Position;
        Quaternion Rotation;
    };
    Place GetStartPoint(bool restart) const; // where the run was left, if it goes on
    DungeonPlayerActor* SpawnPlayer(
        bool restart, const ClientPartyData& partyData, SceneObject* playerRoot, bool topOnly);
    DungeonPartyUnitActor* SpawnPartyUnit(
        const ClientPartyUnitData& unit, SceneObject* playerRoot, bool restart, int32_t partyIndex);
    static bool IsAfoot(const Ref<ClientPartyUnitData>& unit); // it stands, and its coat has a row for walking
    // The first who is afoot; when everybody has fallen, the first of all.
    static Ref<ClientPartyUnitData> FindLeader(const ClientPartyData& party);
    void ChangePlayerModel(const ClientPartyUnitData& unit, DungeonPlayerActor* actor, const Place& place);
    void ChangePartyUnitModel(const ClientPartyUnitData& unit, DungeonPartyUnitActor* actor, const Place& place);
    void SetUpAutoRunPath();

    // ---- foes: FieldSpawningFoes.cpp

    std::map<int32_t, Handle<DungeonEnemySpawn>> EnemySpawns; // by their number on the map
    void AddEnemySpawn(DungeonEnemySpawn* spawn);
    void SpawnEnemy(bool restart, int32_t addLv, SceneObject* enemyRoot,
        std::map<int32_t, DungeonEnemySetData>& symbolEnemySets, const std::vector<int64_t>& appendPopEnemys);
    void ChangeEnemyModel(int64_t dungeonEnemyId, DungeonEnemySpawn* spawn, DungeonEnemySetData& set,
        DungeonEnemyActor* actor, bool releaseHide, int32_t addLv);
    DungeonEnemyActor* GetEnemyActor(int64_t symbolNo) const;
    void ClearEnemyEntity(int64_t symbolNo, bool isRunAway);

    void PauseActorEntity(bool isPaused) { ActorEntityList.Pause(isPaused); }
    void PauseEnemyActorEntity(bool isPaused) { ActorEntityList.PauseEnemy(isPaused); }

    // ---- what lies there

    void AddDungeonItemObject(DungeonItemObject* object);
    const std::vector<Handle<DungeonItemObject>>& GetDungeonItemObjectList() const { return _itemObjectList; }
    std::vector<Handle<DungeonItemSpawn>> GetItemSpawnList() const;

    // ---- loads, before the run begins: FieldSpawningLoads.cpp

    static void LoadTreasureModel();
    static void LoadDungeonVfx();
    static void LoadItemObject();
    static std::string GetEventModelPath(int64_t eventModelId); // empty for none
    void LoadEventModel(BatchLoader& batchLoader) const;
    void SetupEventModel(const BatchLoader& batchLoader);
    Routine DownloadDramaResource(); // of the stories that the map can tell

protected:
    FieldSpawning();
    template <class T> // a copy of the template, and the figure in it
    static T* SpawnActor(const Ref<const Template>& source, SceneObject* parent);

private:
    std::vector<Handle<DungeonItemObject>> _itemObjectList;
};

} // namespace App
