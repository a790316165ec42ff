#pragma once
#include "assets/bundle/AssetBundleLoadRequest.hpp"
#include "engine/Callback.hpp"

#include <map>

namespace App
{

// Opens bundles and fetches their files, each once for all who need it, until a clear finds that nobody does.
class AssetBundleLoadManager final : public Tracked
{
public:
    Ref<AssetBundleLoadRequest> Load(
        const Ref<const AssetBundleTree>& bundles, const Ref<AssetBundleNode>& bundle, bool isStatic);
    Ref<AssetBundleDownloadRequest> Download(const Ref<AssetBundleNode>& bundle, int groupId); // begins in Update
    void ClearDownloadRequests(); // gives them up, and with them the loads that wait for them

    Callback<void(Ref<AssetBundleNode>)> OnLoadRequest, OnDownloadRequest; // for each new one
    bool DownloadEnable = true; // false: they wait

    void Initialize(); // joins the clears of the asset manager
    void Update();
    void Clear(bool excludeStatic, bool isForced);

private:
    void Open(const Ref<const AssetBundleTree>& bundles, const Ref<AssetBundleNode>& bundle);
    void UpdateDownloads();

    std::map<std::string, Ref<AssetBundleLoadRequest>> _loadResources; // by the path of the bundle, like the next
    std::map<std::string, Ref<AssetBundleDownloadRequest>> _downloadRequests;
    std::vector<Ref<AssetBundleLoadRequest>> _loadRequests; // those that work, or wait for the player
};

} // namespace App
