#pragma once
#include "assets/bundle/AssetBundleDownloadRequest.hpp"
#include "core/util/SharedCounter.hpp"
#include "engine/assets/AssetBundle.hpp"

namespace App
{

enum class AssetBundleLoadFault
{
    None,
    LoadError,
    DependencyHashDiffError, // something that it needs is open in another version
    ScrambleStreamingAssetsError, // what comes with the app can't be read scrambled
    ScrambleStreamError
};

// One bundle, opened for everybody who needs something of it: fetched if the device lacks it, and ready when all that
// it needs itself is open too.
class AssetBundleLoadRequest final : public AssetBundleRequest<AssetBundleLoadFault>
{
public:
    explicit AssetBundleLoadRequest(Ref<AssetBundleNode> bundle) : AssetBundleRequest(std::move(bundle)) {}

    const std::shared_ptr<AssetBundle>& GetAssetBundle() const { return _assetBundle; } // none until it is open

    // Each of those that it needs, directly or not, before it loads.
    void AddDependency(const Ref<AssetBundleLoadRequest>& request);
    void FailByDependency() { SetError(ErrorStatus::DependencyHashDiffError); }

    void Load();
    void LoadSync(); // as far as it goes without a download
    void Update();
    void Retry();
    void Unload();

    void AddRef(); // also of what it needs
    void ReleaseRef();
    bool IsFree() const { return _refCount.IsFree(); }
    bool IsStatic() const { return _isStatic; }
    void MakeStatic();

private:
    struct Opened
    {
        std::shared_ptr<AssetBundle> Bundle;
        ErrorStatus Error;
    };
    // Any thread. Without a hash the file is taken as it is.
    static Opened Open(const std::string& path, int32_t scramble, const std::string& hash);
    void TakeOpened();
    void UpdateDependencies();

    std::vector<Ref<AssetBundleLoadRequest>> _dependencies;
    Ref<AssetBundleDownloadRequest> _download;
    WorkerTask<Opened> _opening;
    std::shared_ptr<AssetBundle> _assetBundle;
    SharedCounter _refCount;
    bool _isStatic = false;
};

} // namespace App
