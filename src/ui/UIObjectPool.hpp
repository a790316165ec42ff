/*
 * Lends objects by unique_ptr and takes them back onto an idle stack, making a new one only when
 * that stack is empty. Ownership leaves with Get, so a borrower has to hand the object to Release
 * for it to be used again. UIListPool keeps one such pool for each element type and empties lists
 * as they return.
 */
#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"

#include <memory>
#include <vector>

namespace App
{

// Lends objects that are used again and again, so that nothing is made anew each frame.
template <class T>
class UIObjectPool
{
public:
    explicit UIObjectPool(Callback<void(T&)> onGet = {}, Callback<void(T&)> onRelease = {})
        : _onGet(std::move(onGet)),
          _onRelease(std::move(onRelease))
    {
    }

    size_t CountAll() const { return _countAll; } // made so far
    size_t CountInactive() const { return _idle.size(); }
    // Three made and one idle gives two; an object destroyed by its borrower still counts as
    // active.
    size_t CountActive() const { return _countAll - _idle.size(); }

    std::unique_ptr<T> Get()
    {
        std::unique_ptr<T> element;
        if (_idle.empty())
        {
            element = std::make_unique<T>();
            ++_countAll;
        }
        else
        {
            element = std::move(_idle.back());
            _idle.pop_back();
        }
        _onGet(*element);
        return element;
    }
    void Release(std::unique_ptr<T> element)
    {
        // Resets the object before it is stored; it must not be null, as it is dereferenced here.
        _onRelease(*element);
        _idle.push_back(std::move(element));
    }

private:
    std::vector<std::unique_ptr<T>> _idle;
    Callback<void(T&)> _onGet, _onRelease;
    size_t _countAll = 0;
};

// Empty lists that keep the room they once had.
template <class T>
struct UIListPool
{
    using List = std::vector<T>;
    static std::unique_ptr<List> Get() { return Pool().Get(); }
    static void Release(std::unique_ptr<List> list) { Pool().Release(std::move(list)); }

private:
    static UIObjectPool<List>& Pool()
    {
        static UIObjectPool<List> pool({}, {Always, [](List& list) { list.clear(); }});
        return pool;
    }
};

} // namespace App
