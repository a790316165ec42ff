#include "engine/Component.hpp"

#include "base/Log.hpp"
#include "engine/ComponentLoop.hpp"

#include <algorithm>

namespace Engine
{

void Component::SetEnabled(bool isEnabled)
{
    _isEnabled = isEnabled;
    if (_owner && _owner->IsActiveInTree())
        Refresh();
}

void Component::Wake()
{
    if (_isCreated)
        return;
    _isCreated = true;
    ComponentLoop::Guard("WhenCreated", *this, [this] { WhenCreated(); });
}

void Component::Refresh()
{
    const bool isShown = !HasVanished() && _owner->IsActiveInTree();
    if (!isShown)
        StopRoutines();
    const bool isRunning = isShown && _isEnabled && _isCreated;
    if (isRunning == _isRunning)
        return;
    _isRunning = isRunning;
    if (isRunning)
    {
        ComponentLoop::Add(this);
        ComponentLoop::Guard("WhenEnabled", *this, [this] { WhenEnabled(); });
    }
    else
    {
        ComponentLoop::Remove(this);
        ComponentLoop::Guard("WhenDisabled", *this, [this] { WhenDisabled(); });
    }
}

void Component::Run(Routine routine)
{
    if (HasVanished() || !_owner->IsActiveInTree())
    {
        Shared::Log::Warning("engine", "a hidden object starts no routine: ", _owner->Name);
        return;
    }
    Coroutine* runner = _routines.emplace_back(std::make_unique<Coroutine>()).get();
    runner->Start(std::move(routine));
    ComponentLoop::Guard("routine", *this, [runner] { runner->Update(); });
}

void Component::StopRoutines()
{
    for (const auto& runner : _routines)
        runner->Stop(); // the frame loop frees the runners: one of them may be running right now
}

void Component::BeforeVanish() { std::erase(_owner->_components, this); }

void Component::BeforeDelete() { End(); }

void Component::End()
{
    StopRoutines();
    if (_isRunning)
    {
        _isRunning = false;
        ComponentLoop::Remove(this);
        ComponentLoop::Guard("WhenDisabled", *this, [this] { WhenDisabled(); });
    }
    if (_isCreated)
        ComponentLoop::Guard("WhenDestroyed", *this, [this] { WhenDestroyed(); });
    _isCreated = false;
}

} // namespace Engine
