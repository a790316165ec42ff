#pragma once
#include "core/actor/SerializedSingletonActor.hpp"
#include "dungeon/core/Widgets.hpp"
#include "dungeon/figures/DungeonActorEntityList.hpp"
#include "hub/party/ClientPartyData.hpp"

namespace App
{

class DungeonCore;
class DungeonMap;
template <>
void SerializedSingletonActor<DungeonCore>::OnAwake(); // where all parts of the core are known

// What every part of the core stands on: the map, who walks there, and the scene's widgets.
class FieldBase : public SerializedSingletonActor<DungeonCore>
{
public:
    static FieldBase* Current(); // see Dungeon()

    Handle<DungeonPlayerActor> PlayerActor; // who leads the crew
    DungeonActorEntityList ActorEntityList;

    void SetDungeonMap(DungeonMap* map);
    DungeonMap* GetDungeonMap() const { return _dungeonMap; } // none until its scene has come
    const PrefabContainer& Prefabs() const { return _prefabs; }
    const EventPrefabContainer& EventPrefabs() const { return _eventPrefabs; }

    // The run's party, none without a run. Parts of the core change its members in place.
    Callback<Ref<ClientPartyData>()> OnGetClientPartyData;

protected:
    FieldBase() : SerializedSingletonActor(ActorGroup::System) {}

    Event<> _onClearDungeonStart; // a run begins: forget the one before

    PrefabContainer _prefabs;
    EventPrefabContainer _eventPrefabs;
    Handle<DungeonMap> _dungeonMap;
};

} // namespace App
