// When each movie and each story scene was used last, and the stories that come next.
#include "assets/bundle/AssetBundleDefine.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/bundle/LoadSetting.hpp"
#include "assets/download/DownloadChecker.hpp"
#include "assets/download/DownloadManager.hpp"
#include "core/define/FileExtensionDefine.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/settings/MstCommonSettingParamRecordExtensions.hpp"
#include "engine/Platform.hpp"
#include "net/Http2Group.hpp"
#include "storage/AppPrefsUtil.hpp"
#include "storage/GameSetting.hpp"

#include <algorithm>

namespace App
{

namespace
{

constexpr int64_t DefaultExpireHours = 90 * 24;

}

void DownloadManager::OpenBundleLog()
{
    const std::string path = Folders::Persistent() + "/Ap001_" + LoadSetting::GetSuffix(GameSetting::Lang);
    if (std::exchange(_bundleLogPath, path) != path)
        _bundleLog.Reload(path);
}

void DownloadManager::ClearLog()
{
    _bundleLog.DeleteAll();
    SaveLog();
}

bool DownloadManager::IsTargetBundleLog(const AssetBundleNode* node)
{
    if (node->Local || node->Path.empty())
        return false;
    return node->Path.ends_with(FileExtensionDefine::Mp4)
        || AssetBundleDefine::IsExistTag(AssetBundleDefine::DramaTag, node->Tags);
}

void DownloadManager::SaveLogUseBundle(const AssetBundleNode* node, bool isSaving)
{
    if (IsTargetBundleLog(node))
        AppPrefsUtil::SetLogTime(_bundleLog, node->Path, TimeUtil::ServerTime(), isSaving);
}

void DownloadManager::SetupBundleLog()
{
    const auto manager = AssetBundleManager::Instance();
    if (!manager->Bundles())
        return;
    for (const auto& node : manager->Bundles()->Nodes)
    {
        const auto stored = manager->GetLocalHash(node->Path);
        if (stored && stored->Size > 0 && !_bundleLog.Has<Text>(node->Path))
            SaveLogUseBundle(node, false);
    }
    SaveLog();
}

int64_t DownloadManager::GetExpireHours()
{
    return GetLongParam(Master(), MstCommonSettingTypeEnum::BundleCacheSetting, 1, DefaultExpireHours);
}

bool DownloadManager::IsExpireBundle(Time now, const AssetBundleNode* node)
{
    return _bundleLog.Has<Text>(node->Path)
        && IsExpireTime(double(GetExpireHours()), now, AppPrefsUtil::GetLogTime(_bundleLog, node->Path));
}

bool DownloadManager::IsExpireTime(double expireHours, Time now, Time useTime)
{
    return std::abs(double((now - useTime).Ticks)) / TicksPerHour >= expireHours;
}

Routine DownloadManager::DownloadDramaResource(std::set<int64_t> dramaSceneIds)
{
    const auto manager = AssetBundleManager::Instance();
    const Ref<const AssetBundleTree> bundles = manager->Bundles();
    if (dramaSceneIds.empty() || !bundles)
        co_return;
    CheckDownloadSetting setting{.TargetCheckFlag = CheckDownloadSetting::Tag};
    for (const int64_t id : dramaSceneIds)
        setting.TagNames.push_back(AssetBundleDefine::GetDramaTag(id));
    const DownloadChecker checker(bundles, setting);
    while (!checker.IsFinish())
        co_yield Frame{};

    std::vector<Ref<AssetBundleDownloadRequest>> requests;
    const int group = AssetBundleManager::SubNetworkGroup() ? AssetBundleManager::SubNetworkGroup()->GroupId() : 0;
    for (const int32_t index : checker.GetResult())
    {
        const auto& node = bundles->Nodes[size_t(index)];
        SaveLogUseBundle(node, false); // also when it is there already
        if (!node->Local && !manager->IsValid(node))
            requests.push_back(manager->LoadManager.Download(node, group));
    }
    SaveLog();
    while (!std::ranges::all_of(requests, [](const auto& request) { return request->IsDone(); }))
        co_yield Frame{};
}

} // namespace App
