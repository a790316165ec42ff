#pragma once
#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/WorkError.hpp"

namespace App
{

// The file of a bundle didn't come, or was another one.
class AssetBundleDownloadError final : public WorkError<AssetBundleDownloadRequest, IDownloadError>
{
public:
    explicit AssetBundleDownloadError(const Ref<AssetBundleDownloadRequest>& request)
        : WorkError(request, int64_t(request->Error()), request->ErrorMessage())
    {
    }

    bool CanRetry() const override { return AssetBundleManager::NetworkEnable; }
};

} // namespace App
