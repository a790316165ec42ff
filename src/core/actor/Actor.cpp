/*
 * Ties an actor to ActorManager, which it joins on waking and which calls its events from then on.
 * Kill only marks actors and fires OnKill; the manager destroys their objects later.
 */
#include "core/actor/Actor.hpp"

#include "core/actor/ActorManager.hpp"

namespace App
{

Actor::Actor(ActorGroup group) : ActorId(ActorManager::GenerateActorId()), Group(group) {}

void Actor::OnAwake() { ActorManager::Instance()->Register(this); }

void Actor::WhenStarted()
{
    _isStarted = true;
    OnStart();
    // Read just once, here; UpdateActor goes by these flags when it fills its lists.
    _hasFixedUpdate = !OnFixedUpdate.IsEmpty();
    _hasLateUpdate = !OnLateUpdate.IsEmpty();
}

bool Actor::IsPaused() const { return _isPaused || ActorManager::Instance()->IsPaused(Group); }

void Actor::Kill()
{
    if (_isKilled)
        return;
    const auto actors = GetSceneObject()->GetAllInChildren<Actor>(true);
    const auto kill = [](Actor* actor)
    {
        if (actor && !std::exchange(actor->_isKilled, true)) // first, so that a handler may kill it again
            actor->OnKill();
    };
    for (size_t i = actors.size(); i-- > 0;)
        if (actors[i] != this)
            kill(actors[i]);
    // Comes last, so while the handlers of the actors below run, this one does not yet count as
    // killed.
    kill(this);
}

} // namespace App
