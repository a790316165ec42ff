#pragma once
#include "engine/Callback.hpp"
#include "engine/Routine.hpp"

#include <tuple>

namespace Engine
{

// Runs one routine and what it waits for. The owner calls Update() once a frame; nothing moves without it.
class Coroutine
{
public:
    Coroutine();
    Coroutine(const Coroutine&) = delete;
    ~Coroutine();

    void Start(Routine routine); // drops whatever ran before
    void Stop();
    bool IsRunning() const;
    bool IsCompleted() const;

    // One step. An error ends the routine that raised it and is thrown on from here; whoever waited for that routine
    // goes on in the next frame.
    void Update();

private:
    struct Level;
    struct State;

    static void Free(State& state);
    static bool Step(State& state, std::exception_ptr& error); // false when the frame is over

    std::shared_ptr<State> _state;
};

// What several parties write and read, such as a window and the routine that waits for it. It lives as long as any of
// them, and starts as zero.
//   const Answer<bool> isClosed;
//   window->OnClose = {Always, [isClosed] { *isClosed = true; }};
//   while (!*isClosed) ...
template <class... T>
class Answer
{
public:
    using Value = std::conditional_t<sizeof...(T) == 1, std::tuple_element_t<0, std::tuple<T...>>, std::tuple<T...>>;

    Answer(Value initial = {}) : _value(std::make_shared<Value>(std::move(initial))) {}
    operator Callback<void(T...)>() const
    {
        return {Always, [value = _value](T... answer) { *value = Value(std::move(answer)...); }};
    }
    Value& operator*() const { return *_value; }
    Value* operator->() const { return _value.get(); }

private:
    std::shared_ptr<Value> _value;
};

} // namespace Engine
