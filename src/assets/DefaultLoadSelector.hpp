#pragma once
#include "assets/ILoadSelector.hpp"
#include "assets/ResourcesLoader.hpp"

namespace App
{

// Everything is built into the app.
class DefaultLoadSelector final : public ILoadSelector
{
public:
    Ref<AssetLoader> Select(const QelAssetAddress&) override { return MakeRef<ResourcesLoader>(); }
};

} // namespace App
