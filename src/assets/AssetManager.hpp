#pragma once
#include "assets/ILoadSelector.hpp"
#include "assets/LoadState.hpp"
#include "core/SingletonComponent.hpp"
#include "engine/Template.hpp"

#include <map>

namespace App
{

// Where everything gets its assets, by path: one loader a path, shared by all who ask, kept until a clear finds that
// nobody needs it. A failure goes to the error queue, and the load goes on when the player wants to try again.
class AssetManager final : public SingletonComponent<AssetManager>
{
public:
    // The state is handed to `completed` when the asset is there, which may be before this returns.
    template <class T>
    Ref<LoadState<T>> Load(
        QelAssetAddress address, typename LoadState<T>::Callback completed = {}, Ref<AssetLoader> forceLoader = {})
    {
        const auto state = MakeRef<LoadState<T>>(std::move(address), std::move(completed));
        Start(state, std::move(forceLoader), false);
        return state;
    }
    // At once, unless the path is being loaded already. Nobody is asked about a failure.
    template <class T>
    Ref<LoadState<T>> LoadSync(
        QelAssetAddress address, typename LoadState<T>::Callback completed = {}, Ref<AssetLoader> forceLoader = {})
    {
        const auto state = MakeRef<LoadState<T>>(std::move(address), std::move(completed));
        Start(state, std::move(forceLoader), true);
        return state;
    }
    // The asset itself, at once; none while the path is being loaded. It stays until the next forced clear.
    template <class T>
    Ref<const T> GetObject(const QelAssetAddress& address, Ref<AssetLoader> forceLoader = {})
    {
        if (const auto loader = Find(address.Path))
            return loader->Result<T>();
        const auto state = LoadSync<T>(address, {}, std::move(forceLoader));
        if (state->Result())
            _keptByPath.push_back(state);
        return state->Result();
    }
    SceneObject* Instantiate(
        const QelAssetAddress& address, SceneObject* parent = nullptr, bool worldPositionStays = false);

    Ref<AssetLoader> GetLoader(const QelAssetAddress& address) const; // a new one
    std::vector<Ref<ILoadSelector>> LoadSelectors; // the last one is asked first

    bool IsLoading() const { return !_loadings.empty(); }
    Routine WaitForLoading();

    // Frees what nobody needs; forced, also what is in use. `removeState`: those who still wait are told nothing.
    void Clear(bool excludeStatic, bool removeState);
    void ForceClear(bool excludeStatic, bool removeState);
    Event<bool, bool> OnClear; // excludeStatic, isForceClear

private:
    void OnSingletonAwake() override;
    void OnSingletonDestroy() override;
    void EachFrame() override;

    Ref<AssetLoader> Find(const std::string& path) const;
    void Start(const Ref<ILoadState>& state, Ref<AssetLoader> loader, bool isSync);
    void Clear(bool excludeStatic, bool removeState, bool isForced);

    std::map<std::string, Ref<AssetLoader>> _resources; // by path in lower case
    std::vector<Ref<ILoadState>> _keptByPath; // for GetObject
    std::vector<Ref<AssetLoader>> _loadings; // those that work, or wait for the player
};

} // namespace App
