#pragma once
#include "assets/AssetLoader.hpp"
#include "engine/Routine.hpp"

namespace App
{

// What every LoadState is, whatever it loads.
class ILoadState : public WaitObject
{
public:
    explicit ILoadState(QelAssetAddress address) : _address(std::move(address)) {}
    ~ILoadState(); // unloads

    const QelAssetAddress& Address() const { return _address; }
    std::string FullPath() const { return _loader ? _loader->FullPath() : ""; }
    LoadStatus Status() const { return _loader ? _loader->Status() : LoadStatus::Complete; }
    bool IsDone() const { return !_loader || _loader->IsOver(); }
    bool IsError() const; // also when it was given up
    bool IsUnloaded() const { return !_loader; }

    void Cancel(); // it is told nothing more and no longer keeps the asset, but can still be asked
    void Unload(); // the same, and forgets the asset; the next clear frees what nobody else keeps

    bool KeepWaiting() final { return !IsDone(); }

protected:
    const Ref<AssetLoader>& Loader() const { return _loader; }

private:
    friend class AssetLoader;
    friend class AssetManager;
    void Attach(Ref<AssetLoader> loader);
    void OnComplete(); // an error of whoever is told stays here
    virtual bool WantsToBeTold() const = 0;
    virtual void Tell() = 0;

    const QelAssetAddress _address;
    Ref<AssetLoader> _loader;
    bool _isCancelled = false;
};

} // namespace App
