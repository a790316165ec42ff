#pragma once
#include "core/actor/ActorManager.hpp"

namespace App
{

// The one actor of its type, made when it is first asked for, there until the end.
template <class T>
class PersistentSingletonActor : public Actor
{
public:
    static Handle<T> Instance()
    {
        if (!_instance)
            ActorManager::Instance()->PersistentSingletonContainer()->Add<T>();
        return _instance;
    }
    static bool Exists() { return _instance != nullptr; }

protected:
    using Actor::Actor;
    void OnAwake() override
    {
        _instance = static_cast<T*>(this); // its own start-up may already ask for it
        Actor::OnAwake();
    }

private:
    static inline Handle<T> _instance;
};

} // namespace App
