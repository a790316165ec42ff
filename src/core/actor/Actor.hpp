#pragma once
#include "core/actor/ActorGroup.hpp"
#include "core/actor/ActorTime.hpp"
#include "engine/Component.hpp"

namespace App
{

// A live object of a game mode. It has no frame handler of its own: the actor manager calls its events, group by group,
// and whole groups or single actors can be paused.
class Actor : public Component
{
public:
    explicit Actor(ActorGroup group);

    const uint64_t ActorId; // never used again
    const ActorGroup Group;
    const ActorTime* Time = nullptr; // the manager's, from its creation on

    // OnFixedUpdate and OnLateUpdate are heard only if somebody subscribed to them by the end of OnStart.
    Event<> OnFixedUpdate, OnUpdate, OnLateUpdate;
    Event<> OnKill;

    // Marks it and every actor below it, the last one first. Their objects go at the end of the frame.
    void Kill();
    bool IsKilled() const { return _isKilled; }
    bool IsStarted() const { return _isStarted; }

    void Pause(bool isPaused) { _isPaused = isPaused; }
    bool IsPaused() const; // by itself or with its group

protected:
    virtual void OnAwake();
    virtual void OnStart() {}

    void WhenCreated() final { OnAwake(); }
    void WhenStarted() final;
    void WhenDestroyed() override { _isKilled = true; }

private:
    friend class ActorManager;
    bool _isStarted = false, _isKilled = false, _isPaused = false;
    bool _hasFixedUpdate = false, _hasLateUpdate = false;
};

} // namespace App
