#pragma once
#include "dungeon/events/DungeonEventSystem.hpp"
#include "dungeon/figures/DungeonBaseActor.hpp"
#include "engine/ground/Collider.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Whatever stands on a map and isn't anybody: doors, chests, places where something happens. It never changes the run
// by itself: it tells whoever asked for its touches, or wants an event of the map to run.
class DungeonLabelActor : public DungeonBaseActor
{
public:
    DungeonLabelActor() : DungeonBaseActor(ActorGroup::Object) {}

    virtual void SetDisplay(bool isShown);
    Vector3 GetCenter() const; // of its first child, when it has any

protected:
    // Whether this touch is one by the player's body, or also by a blow.
    static bool IsPlayer(const Collider* other);
    static bool IsPlayerRelated(const Collider* other);
};

// A trigger that a refused touch switches off. Back at play it is switched on again, so that whoever still stands there
// touches it once more.
class TouchLatch
{
public:
    void Cancel(Collider* trigger);
    void Resume(); // nothing unless it was cancelled

private:
    Handle<Collider> _cancelled;
};

// An event that a thing of the map names. It is looked up when it is first needed.
class NamedEvent
{
public:
    std::string Guid; // empty for none

    Ref<EventRT_Base> Get() const;
    bool Request(DungeonEventSystem::RunType runType = DungeonEventSystem::RunType::Interruption) const;

private:
    mutable Ref<EventRT_Base> _event;
};

} // namespace App

template <>
struct Engine::FieldTypeOf<App::NamedEvent> // a scene writes the event's GUID
{
    static constexpr FieldType Info{
        .Holds = FieldType::Kind::Text,
        .SetText = [](void* field, std::string text) { static_cast<App::NamedEvent*>(field)->Guid = std::move(text); },
    };
};
