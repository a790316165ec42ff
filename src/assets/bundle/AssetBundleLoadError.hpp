/*
 * Reports a failed bundle load and decides whether another try is offered.
 */
#pragma once
#include "assets/bundle/AssetBundleLoadRequest.hpp"
#include "assets/WorkError.hpp"

namespace App
{

// A bundle didn't open.
class AssetBundleLoadError final : public WorkError<AssetBundleLoadRequest, IAssetLoadError>
{
public:
    explicit AssetBundleLoadError(const Ref<AssetBundleLoadRequest>& request)
        : WorkError(request, int64_t(request->Error()), request->ErrorMessage())
    {
    }

    bool CanRetry() const override
    {
        // Loading again can't help while a dependency stays open in another version; every other
        // error may be retried.
        return _work->Error() != AssetBundleLoadRequest::ErrorStatus::DependencyHashDiffError;
    }
};

} // namespace App
