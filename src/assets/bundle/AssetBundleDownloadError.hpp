#pragma once
#include "assets/bundle/AssetBundleDownloadRequest.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "core/ErrorBase.hpp"

namespace App
{

// A bundle's file didn't come, or was another one; its request waits for the player's answer.
class AssetBundleDownloadError final : public ErrorBase, public IDownloadError
{
public:
    explicit AssetBundleDownloadError(Ref<AssetBundleDownloadRequest> request)
        : ErrorBase(int64_t(request->Error()), std::string(NameOf(request->Error())) + " : " + request->Bundle()->Path),
          _request(std::move(request))
    {
    }

    bool CanRetry() const override { return AssetBundleManager::NetworkEnable; }
    void Retry() override
    {
        _request->Retry();
        ErrorBase::Retry();
    }
    void Abort() override
    {
        _request->Abort();
        ErrorBase::Abort();
    }

private:
    const Ref<AssetBundleDownloadRequest> _request;
};

} // namespace App
