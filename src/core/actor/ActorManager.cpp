/*
 * Drives the actors from three engine handlers. EachFrame sets the shared time, updates the groups
 * and rebuilds the lists for the other two. EachFixedStep walks the list that the last EachFrame
 * left, so an actor must have been through one update before it gets fixed steps. AfterFrame does
 * the late updates and then destroys what was killed.
 */
#include "core/actor/ActorManager.hpp"

#include "engine/Clock.hpp"
#include "engine/ComponentLoop.hpp"
#include "engine/Scene.hpp"

namespace App
{

Handle<ActorManager> ActorManager::Instance()
{
    static Handle<ActorManager> instance;
    if (!instance)
    {
        auto* object = new SceneObject("ActorManager");
        Scene::KeepForever(object);
        instance = object->Add<ActorManager>();
    }
    return instance;
}

SceneObject* ActorManager::PersistentSingletonContainer()
{
    if (!_persistentSingletonContainer)
        _persistentSingletonContainer = new SceneObject("SingletonContainer", GetSceneObject());
    return _persistentSingletonContainer;
}

void ActorManager::Register(Actor* actor)
{
    _actorGroups[size_t(actor->Group)].push_back(actor);
    actor->Time = &_globalTime;
}

void ActorManager::PauseGroups(bool isPaused, ActorGroupMask groups)
{
    // With System and Enemy paused the mask is 5; releasing Enemy gives 5 & ~4 = 1, System alone.
    // Pauses are not counted, so one release ends any number of them.
    _pausedGroups = isPaused ? _pausedGroups | groups : _pausedGroups & ~groups;
}

void ActorManager::EachFixedStep()
{
    _globalTime.FixedDeltaTime = Clock::FixedDeltaTime();
    for (const auto& actor : _fixedUpdateActors)
        if (actor && !actor->IsPaused())
            ComponentLoop::Guard("OnFixedUpdate", *actor, [&] { actor->OnFixedUpdate(); });
}

void ActorManager::EachFrame()
{
    _fixedUpdateActors.clear();
    _lateUpdateActors.clear();
    _globalTime.Time = Clock::GameTime();
    _globalTime.DeltaTime = Clock::DeltaTime();
    _globalTime.DateTime = Clock::Now();

    for (auto& group : _actorGroups)
    {
        // By index, since a handler may create an actor and make the vector reallocate. One that
        // joins a group already passed waits for the next frame.
        for (size_t i = 0; i < group.size(); ++i) // actors that come in meanwhile are looked at too
            if (Actor* actor = group[i])
                UpdateActor(*actor);
        // Left until after the loop, so that no index shifts during it.
        std::erase(group, nullptr);
    }
}

void ActorManager::UpdateActor(Actor& actor)
{
    const bool isUpdated = !actor.IsPaused() && actor._isStarted && !actor._isKilled && actor.IsActiveAndEnabled();
    if (isUpdated)
        ComponentLoop::Guard("OnUpdate", actor, [&] { actor.OnUpdate(); });
    // Read again after OnUpdate, so an actor that kills itself there is collected in the same
    // frame. Paused and disabled actors are collected too.
    if (actor._isKilled)
        _killedActors.push_back(&actor);
    else if (isUpdated)
    {
        if (actor._hasFixedUpdate)
            _fixedUpdateActors.push_back(&actor);
        if (actor._hasLateUpdate)
            _lateUpdateActors.push_back(&actor);
    }
}

void ActorManager::AfterFrame()
{
    // Checked once more, as an actor may have gone or been paused since its update.
    for (const auto& actor : _lateUpdateActors)
        if (actor && !actor->IsPaused())
            ComponentLoop::Guard("OnLateUpdate", *actor, [&] { actor->OnLateUpdate(); });
    // The member is emptied first, so nothing that a Destroy sets off can change the list being
    // walked.
    for (const auto& actor : std::exchange(_killedActors, {}))
        if (actor)
            actor->GetSceneObject()->Destroy();
}

} // namespace App
