#pragma once
#include "assets/AssetLoader.hpp"
#include "assets/bundle/AssetBundleDownloadRequest.hpp"

namespace App
{

// For sounds and movies: sees to it that the device has the file, which FullPath then names.
class AssetBundleDownloader : public AssetLoader
{
public:
    void Load(const QelAssetAddress& address) override;
    void LoadAsync(const QelAssetAddress& address) final;
    void Update() final;
    void Retry() final;

protected:
    bool FindBundle(); // and begins with it
    const Ref<AssetBundleNode>& Bundle() const { return _bundle; }

private:
    virtual bool IsRaw() const { return true; }
    virtual void CreateLoadRequest();
    virtual void UpdateLoad();

    Ref<AssetBundleNode> _bundle;
    Ref<AssetBundleDownloadRequest> _download; // none when the file was there
};

} // namespace App
