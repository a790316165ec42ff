/*
 * Collects errors from other threads and passes them to the handler in batches. The two states
 * alternate, and _errors must be empty before _arrived is taken over.
 */
#include "core/ErrorManager.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(ErrorManager)

void ErrorManager::OnSingletonAwake()
{
    Scene::KeepForever(GetSceneObject());
    _stateMachine.Register(State::Idle, {this, &ErrorManager::UpdateIdle});
    _stateMachine.Register(State::Error, {this, &ErrorManager::UpdateError});
}

void ErrorManager::RequestError(Ref<IError> error)
{
    error->SetErrorDone(false);
    // The lock guards _arrived alone; _errors belongs to the updating thread.
    const std::lock_guard guard(_lock);
    _arrived.push_back(std::move(error));
}

Routine ErrorManager::UpdateIdle()
{
    while (_errors.empty())
    {
        {
            const std::lock_guard guard(_lock);
            std::swap(_errors, _arrived);
        }
        co_yield Frame{};
    }
    _stateMachine.Next(State::Error);
}

Routine ErrorManager::UpdateError()
{
    if (_handler)
        co_yield _handler(Controller(_errors));
    else
        co_yield Frame{};
    // Errors left undone stay, and UpdateIdle then returns to Error without fetching new ones.
    std::erase_if(_errors, [](const auto& error) { return error->IsErrorDone(); });
    _stateMachine.Next(State::Idle);
}

} // namespace App
