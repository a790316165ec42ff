#pragma once
#include "core/actor/Actor.hpp"

#include <array>

namespace App
{

// Updates every actor. Made when it is first asked for, there until the end.
class ActorManager final : public Component
{
public:
    static Handle<ActorManager> Instance();
    static uint64_t GenerateActorId() { return _nextActorId++; }

    void Initialize() {} // start-up makes the manager early
    void Register(Actor* actor);

    void PauseGroups(bool isPaused, ActorGroupMask groups);
    void ClearPauseGroup() { _pausedGroups = ActorGroupMask::None; }
    bool IsPaused(ActorGroup group) const { return (_pausedGroups & MaskOf(group)) != ActorGroupMask::None; }

    SceneObject* PersistentSingletonContainer();

private:
    void EachFixedStep() override;
    void EachFrame() override;
    void AfterFrame() override;
    void UpdateActor(Actor& actor);

    static inline uint64_t _nextActorId = 1;
    static inline ActorTime _globalTime;

    std::array<std::vector<Handle<Actor>>, size_t(ActorGroup::Max)> _actorGroups;
    std::vector<Handle<Actor>> _fixedUpdateActors, _lateUpdateActors, _killedActors; // of the last frame
    Handle<SceneObject> _persistentSingletonContainer;
    ActorGroupMask _pausedGroups = ActorGroupMask::None;
};

} // namespace App
