/*
 * Carries a loader's failure to the error queue; the status travels as the numeric error id and is
 * cast back when read.
 */
#pragma once
#include "assets/AssetLoader.hpp"
#include "assets/WorkError.hpp"

namespace App
{

// An asset didn't load.
class AssetLoadError final : public WorkError<AssetLoader, IAssetLoadError>
{
public:
    explicit AssetLoadError(const Ref<AssetLoader>& loader)
        : WorkError(loader, int64_t(loader->ErrorStatus()), loader->ErrorMessage() + " : " + loader->FullPath())
    {
    }

    LoadErrorStatus ErrorStatus() const { return LoadErrorStatus(ErrorId()); }
};

} // namespace App
