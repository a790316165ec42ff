#pragma once
#include "assets/bundle/AssetBundleManager.hpp"
#include "core/ErrorBase.hpp"

namespace App
{

// The list of the bundles or its checksum didn't come. Whoever fetches it tries again unless this was aborted.
class AssetBundleListDownloadError final : public ErrorBase, public IDownloadError
{
public:
    explicit AssetBundleListDownloadError(std::string message) : ErrorBase(1, std::move(message)) {}

    bool IsAborted() const { return _isAborted; }
    bool CanRetry() const override { return AssetBundleManager::NetworkEnable; }
    void Abort() override
    {
        _isAborted = true;
        ErrorBase::Abort();
    }

private:
    bool _isAborted = false;
};

} // namespace App
