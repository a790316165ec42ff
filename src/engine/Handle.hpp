#pragma once
#include "base/Ref.hpp"
#include "engine/Tracked.hpp"

#include <concepts>

namespace Engine
{

// Names an object and keeps nothing alive. Passes for a pointer, null once the object is gone; `->` and `*` on none
// throw.
template <class T>
class Handle
{
public:
    Handle(std::nullptr_t = nullptr) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Handle(U* object) : _object(object),
                        _life(object)
    {
    }
    template <class U>
        requires std::convertible_to<U*, T*>
    Handle(const Handle<U>& other) : _object(other._object),
                                     _life(other._life)
    {
    }
    Handle(const Tracked* object, T* face) : _object(face), _life(object) {} // an interface found on a component

    operator T*() const { return _life.IsOver() ? nullptr : _object; }
    T& operator*() const { return *operator->(); }
    T* operator->() const
    {
        if (T* object = *this) [[likely]]
            return object;
        Shared::ThrowNone(__PRETTY_FUNCTION__);
    }

private:
    template <class U>
    friend class Handle;
    T* _object = nullptr;
    Life _life;
};

} // namespace Engine
