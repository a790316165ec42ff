// What the device lacks.
#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/download/DownloadChecker.hpp"
#include "assets/download/DownloadManager.hpp"
#include "core/time/TimeUtil.hpp"
#include "core/util/CommonUtil.hpp"
#include "data/queries/assets/MstBundleDownloadFilterRecordExtensions.hpp"
#include "engine/WorkerTask.hpp"
#include "net/Http2Group.hpp"

#include <filesystem>

namespace App
{

namespace
{

struct StoredFile
{
    int32_t Index;
    std::string Path;
    int64_t Size;
};

// Those that are missing or have another length. What can't be looked at counts as whole.
std::set<int32_t> FindDamaged(const std::vector<StoredFile>& files)
{
    std::set<int32_t> damaged;
    for (const StoredFile& file : files)
    {
        std::error_code error;
        const auto size = std::filesystem::file_size(file.Path, error);
        if (error ? error == std::errc::no_such_file_or_directory : int64_t(size) != file.Size)
            damaged.insert(file.Index);
    }
    return damaged;
}

} // namespace

Routine DownloadManager::CheckDownload(CheckDownloadSetting setting)
{
    ClearDownload();
    _finishedDownloadSize = 0;
    _isCheckFailed = true; // an error in a search ends this routine
    const auto manager = AssetBundleManager::Instance();
    const Ref<const AssetBundleTree> bundles = manager->Bundles();
    const DownloadChecker checker(bundles, setting);
    while (!checker.IsFinish())
        co_yield Frame{};

    const Time now = TimeUtil::ServerTime();
    std::set<int32_t> needed;
    std::vector<StoredFile> stored;
    for (const int32_t index : checker.GetResult())
    {
        const AssetBundleNode* node = bundles->Nodes[size_t(index)];
        if (node->Local || (setting.ExcludeExpireBundle && IsExpireBundle(now, node)))
            continue;
        if (!manager->IsValid(node))
            needed.insert(index);
        else if (!setting.QuickCheck)
            stored.push_back({index, AssetBundleManager::GetPath(node), node->Size});
    }
    const auto damaged = WorkerTask<std::set<int32_t>>::Start([stored] { return FindDamaged(stored); });
    co_yield CommonUtil::WaitForCompleted(damaged);
    needed.insert(damaged.Result().begin(), damaged.Result().end());
    for (const int32_t index : needed)
        Downloads.push_back(bundles->Nodes[size_t(index)]);
    RefreshTotalDownloadSize();
    if (const auto group = AssetBundleManager::SubNetworkGroup())
        group->ResetProgress();
    _isCheckFailed = false;
}

std::set<std::string> DownloadManager::AdjustFilterNames(const std::set<std::string>& names)
{
    // In this order whatever begins with a name follows it.
    std::set<std::string> shortest;
    std::string last;
    for (const std::string& name : names)
        if (last.empty() || !name.starts_with(last))
            shortest.insert(last = name);
    return shortest;
}

Routine DownloadManager::CheckDownloadList(std::vector<MstBundleDownloadTypeEnum> downloadTypes, bool quickCheck)
{
    if (!ExistsBundleList())
        co_yield StartAndWaitLoadBundleList(0);
    std::set<std::string> names;
    for (const MstBundleDownloadTypeEnum type : downloadTypes)
        for (std::string& name : GetFilterNames(type))
            names.insert(std::move(name));
    names = AdjustFilterNames(names);
    co_yield CheckDownload({.FilterNames = {names.begin(), names.end()}, .QuickCheck = quickCheck});
}

} // namespace App
