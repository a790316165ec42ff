/*
 * Turns a download's filter names and tags into places in the bundle list. The constructor starts
 * up to two searches on workers; the caller polls IsFinish and then takes the union of their finds
 * from GetResult. The searches share only the list, which they read and don't change.
 */
#include "assets/download/DownloadChecker.hpp"

#include "assets/bundle/AssetBundleTreeExtensions.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/assets/MstBundleDownloadFilterRecordExtensions.hpp"

#include <algorithm>

namespace App
{

namespace
{

using NodeIdxList = DownloadChecker::NodeIdxList;

bool StartsWithAny(const std::string& path, const std::vector<std::string>& beginnings)
{
    return std::ranges::any_of(
        beginnings, [&path](const std::string& beginning) { return path.starts_with(beginning); });
}

std::vector<std::string> LowerCased(const std::vector<std::string>& names)
{
    std::vector<std::string> lowerCased;
    for (const std::string& name : names)
        lowerCased.push_back(StringExtensions::ToLower(name));
    return lowerCased;
}

} // namespace

DownloadChecker::DownloadChecker(
    Ref<const AssetBundleTree> bundles, const DownloadManager::CheckDownloadSetting& setting)
{
    using Setting = DownloadManager::CheckDownloadSetting;
    // Without a list no search starts, so IsFinish is true at once and GetResult is empty.
    if (!bundles)
        return;
    if (setting.TargetCheckFlag & Setting::Filter)
    {
        const auto exclude = setting.IsRecollection ? MstBundleDownloadTypeEnum::RecollectionExclude
                                                    : MstBundleDownloadTypeEnum::Exclude;
        // The names are copied and the exclusions fetched here, on the calling thread; the worker
        // must not hold on to setting, which is only a reference.
        _searches.push_back(WorkerTask<NodeIdxList>::Start(
            [bundles, filter = FilterSetting{setting.FilterNames, GetFilterNames(exclude), setting.IsRecollection}]
            { return GetNodeIndexByFilterNames(*bundles, filter); }));
    }
    if (setting.TargetCheckFlag & Setting::Tag)
        _searches.push_back(WorkerTask<NodeIdxList>::Start(
            [bundles, tags = setting.TagNames] { return GetNodeIndexByTagNames(*bundles, tags); }));
}

bool DownloadChecker::IsFinish() const
{
    return std::ranges::all_of(_searches, [](const auto& search) { return search.IsDone(); });
}

DownloadChecker::NodeIdxList DownloadChecker::GetResult() const
{
    NodeIdxList found;
    for (const auto& search : _searches)
        found.insert(search.Result().begin(), search.Result().end());
    return found;
}

// A request for everything takes what is not excluded; without anything to exclude it takes all of it after the
// service's end, and nothing before.
DownloadChecker::NodeIdxList DownloadChecker::GetNodeIndexByFilterNames(
    const AssetBundleTree& bundles, const FilterSetting& setting)
{
    NodeIdxList found;
    // No names at all, or an empty one among them, means everything.
    const bool takesAll =
        setting.FilterNames.empty() || std::ranges::find(setting.FilterNames, "") != setting.FilterNames.end();
    if (takesAll && !setting.IsRecollection && setting.ExcludeNames.empty())
        return found;

    const std::vector<std::string> excludeNames = LowerCased(setting.ExcludeNames);
    std::vector<std::string> names = LowerCased(setting.FilterNames);
    // Every path starts with an empty string, so leaving it in would match all paths below and
    // bypass the exclusions.
    std::erase(names, "");
    // A place that is already in found needs no second search: it came with its own dependencies,
    // either as a match or as part of another bundle's.
    for (const auto& [path, index] : bundles.Map)
        if (StartsWithAny(path, names) && found.insert(index).second)
            found.merge(FindDependencies(&bundles, bundles.Nodes[size_t(index)]));
    // Exclusions only limit this pass. With the names "" and "a/" and the exclusion "b/", a bundle
    // under "b/" still stays in when something under "a/" needs it.
    if (takesAll)
        for (const auto& [path, index] : bundles.Map)
            if (!StartsWithAny(path, excludeNames))
                found.insert(index);
    return found;
}

DownloadChecker::NodeIdxList DownloadChecker::GetNodeIndexByTagNames(
    const AssetBundleTree& bundles, const std::vector<std::string>& tagNames)
{
    // Tags must match exactly, including case, unlike the names above.
    const std::set<std::string> wanted(tagNames.begin(), tagNames.end());
    NodeIdxList found;
    for (size_t i = 0; i < bundles.Nodes.size(); ++i)
        if (std::ranges::any_of(bundles.Nodes[i]->Tags, [&wanted](const Text& tag) { return wanted.contains(tag); }))
            found.insert(int32_t(i));
    return found;
}

} // namespace App
