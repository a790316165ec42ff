/*
 * Asks the run for an exit event to DestNo when the player's body touches the stairs. If the run
 * refuses, the latch switches the trigger off until ResumeTouchCancel, and whoever still stands
 * there then touches it anew.
 */
#include "dungeon/things/DungeonStairsObject.hpp"

#include "audio/AudioManager.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/events/kinds/FlowEvents.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonStairsObject)

void DungeonStairsObject::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SymbolNo, DestNo));
    fields.BindOptional(NAMED(_iconPos));
    fields.BindOperations(this, NAMED(&DungeonStairsObject::OnEnter));
}

Vector3 DungeonStairsObject::GetIconPos() const
{
    // Without a node of its own the icon stands at the stairs themselves.
    return (_iconPos ? _iconPos->GetTransform() : GetTransform())->Position();
}

void DungeonStairsObject::OnEnter(Collider* other)
{
    const auto run = Dungeon<FieldRun>();
    if (!IsPlayer(other) || !run)
        return;
    // A refusal returns here, so the sound below is heard only when the exit really starts.
    if (!run->RequestEventStart(EventRT_Exit::CreateSymbolEncount(DestNo), DungeonEventSystem::RunType::Interruption))
        return _latch.Cancel(Get<Collider>()); // a run that goes on here hasn't begun to listen yet
    AudioManager::PlaySe(SeMap::BundleCue::Se_Exit);
}

} // namespace App
