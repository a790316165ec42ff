#pragma once
#include "assets/bundle/AssetBundleLoader.hpp"
#include "assets/ILoadSelector.hpp"

namespace App
{

// Everything lies in bundles.
class AssetBundleLoadSelector final : public ILoadSelector
{
public:
    Ref<AssetLoader> Select(const QelAssetAddress&) override { return MakeRef<AssetBundleLoader>(); }
};

} // namespace App
