#pragma once
#include "core/SingletonComponent.hpp"

namespace App
{

// Tells the lists of a screen to load their contents anew.
//   class ShopRefreshManager final : public RefreshManager<ShopRefreshManager>
template <class T>
class RefreshManager : public SingletonComponent<T>
{
public:
    void AddListener(Callback<void()> handler) { _refresh.Add(std::move(handler)); }
    void RemoveListener(const Callback<void()>& handler) { _refresh.Remove(handler); }
    void Clear() { _refresh.Clear(); }
    void Execute() { _refresh(); }

private:
    Event<> _refresh;
};

} // namespace App
