#pragma once
#include "assets/AssetLoader.hpp"
#include "core/ErrorBase.hpp"

namespace App
{

// An asset didn't load; its loader waits for the player's answer.
class AssetLoadError final : public ErrorBase, public IAssetLoadError
{
public:
    explicit AssetLoadError(Ref<AssetLoader> loader)
        : ErrorBase(int64_t(loader->ErrorStatus()), loader->ErrorMessage() + " : " + loader->FullPath()),
          _loader(std::move(loader))
    {
    }

    LoadErrorStatus ErrorStatus() const { return LoadErrorStatus(ErrorId()); }

    void Retry() override
    {
        _loader->Retry();
        ErrorBase::Retry();
    }
    void Abort() override
    {
        _loader->Abort();
        ErrorBase::Abort();
    }

private:
    const Ref<AssetLoader> _loader;
};

} // namespace App
