#pragma once
#include "assets/bundle/AssetBundleDownloader.hpp"
#include "assets/bundle/AssetBundleLoadRequest.hpp"

#include <optional>

namespace App
{

// For assets that lie in bundles. While somebody needs the asset its bundle stays open.
class AssetBundleLoader final : public AssetBundleDownloader
{
public:
    void Load(const QelAssetAddress& address) override;
    void Unload() override;
    void AddRef() override;
    void ReleaseRef() override;
    void MakeStatic() override;

private:
    bool IsRaw() const override { return false; }
    void CreateLoadRequest() override;
    void UpdateLoad() override;
    void Hold(); // the bundle, or not, as somebody needs the asset or not

    std::string _name; // in the bundle
    Ref<AssetBundleLoadRequest> _request;
    std::optional<AssetBundle::Request> _loading;
    bool _isHeld = false;
};

} // namespace App
