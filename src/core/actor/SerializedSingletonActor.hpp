#pragma once
#include "core/actor/Actor.hpp"

namespace App
{

// The one actor of its type in the loaded scenes: the last one that woke.
template <class T>
class SerializedSingletonActor : public Actor
{
public:
    static Handle<T> Instance() { return _instance; }
    static bool Exists() { return _instance != nullptr; }

protected:
    using Actor::Actor;
    void OnAwake() override
    {
        Actor::OnAwake();
        _instance = static_cast<T*>(this);
    }

private:
    static inline Handle<T> _instance;
};

} // namespace App
