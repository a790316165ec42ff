#pragma once
#include "assets/AssetManager.hpp"

#include <map>

namespace App
{

class IAssetPool
{
public:
    virtual ~IAssetPool() = default;
    virtual bool IsLoading() const = 0; // also while the player is asked whether to try again
    virtual void ForgetFailed() = 0; // so that they can be asked for again
    virtual void Release() = 0;
};

// Assets of one kind, each loaded once and kept under its key until all of them are released.
template <class Key, class T>
class AssetPool final : public IAssetPool
{
public:
    void Load(const Key& key, const std::string& folder, const std::string& path)
    {
        if (!path.empty() && !_assets.contains(key))
            _assets[key] = AssetManager::Instance()->Load<T>(folder + path);
    }
    Ref<const T> Get(const Key& key) const // none until it is there
    {
        const auto found = _assets.find(key);
        return found == _assets.end() ? nullptr : found->second->Result();
    }

    bool IsLoading() const override
    {
        return std::any_of(_assets.begin(), _assets.end(), [](const auto& asset) { return !asset.second->IsDone(); });
    }
    void ForgetFailed() override
    {
        std::erase_if(_assets,
            [](const auto& asset)
            {
                const bool hasFailed =
                    asset.second->Status() == LoadStatus::Abort || asset.second->IsUnloaded(); // nobody knows the path
                if (hasFailed)
                    asset.second->Unload();
                return hasFailed;
            });
    }
    void Release() override
    {
        for (const auto& [key, asset] : std::exchange(_assets, {}))
            asset->Unload();
    }

private:
    std::map<Key, Ref<LoadState<T>>> _assets;
};

} // namespace App
