#pragma once
#include "assets/download/DownloadManager.hpp"
#include "engine/WorkerTask.hpp"

namespace App
{

// Finds the bundles that a download is about, on workers: by the names of what they hold, and by their tags.
class DownloadChecker
{
public:
    using NodeIdxList = std::set<int32_t>; // places in the list's Nodes

    // The list mustn't change any more; a fresh one is another object.
    DownloadChecker(Ref<const AssetBundleTree> bundles, const DownloadManager::CheckDownloadSetting& setting);

    bool IsFinish() const;
    NodeIdxList GetResult() const; // throws what a search threw

    struct FilterSetting
    {
        std::vector<std::string> FilterNames, ExcludeNames; // in any case
        bool IsRecollection = false;
    };
    static NodeIdxList GetNodeIndexByFilterNames(const AssetBundleTree& bundles, const FilterSetting& setting);
    static NodeIdxList GetNodeIndexByTagNames(const AssetBundleTree& bundles, const std::vector<std::string>& tagNames);

private:
    std::vector<WorkerTask<NodeIdxList>> _searches;
};

} // namespace App
