/*
 * Joins the parts of the field in one component, runs their event systems on each update and holds
 * the back key while it is enabled.
 */
#include "dungeon/core/DungeonCore.hpp"

#include "ui/containers/Containers.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonCore)

template <>
void SerializedSingletonActor<DungeonCore>::OnAwake()
{
    Actor::OnAwake();
    _instance = dynamic_cast<DungeonCore*>(this); // its parts share this base
}

void DungeonCore::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_prefabs, _eventPrefabs));
    fields.BindOptional(NAMED(_miniMapFloorColorContainer));
}

void DungeonCore::OnAwake()
{
    SerializedSingletonActor::OnAwake();
    OnUpdate.Add({this, [this] { UpdateEventSystems(); }});
}

void DungeonCore::WhenEnabled()
{
    _backKeyUtil.SetAcceptable(true);
    _backKeyUtil.Push(this, {this, &DungeonCore::OnTapBackKey});
}

void DungeonCore::WhenDisabled() { _backKeyUtil.Pop(this); }

void DungeonCore::ClearDungeonStart()
{
    // Listeners of _onClearDungeonStart find the player and the actors already gone but the map
    // still set.
    PlayerActor = nullptr;
    ActorEntityList.Clear();
    _onClearDungeonStart();
    SetDungeonMap(nullptr);
}

} // namespace App
