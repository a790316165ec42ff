#pragma once
#include "core/SingletonComponent.hpp"
#include "core/StateMachine.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/Reply.hpp"
#include "records/assets/bundle.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/settings.hpp"
#include "storage/QelPrefs.hpp"

#include <optional>
#include <set>

namespace App
{

// Keeps the list of bundles fresh, finds out what the device lacks, asks the player about it and fetches it.
//   const auto result = co_await DownloadManager::Instance()->DownloadBundleLoginCheck(DownloadLoading::Screen());
//   if (result != DownloadManager::DownloadResult::Success) …
class DownloadManager final : public SingletonComponent<DownloadManager>
{
public:
    static constexpr int64_t NeedStorageFreeSize = 100 << 20;

    // What to look for.
    struct CheckDownloadSetting
    {
        enum CheckFlag
        {
            Filter = 1,
            Tag = 2
        };
        int TargetCheckFlag = Filter; // one or both
        std::vector<std::string> FilterNames; // what an asset's name begins with; none, or an empty one, takes all
        std::vector<std::string> TagNames;
        bool QuickCheck = false; // without looking at the files
        bool ExcludeExpireBundle = false; // leaves out what nobody has used for long
        bool IsRecollection = false; // for play after the service's end
    };

    // A download that the player is asked about.
    struct DownloadBundleSetting
    {
        enum class Result
        {
            Cancel,
            Error,
            Success
        };
        CheckDownloadSetting Check;
        bool EnableCancel = false;
        MstMessageTypeEnum ButtonMessageYes = MstMessageTypeEnum::Ok;
        MstMessageTypeEnum ButtonMessageNo = MstMessageTypeEnum::Cancel;
        std::optional<NowLoading::Setting> NowLoadingSetting; // shown meanwhile; whoever called hides it again
        bool IsRecollection = false;
        Callback<void(Result)> CallbackResult;
    };
    using DownloadResult = DownloadBundleSetting::Result;

    struct CheckStorageSetting
    {
        enum class Result
        {
            Cancel,
            Success
        };
        int64_t ByteSize = NeedStorageFreeSize;
        bool EnableCancel = false;
        MstMessageTypeEnum ButtonMessageYes = MstMessageTypeEnum::Ok;
        MstMessageTypeEnum ButtonMessageNo = MstMessageTypeEnum::Cancel;
        Callback<void(Result)> CallbackResult;
    };

    static Handle<DownloadManager> AddComponent(SceneObject* object);

    // ---- the list of bundles

    static inline std::string CdnRoot; // of the content server, ends with "/"
    static void ResetAssetBundlePath(); // whenever the server or the language has changed
    static bool ExistsBundleList();

    bool IsIdle() const { return _stateMachine.IsState(State::Idle); }
    Routine WaitIdle();
    void StartLoadBundleList(int intervalMinutes); // unless it was asked for since; always when there is none
    Routine StartAndWaitLoadBundleList(int intervalMinutes);
    void StartLoadCheckSum(int intervalMinutes);
    bool IsNeedBundleListUpdate() const; // the server has another one
    Routine CheckReloginByCheckSum(); // if so, leads to the title and doesn't end
    static void ClearLatestBundleListCheckTime() { _latestBundleListCheckTime = {}; }
    static void ClearLatestBundleFileExistCheckTime() { _latestBundleFileExistCheckTime = {}; }
    static void ClearLatestSumCheckTime() { _latestSumCheckTime = {}; }

    void SetNetworkEnable(bool isEnabled); // without it every download fails at once

    // The list for play without a server.
    bool EnableSaveBundleInfo = false; // keeps each list that is loaded
    Ref<AssetBundleSaveInfo> LoadAssetBundleSaveInfo() const; // none when there is no whole one
    void SetAssetBundleSaveInfo(const Ref<AssetBundleSaveInfo>& info);
    bool SaveAssetBundleSaveInfo(const Ref<AssetBundleTree>& bundles, const Ref<AssetBundleCheckSum>& checkSum) const;

    // ---- what the device lacks

    List<Ref<AssetBundleNode>> Downloads; // found by the last check; whoever changes it refreshes the size
    int64_t TotalDownloadSize() const { return _totalDownloadSize; }
    int64_t FinishedDownloadSize() const { return _finishedDownloadSize; }
    void RefreshTotalDownloadSize();
    void ClearDownload();

    Routine CheckDownload(CheckDownloadSetting setting);
    Routine CheckDownloadList(std::vector<MstBundleDownloadTypeEnum> downloadTypes, bool quickCheck);
    static std::set<std::string> AdjustFilterNames(const std::set<std::string>& names); // the shortest beginnings

    // ---- fetching it

    Reply<DownloadResult> DownloadBundleLoginCheck(NowLoading::Setting nowLoading);
    Reply<DownloadResult> DownloadBundleRecollectionCheck(NowLoading::Setting nowLoading);
    Reply<bool> ExistBundleRecollectionCheck();
    Reply<DownloadResult> DownloadConfirmDialog(std::vector<std::string> assetPaths);
    Reply<DownloadResult> DownloadBundleFromList(DownloadBundleSetting setting);
    Routine DownloadBundle(Callback<void()> onEnd); // what the last check found, without asking
    Routine DownloadAll();
    void CancelDownloadBundle();
    void CancelDownloadAll();
    static Reply<CheckStorageSetting::Result> CheckStorageFree(
        CheckStorageSetting setting); // asks for room until there is enough

    static std::string GetByteSizeToDisplaySizeStr(int64_t byteSize); // "1.5 MB"
    static constexpr int64_t CalcNeedStorageSize(int64_t byteSize) { return byteSize + byteSize / 10; }

    // ---- the log of movies and story scenes: when each was used last

    static bool IsTargetBundleLog(const AssetBundleNode* node);
    static void SaveLogUseBundle(const AssetBundleNode* node, bool isSaving);
    static void SetupBundleLog(); // what is on the device and was never used counts from now on
    static void SaveLog() { _bundleLog.Save(); }
    static void ClearLog();
    static int64_t GetExpireHours();
    static bool IsExpireBundle(Time now, const AssetBundleNode* node);
    static bool IsExpireTime(double expireHours, Time now, Time useTime);

    Routine DownloadDramaResource(std::set<int64_t> dramaSceneIds); // in silence, before a story scene is shown

private:
    enum class State
    {
        Init,
        Idle,
        LoadBundleList,
        CheckNewData
    };

    void OnSingletonAwake() override;
    void EachFrame() override;
    Routine UpdateLoadBundleList();
    Routine UpdateCheckNewData();
    Reply<DownloadResult> RunDownloadBundle(DownloadBundleSetting setting);
    static std::string GetAssetBundleSaveInfoPath();
    static void OpenBundleLog(); // that of the player's language

    StateMachine<State> _stateMachine{State::Init};
    Text _preCheckSumHash; // of the list that was loaded last
    int64_t _totalDownloadSize = 0, _finishedDownloadSize = 0;
    bool _isCheckFailed = false, _isCancelled = false, _hasFailed = false; // the last check, the last download
    double _logSaveTime = 0;

    static inline QelPrefs _bundleLog;
    static inline std::string _bundleLogPath;
    static inline Time _latestBundleListCheckTime, _latestSumCheckTime; // of the device's clock
    static inline Time _latestBundleFileExistCheckTime; // of the server's
};

} // namespace App
