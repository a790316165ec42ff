#include "engine/Coroutine.hpp"

#include "engine/Clock.hpp"

namespace Engine
{

bool Routine::IsOver() const { return !_body || _body.done() || _promise->Owner.IsOver(); }

bool Routine::Resume(Value& yielded)
{
    if (IsOver())
        return false;
    const auto body = _body; // this may move while it runs
    Promise& promise = *_promise;
    body.resume();
    if (promise.Error)
        std::rethrow_exception(std::exchange(promise.Error, {}));
    yielded = std::exchange(promise.Yielded, Frame{});
    return !body.done();
}

struct Coroutine::Level
{
    Routine Body;
    std::shared_ptr<WaitObject> Wait{};
    double Until = -1;
};

struct Coroutine::State
{
    std::vector<Level> Stack, Dropped; // a dropped routine may be the one that runs: it is freed after the step
    bool IsStepping = false, IsCompleted = false, IsGone = false;
    int Changes = 0;
};

Coroutine::Coroutine() : _state(std::make_shared<State>()) {}

Coroutine::~Coroutine()
{
    Stop();
    _state->IsGone = true;
}

void Coroutine::Start(Routine routine)
{
    Stop();
    _state->Stack.push_back({std::move(routine)});
}

void Coroutine::Stop()
{
    State& state = *_state;
    state.IsCompleted = false;
    ++state.Changes;
    for (Level& level : std::exchange(state.Stack, {}))
        state.Dropped.push_back(std::move(level));
    if (!state.IsStepping)
        Free(state);
}

bool Coroutine::IsRunning() const { return !_state->Stack.empty(); }
bool Coroutine::IsCompleted() const { return _state->IsCompleted; }

void Coroutine::Update()
{
    const auto state = _state; // a routine may delete its own runner
    if (std::exchange(state->IsStepping, true))
        return;
    std::exception_ptr error;
    while (!error && Step(*state, error))
    {
    }
    Free(*state);
    state->IsStepping = false;
    if (error)
        std::rethrow_exception(error);
}

void Coroutine::Free(State& state) // nested ones first: they may use what their caller holds
{
    while (!state.Dropped.empty())
    {
        const Level last = std::move(state.Dropped.back());
        state.Dropped.pop_back();
    }
}

bool Coroutine::Step(State& state, std::exception_ptr& error)
{
    if (state.Stack.empty())
        return false;
    Level& top = state.Stack.back();
    const bool isWanted = state.Stack.size() < 2 || !(&top)[-1].Body.IsOver(); // a wait ends with who waits
    const int changes = state.Changes;
    Routine::Value yielded;
    bool goesOn = false;
    try
    {
        goesOn = top.Wait    ? isWanted && top.Wait->KeepWaiting()
            : top.Until >= 0 ? isWanted && Clock::GameTime() < top.Until
                             : top.Body.Resume(yielded);
    }
    catch (...)
    {
        error = std::current_exception();
    }

    if (state.IsGone || (!goesOn && changes != state.Changes))
        return false; // it started another routine, whose turn is the next frame
    if (!goesOn)
    {
        state.Dropped.push_back(std::move(state.Stack.back()));
        state.Stack.pop_back();
        state.IsCompleted = state.Stack.empty();
        return true;
    }
    // After a replacement this lands on the new routine, which goes on when it is over.
    if (auto* routine = std::get_if<Routine>(&yielded))
        state.Stack.push_back({std::move(*routine)});
    else if (auto* wait = std::get_if<std::shared_ptr<WaitObject>>(&yielded); wait && *wait)
        state.Stack.push_back({Routine(), std::move(*wait)});
    else
    {
        if (auto* seconds = std::get_if<Seconds>(&yielded))
            state.Stack.push_back({Routine(), nullptr, Clock::GameTime() + (seconds->Value > 0 ? seconds->Value : 0)});
        return false;
    }
    return true;
}

} // namespace Engine
