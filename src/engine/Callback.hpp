#pragma once
#include "engine/Tracked.hpp"

#include <algorithm>
#include <concepts>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

namespace Engine
{

inline constexpr struct AlwaysTag
{
} Always;

// What every operation takes that answers later or asks back. Empty, or once its owner is gone, it does nothing and
// returns the zero value.
//   {this, &Dialog::OnClickYes}          equal to any other of the same owner and operation
//   {this, [this](int code) { ... }}
//   {Always, [list](int code) { ... }}   no owner: captures shared data, never a pointer or a reference
template <class Signature>
class Callback;

template <class R, class... Args>
class Callback<R(Args...)>
{
public:
    Callback(std::nullptr_t = nullptr) {}
    template <class F>
        requires std::convertible_to<F, R (*)(Args...)>
    Callback(F function) : Callback(Always, function)
    {
    }
    template <class F>
        requires std::is_invocable_r_v<R, F&, Args...>
    Callback(AlwaysTag, F function) : _body(std::make_shared<Closure<F>>(std::move(function)))
    {
    }
    template <class F>
        requires std::is_invocable_r_v<R, F&, Args...>
    Callback(const Tracked* owner, F function) : Callback(Always, std::move(function))
    {
        _owner = owner;
    }
    template <class Owner, class F>
        requires std::is_member_function_pointer_v<F>
    Callback(Owner* owner, F operation) : _body(std::make_shared<Operation<Owner, F>>(owner, operation)),
                                          _owner(owner)
    {
    }

    explicit operator bool() const { return _body && !_owner.IsOver(); }
    bool operator==(const Callback& other) const
    {
        return _body == other._body || (_body && other._body && _body->Equals(*other._body));
    }
    R operator()(Args... args) const
    {
        if (!*this)
            return R();
        const auto body = _body; // it may replace this callback while it runs
        return body->Run(std::forward<Args>(args)...);
    }

private:
    struct Body
    {
        virtual ~Body() = default;
        virtual R Run(Args... args) = 0;
        virtual bool Equals(const Body&) const { return false; }
    };
    template <class F>
    struct Closure : Body
    {
        explicit Closure(F function) : Function(std::move(function)) {}
        R Run(Args... args) override { return Function(std::forward<Args>(args)...); }
        bool Equals(const Body& other) const override
        {
            if constexpr (std::is_pointer_v<F>)
                if (const auto* same = dynamic_cast<const Closure*>(&other))
                    return same->Function == Function;
            return false;
        }
        F Function;
    };
    template <class Owner, class F>
    struct Operation : Body
    {
        Operation(Owner* self, F function) : Self(self), Function(function) {}
        R Run(Args... args) override { return (Self->*Function)(std::forward<Args>(args)...); }
        bool Equals(const Body& other) const override
        {
            const auto* same = dynamic_cast<const Operation*>(&other);
            return same && same->Self == Self && same->Function == Function;
        }
        Owner* Self;
        F Function;
    };
    std::shared_ptr<Body> _body;
    Life _owner;
};

// Handlers, told in the order of their subscription; they may come and go meanwhile.
template <class... Args>
class Event
{
public:
    void Add(Callback<void(Args...)> handler)
    {
        Handlers& handlers = Own();
        std::erase_if(handlers, IsOver); // an event may outlive many of its listeners
        handlers.push_back(std::move(handler));
    }
    void AddOnce(const Callback<void(Args...)>& handler) // as the last one, wherever it stood
    {
        Remove(handler);
        Add(handler);
    }
    void Remove(const Callback<void(Args...)>& handler)
    {
        if (_handlers)
            std::erase(Own(), handler);
    }
    void Clear() { _handlers.reset(); }
    bool IsEmpty() const { return !_handlers || std::ranges::all_of(*_handlers, IsOver); } // nobody hears it
    void operator()(Args... args) const
    {
        if (const auto handlers = _handlers)
            for (const auto& handler : *handlers)
                handler(args...);
    }

private:
    using Handlers = std::vector<Callback<void(Args...)>>;
    static bool IsOver(const Callback<void(Args...)>& handler) { return !handler; }
    Handlers& Own() // a new one while the old one is being told
    {
        if (!_handlers || _handlers.use_count() > 1)
            _handlers = _handlers ? std::make_shared<Handlers>(*_handlers) : std::make_shared<Handlers>();
        return *_handlers;
    }

    std::shared_ptr<Handlers> _handlers;
};

} // namespace Engine
