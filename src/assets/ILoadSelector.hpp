#pragma once
#include "assets/AssetLoader.hpp"

namespace App
{

// Decides from where a path is loaded.
class ILoadSelector
{
public:
    virtual ~ILoadSelector() = default;
    virtual Ref<AssetLoader> Select(const QelAssetAddress& address) = 0; // none for a path that is not its business
};

} // namespace App
