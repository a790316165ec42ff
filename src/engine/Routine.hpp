// Functions that wait with co_yield and go on in a later frame.
#pragma once
#include "engine/Handle.hpp"

#include <coroutine>
#include <exception>
#include <memory>
#include <string_view>
#include <utility>
#include <variant>

namespace Engine
{

struct Frame // go on in the next frame
{
};
struct Seconds // of game time, at least one frame
{
    float Value;
};
struct WaitObject // asked at once, then once a frame
{
    virtual ~WaitObject() = default;
    virtual bool KeepWaiting() = 0;
};

template <class T>
class Reply; // a routine that hands something back

// What a routine yields: one of the waits above or another routine, which runs at once. An empty one is over at once.
class [[nodiscard]] Routine
{
public:
    using Value = std::variant<Frame, Seconds, std::shared_ptr<WaitObject>, Routine>;
    struct Promise;
    struct promise_type;

    Routine() = default;
    Routine(Routine&& other) noexcept : _body(std::exchange(other._body, {})), _promise(other._promise) {}
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(_body, other._body);
        std::swap(_promise, other._promise);
        return *this;
    }
    ~Routine()
    {
        if (_body)
            _body.destroy();
    }

private:
    friend class Coroutine;
    template <class T>
    friend class Reply;
    template <class P>
    explicit Routine(P& promise) : _body(std::coroutine_handle<P>::from_promise(promise)),
                                   _promise(&promise)
    {
    }
    bool IsOver() const; // it has ended, or its object is gone
    bool Resume(Value& yielded); // to the next yield; false at the end
    std::coroutine_handle<> _body;
    Promise* _promise = nullptr;
};

struct Routine::Promise
{
    Promise() = default;
    Promise(const Tracked& self) : Owner(&self) {}
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    std::suspend_always yield_value(Value value)
    {
        Yielded = std::move(value);
        return {};
    }
    template <std::derived_from<WaitObject> W>
    std::suspend_always yield_value(W wait)
    {
        Yielded = std::make_shared<W>(std::move(wait));
        return {};
    }
    template <std::derived_from<WaitObject> W>
    std::suspend_always yield_value(std::shared_ptr<W> wait)
    {
        Yielded = std::shared_ptr<WaitObject>(std::move(wait));
        return {};
    }
    template <class T>
    auto await_transform(Reply<T> reply); // whatever hands nothing back is waited for with co_yield
    void unhandled_exception() { Error = std::current_exception(); }

    Value Yielded;
    std::exception_ptr Error;
    Life Owner;
};

struct Routine::promise_type : Promise
{
    promise_type() = default;
    promise_type(const Tracked& self, auto&&...) : Promise(self) {} // a member function's object comes first
    Routine get_return_object() { return Routine(*this); }
    void return_void() {}
};

// A routine outlives the call that made it. So it takes values, handles and refs, and its own object is one that can be
// seen to go.
template <class T>
constexpr bool IsKept = !std::is_reference_v<T> && !std::is_class_v<std::remove_pointer_t<T>>;
template <class T>
    requires std::is_class_v<T>
constexpr bool IsKept<T> = !std::is_same_v<std::remove_cv_t<T>, std::string_view>;
template <class T>
constexpr bool IsSelf = std::is_reference_v<T> && std::derived_from<std::remove_cvref_t<T>, Tracked>;
template <class First = int, class... Rest>
constexpr bool IsSafeRoutine = (IsKept<First> || IsSelf<First>) && (IsKept<Rest> && ...);

} // namespace Engine

template <class... Args>
struct std::coroutine_traits<Engine::Routine, Args...>
{
    static_assert(Engine::IsSafeRoutine<Args...>,
        "a Routine is no lambda, its class derives from Tracked, it takes values, handles and refs");
    using promise_type = Engine::Routine::promise_type;
};
