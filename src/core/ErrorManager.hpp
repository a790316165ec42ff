#pragma once
#include "core/IError.hpp"
#include "core/SingletonComponent.hpp"
#include "core/StateMachine.hpp"

#include <mutex>
#include <vector>

namespace App
{

// The queue of everything that failed and that only the player can decide about. What has come in together is handed to
// the handler as one batch; the next batch begins when every error of it is done.
class ErrorManager final : public SingletonComponent<ErrorManager>
{
public:
    using Errors = std::vector<Ref<IError>>;
    class Controller;
    using Handler = Callback<Routine(Controller)>;

    void RequestError(Ref<IError> error); // from any thread
    void SetCallback(Handler handler) { _handler = std::move(handler); } // until then the errors wait

    bool IsError() const { return _stateMachine.IsState(State::Error) || !_errors.empty(); }
    template <class T>
    bool HasError() const;

private:
    enum class State
    {
        Idle,
        Error
    };

    void OnSingletonAwake() override;
    void EachFrame() override { _stateMachine.Update(); }
    Routine UpdateIdle();
    Routine UpdateError();

    StateMachine<State> _stateMachine{State::Idle};
    Handler _handler;
    Errors _errors; // the batch under way

    std::mutex _lock;
    Errors _arrived;
};

// A batch in the hands of the handler, which answers each of its errors with a retry or an abort. A kind is an error's
// class or one of its interfaces: controller.HasError<INetworkError>().
class ErrorManager::Controller
{
public:
    explicit Controller(ErrorManager::Errors errors) : Errors(std::move(errors)) {}

    template <class T>
    ErrorManager::Errors GetErrors() const
    {
        ErrorManager::Errors found;
        for (const auto& error : Errors)
            if (dynamic_cast<T*>(error.get()))
                found.push_back(error);
        return found;
    }
    template <class T>
    bool HasError() const
    {
        return !GetErrors<T>().empty();
    }
    template <class T = IError>
    void Retry() const
    {
        for (const auto& error : GetErrors<T>())
            error->Retry();
    }
    template <class T = IError>
    void Abort() const
    {
        for (const auto& error : GetErrors<T>())
            error->Abort();
    }
    void RetryAll() const { Retry(); }
    void AbortAll() const { Abort(); }

    ErrorManager::Errors Errors;
};

template <class T>
bool ErrorManager::HasError() const
{
    return Controller(_errors).HasError<T>();
}

} // namespace App
