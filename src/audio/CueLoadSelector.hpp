#pragma once
#include "assets/ILoadSelector.hpp"
#include "engine/Callback.hpp"

namespace App
{

// Cue sheets and movies are read from files of their own, not out of bundles.
class CueLoadSelector final : public ILoadSelector
{
public:
    static constexpr std::string_view StreamingAssetsKey = "StreamingAssets/"; // in a path: it came with the app

    // How the others are fetched; without it they came with the app, too.
    Callback<Ref<AssetLoader>()> CreateAssetBundleDownloader;

    Ref<AssetLoader> Select(const QelAssetAddress& address) override;
};

} // namespace App
