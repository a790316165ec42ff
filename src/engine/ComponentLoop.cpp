#include "engine/ComponentLoop.hpp"

#include "base/Log.hpp"

#include <cxxabi.h>
#include <typeinfo>

namespace Engine
{

void ComponentLoop::Add(Component* component)
{
    component->_tick = int(_components.size());
    _components.push_back(component);
    if (!component->_isStarted)
        _starting.push_back(component);
}

void ComponentLoop::Remove(Component* component)
{
    _components[size_t(component->_tick)] = nullptr;
    component->_tick = -1;
    ++_empty;
}

void ComponentLoop::Report(const char* what, const Component& component, const char* error)
{
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(typeid(component).name(), nullptr, nullptr, &status), std::free);
    Shared::Log::Error("engine", name ? name.get() : "?", " on ", component._owner->Name, ", ", what, ": ", error);
}

template <class F>
void ComponentLoop::ForEach(const char* what, F&& call)
{
    for (size_t i = 0; i < _components.size(); ++i) // handlers may add components, which join in, or remove some
        if (Component* component = _components[i]; component && component->_isStarted && !component->HasVanished())
            Guard(what, *component, [&] { call(*component); });
}

void ComponentLoop::RunStarts()
{
    for (size_t i = 0; i < _starting.size(); ++i)
        if (Component* component = _starting[i]; component && component->_isRunning && !component->_isStarted)
        {
            component->_isStarted = true;
            Guard("WhenStarted", *component, [&] { component->WhenStarted(); });
        }
    _starting.clear();
}

void ComponentLoop::RunFixedStep()
{
    ForEach("EachFixedStep", [](Component& component) { component.EachFixedStep(); });
}

void ComponentLoop::RunFrame()
{
    if (_empty > 64 && size_t(_empty) * 2 > _components.size())
    {
        std::erase(_components, nullptr);
        for (size_t i = 0; i < _components.size(); ++i)
            _components[i]->_tick = int(i);
        _empty = 0;
    }
    ForEach("EachFrame", [](Component& component) { component.EachFrame(); });
}

void ComponentLoop::RunRoutines()
{
    for (size_t i = 0; i < _components.size(); ++i)
    {
        Component* component = _components[i];
        if (!component || component->_routines.empty())
            continue;
        for (size_t k = 0; component->_routines.size() > k; ++k)
            if (Coroutine* runner = component->_routines[k].get(); runner->IsRunning())
                Guard("routine", *component, [runner] { runner->Update(); });
        std::erase_if(component->_routines, [](const auto& runner) { return !runner->IsRunning(); });
    }
}

void ComponentLoop::RunAfterFrame()
{
    ForEach("AfterFrame", [](Component& component) { component.AfterFrame(); });
}

} // namespace Engine
