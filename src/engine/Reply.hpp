// Routines that hand something back.
#pragma once
#include "engine/Routine.hpp"

#include <concepts>
#include <memory>

namespace Engine
{

// A question whose answer takes frames. Whoever waits for it gets the answer, or zero when none came: the one who was
// asked is gone, or failed.
//   Reply<int> Die::Roll() { co_yield Seconds{1}; co_return 4; }
//   const int eyes = co_await _die->Roll();
// It only runs when it is waited for, and is a Routine for those who don't ask how it went.
template <class T>
class [[nodiscard]] Reply
{
public:
    struct promise_type;

    Reply() : Reply(T()) {}
    template <std::convertible_to<T> Known>
    Reply(Known known) : _answer(std::make_shared<T>(std::move(known))) // nothing has to be waited for
    {
    }
    operator Routine() && { return std::move(_routine); }

private:
    friend struct Routine::Promise;
    struct Wait
    {
        Reply Asked;
        Routine::Promise* Asking;

        bool await_ready() const noexcept { return false; }
        void await_suspend(std::coroutine_handle<>) noexcept { Asking->Yielded = std::move(Asked._routine); }
        T await_resume() { return std::move(*Asked._answer); }
    };

    Reply(promise_type& promise) : _routine(promise), _answer(promise.Answer) {}

    Routine _routine;
    std::shared_ptr<T> _answer; // outlives whoever is asked
};

template <class T>
struct Reply<T>::promise_type : Routine::Promise
{
    promise_type() = default;
    promise_type(const Tracked& self, auto&&...) : Promise(self) {}
    Reply get_return_object() { return Reply(*this); }
    void return_value(T value) { *Answer = std::move(value); }

    std::shared_ptr<T> Answer = std::make_shared<T>();
};

template <class T>
auto Routine::Promise::await_transform(Reply<T> reply)
{
    return typename Reply<T>::Wait{std::move(reply), this};
}

} // namespace Engine

template <class T, class... Args>
struct std::coroutine_traits<Engine::Reply<T>, Args...>
{
    static_assert(Engine::IsSafeRoutine<Args...>,
        "a Reply is no lambda, its class derives from Tracked, it takes values, handles and refs");
    using promise_type = typename Engine::Reply<T>::promise_type;
};
