#pragma once
#include "core/QelComponent.hpp"
#include "engine/Scene.hpp"

namespace App
{

// Base of the managers: one component of the type, reached from everywhere. It stands in a loaded scene; nothing makes
// one on demand. A manager that is asked for before its own created handler has run is set up at that moment.
//   class DialogManager final : public SingletonComponent<DialogManager>
template <class T>
class SingletonComponent : public QelComponent
{
public:
    static Handle<T> Instance() // none when no scene has one
    {
        if (!_instance)
            Register(Scene::FindComponent<T>());
        return _instance;
    }
    static bool Exists() { return _instance != nullptr; } // without a search

protected:
    virtual void OnSingletonAwake() {}
    virtual void OnSingletonDestroy() {}

    void WhenCreated() final;
    // A second one that never became the instance leaves it alone.
    void WhenDestroyed() final
    {
        if (_isRegistered)
            OnSingletonDestroy();
    }

private:
    static void Register(T* manager);

    static inline Handle<T> _instance;
    bool _isRegistered = false;
};

// These need the whole manager. They stand apart, so that a source with a part of one can do with its declaration.

template <class T>
void SingletonComponent<T>::WhenCreated()
{
    if (!_instance)
        Register(dynamic_cast<T*>(this)); // a manager made of several parts shares this base among them
}

template <class T>
void SingletonComponent<T>::Register(T* manager)
{
    _instance = manager;
    if (!manager)
        return;
    SingletonComponent* self = manager;
    self->_isRegistered = true;
    self->OnSingletonAwake();
}

} // namespace App
