#pragma once
#include "assets/bundle/AssetBundleLoadRequest.hpp"
#include "core/ErrorBase.hpp"

namespace App
{

// A bundle didn't open; its request waits for the player's answer.
class AssetBundleLoadError final : public ErrorBase, public IAssetLoadError
{
public:
    explicit AssetBundleLoadError(Ref<AssetBundleLoadRequest> request)
        : ErrorBase(int64_t(request->Error()), std::string(NameOf(request->Error())) + " : " + request->Bundle()->Path),
          _request(std::move(request))
    {
    }

    bool CanRetry() const override
    {
        return _request->Error() != AssetBundleLoadRequest::ErrorStatus::DependencyHashDiffError;
    }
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
    const Ref<AssetBundleLoadRequest> _request;
};

} // namespace App
