/*
 * Keeps the bundle list and its checksum current through a small state machine, and looks after
 * the folders, the saved list and the size of the pending downloads. The Start methods only
 * request a state, and only while the machine is idle; EachFrame drives it, and callers wait with
 * WaitIdle. Both loading routines therefore have to end in Idle, whatever happened, or those
 * callers would wait forever. ResetAssetBundlePath comes before any use of the saved list, whose
 * path lies in the cache folder.
 */
#include "assets/download/DownloadManager.hpp"

#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleDownloader.hpp"
#include "assets/bundle/AssetBundleLoadSelector.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/bundle/LoadSetting.hpp"
#include "assets/download/DownloadHooks.hpp"
#include "assets/download/DownloadProgressBar.hpp"
#include "assets/download/OfflineDownloadRequest.hpp"
#include "audio/CueLoadSelector.hpp"
#include "base/Log.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/settings/MstCommonSettingParamRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "net/Http2Group.hpp"
#include "storage/GameSetting.hpp"

namespace App
{

namespace
{

constexpr int64_t DefaultCheckSumMinutes = 120;
constexpr double LogSaveSeconds = 5;

// Also when the device's clock was set back meanwhile.
bool HasPassed(Time since, int minutes)
{
    // With 120 minutes, a clock set back by three hours gives -180, which counts as 180 and so as
    // passed. An interval of 0 has always passed.
    return std::abs((TimeUtil::LocalTime() - since).Ticks) >= minutes * TicksPerMinute;
}

} // namespace

HOVRA_COMPONENT(DownloadManager)

Handle<DownloadManager> DownloadManager::AddComponent(SceneObject* object)
{
    if (!object)
        return nullptr;
    // A second call for the same object gets the manager that is already there.
    if (const auto manager = object->Get<DownloadManager>())
        return manager;
    return object->Add<DownloadManager>();
}

void DownloadManager::OnSingletonAwake()
{
    _stateMachine.Register(State::LoadBundleList, {this, &DownloadManager::UpdateLoadBundleList});
    _stateMachine.Register(State::CheckNewData, {this, &DownloadManager::UpdateCheckNewData});
    _stateMachine.Next(State::Idle);
    SetNetworkEnable(true);

    // AssetBundleManager and AssetManager must exist before this component awakes, since their
    // instances are used here without a test.
    AssetBundleManager::Instance()->IsJson = false;
    auto& loads = AssetBundleManager::Instance()->LoadManager;
    // Both callbacks note the bundle as used but leave the writing to EachFrame, which saves the
    // log every LogSaveSeconds rather than once per bundle.
    loads.OnLoadRequest =
        loads.OnDownloadRequest = {Always, [](Ref<AssetBundleNode> node) { SaveLogUseBundle(node, false); }};
    // From now on everything comes from bundles.
    const auto sounds = MakeRef<CueLoadSelector>();
    sounds->CreateAssetBundleDownloader = {
        Always, []() -> Ref<AssetLoader> { return MakeRef<AssetBundleDownloader>(); }};
    AssetManager::Instance()->LoadSelectors = {MakeRef<AssetBundleLoadSelector>(), sounds};
    Scene::KeepForever(GetSceneObject());
}

void DownloadManager::EachFrame()
{
    _stateMachine.Update();
    if (Clock::RealTime() - _logSaveTime < LogSaveSeconds)
        return;
    _logSaveTime = Clock::RealTime();
    SaveLog();
}

// ---- the list of bundles

void DownloadManager::ResetAssetBundlePath()
{
    // For Japanese the suffix is "Ja", the folder "/Android_Ja" and the hash list's file ends in
    // "Sm001_Ja", so each language keeps its own files.
    const std::string suffix = LoadSetting::GetSuffix(GameSetting::Lang);
    const std::string folder = "/" + LoadSetting::GetAssetBundleCachePath(GameSetting::Lang);
    const auto bundles = AssetBundleManager::Instance();
    const std::string hashListPath = Folders::Persistent() + "/Sm001_" + suffix;
    // Only another path, and so another language, loads a list; a repeated call leaves the one in
    // memory alone, with changes that may not be saved yet.
    if (bundles->LocalHashListPath() != hashListPath)
        bundles->LoadLocalHashList(hashListPath);
    OpenBundleLog();
    AssetBundleManager::LocalAssetPath = Folders::BuiltIn() + folder;
    AssetBundleManager::CachePath = Folders::Persistent() + folder;
    // An empty CdnRoot leaves the address as it was. The root already ends with "/", so only the
    // end of the folder needs one.
    if (!CdnRoot.empty()
        && !AssetBundleManager::SetCdnUri(CdnRoot + LoadSetting::GetAssetBundleRootPath(GameSetting::Lang) + "/"))
        Log::Error("download", "the content server's address is neither https nor on this machine");
}

Routine DownloadManager::WaitIdle()
{
    while (!IsIdle())
        co_yield Frame{};
}

void DownloadManager::StartLoadBundleList(int intervalMinutes)
{
    // A request made while another load runs is dropped, not queued. Without a list or checksum
    // the interval doesn't matter.
    if (IsIdle() && (!ExistsBundleList() || HasPassed(_latestBundleListCheckTime, intervalMinutes)))
        _stateMachine.Next(State::LoadBundleList);
}

Routine DownloadManager::StartAndWaitLoadBundleList(int intervalMinutes)
{
    // This is no coroutine itself, so the load is requested at the call, even before anyone waits
    // for the returned routine. If nothing needs loading, that routine ends at once.
    StartLoadBundleList(intervalMinutes);
    return WaitIdle();
}

void DownloadManager::StartLoadCheckSum(int intervalMinutes)
{
    if (IsIdle() && (!ExistsBundleList() || HasPassed(_latestSumCheckTime, intervalMinutes)))
        _stateMachine.Next(State::CheckNewData);
}

Routine DownloadManager::UpdateLoadBundleList()
{
    // Set before the download, so a failed attempt counts for the interval too. The checksum's
    // time is set along with it because the checksum is fetched here as well.
    _latestBundleListCheckTime = _latestSumCheckTime = TimeUtil::LocalTime();
    ResetAssetBundlePath();
    const auto bundles = AssetBundleManager::Instance();
    if (LoadSetting::CurLoadMode == LoadSetting::LoadMode::LocalBundle)
    {
        bundles->LoadBundleList();
        if (const auto checkSum = bundles->LoadCheckSum())
            _preCheckSumHash = checkSum->Hash;
        _stateMachine.Next(State::Idle);
        co_return;
    }
    // The checksum is fetched only after a list has arrived. If either is missing,
    // _preCheckSumHash keeps its old value and nothing is saved.
    if (const auto list = co_await bundles->DownloadBundleList())
        if (const auto checkSum = co_await bundles->DownloadCheckSum())
        {
            _preCheckSumHash = checkSum->Hash;
            if (EnableSaveBundleInfo)
                SaveAssetBundleSaveInfo(list, checkSum);
        }
    _stateMachine.Next(State::Idle);
}

Routine DownloadManager::UpdateCheckNewData()
{
    _latestSumCheckTime = TimeUtil::LocalTime();
    // _preCheckSumHash is left alone on purpose: IsNeedBundleListUpdate compares it with the
    // current checksum to notice a newer list.
    co_yield AssetBundleManager::Instance()->DownloadCheckSum();
    _stateMachine.Next(State::Idle);
}

bool DownloadManager::ExistsBundleList()
{
    const auto bundles = AssetBundleManager::Instance();
    return bundles && bundles->Bundles() && bundles->CheckSum();
}

bool DownloadManager::IsNeedBundleListUpdate() const
{
    // The existence test has to come first, as it covers both the instance and the checksum used
    // after it.
    return !ExistsBundleList() || AssetBundleManager::Instance()->CheckSum()->Hash != _preCheckSumHash;
}

Routine DownloadManager::CheckReloginByCheckSum()
{
    StartLoadCheckSum(
        int(GetLongParam(Master(), MstCommonSettingTypeEnum::BundleCheckSumSetting, 1, DefaultCheckSumMinutes)));
    // Also waits for a load that was already running. The comparison below is made even when the
    // interval kept a new check from starting.
    co_yield WaitIdle();
    if (!IsNeedBundleListUpdate())
        co_return;

    const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    setting->Title = Message::Get(MstMessageTypeEnum::TitleDownload);
    setting->Message = Message::Get(MstMessageTypeEnum::MsgBundleListUpdate);
    setting->SetButtonText(Dialog::ButtonType::Ok, MstMessageTypeEnum::Ok);
    co_yield DialogManager::OpenModal(setting);
    DownloadHooks::ReturnToTitleAndLogin();
    // Returning would let the caller go on with the outdated list while the title is on its way.
    while (true) // whoever waits goes with the scene
        co_yield Frame{};
}

void DownloadManager::SetNetworkEnable(bool isEnabled)
{
    AssetBundleManager::NetworkEnable = isEnabled;
    // The callback is asked for each new request, so the switch acts on those created from now on.
    // Its return type is written out because the two branches make different types.
    AssetBundleManager::CreateRequest = {Always, [isEnabled]() -> Ref<INetworkRequest>
        {
            if (isEnabled)
                return MakeRef<Http2Request>();
            return MakeRef<OfflineDownloadRequest>();
        }};
}

std::string DownloadManager::GetAssetBundleSaveInfoPath() { return AssetBundleManager::CachePath + "/Sabsi000"; }

Ref<AssetBundleSaveInfo> DownloadManager::LoadAssetBundleSaveInfo() const
{
    Savedata<AssetBundleSaveInfo> save;
    save.Path = GetAssetBundleSaveInfoPath();
    save.Type = SerializeType::MessagePack;
    const Ref<AssetBundleSaveInfo> info = save.Load();
    // A save without its list or its checksum counts as none, so callers needn't test the parts.
    return info && info->Bundles && info->CheckSum ? info : nullptr;
}

void DownloadManager::SetAssetBundleSaveInfo(const Ref<AssetBundleSaveInfo>& info)
{
    // An incomplete save changes nothing; the current list and checksum stay.
    if (!info || !info->Bundles || !info->CheckSum)
        return;
    AssetBundleManager::Instance()->SetBundleList(info->Bundles);
    AssetBundleManager::Instance()->SetCheckSum(info->CheckSum);
}

bool DownloadManager::SaveAssetBundleSaveInfo(
    const Ref<AssetBundleTree>& bundles, const Ref<AssetBundleCheckSum>& checkSum) const
{
    if (!bundles || !checkSum)
        return false;
    const auto info = MakeRef<AssetBundleSaveInfo>();
    info->InfoText = std::string(EnvSettingConstant::DownloadSubPath);
    info->Time = TimeUtil::ServerTime();
    info->Bundles = bundles;
    info->CheckSum = checkSum;
    Savedata<AssetBundleSaveInfo> save;
    save.Path = GetAssetBundleSaveInfoPath();
    save.Type = SerializeType::MessagePack;
    save.Save(info);
    return !save.IsError;
}

// ---- what the device lacks

void DownloadManager::RefreshTotalDownloadSize()
{
    // Counted afresh from Downloads, so repeated calls don't add up.
    _totalDownloadSize = 0;
    for (const auto& node : Downloads)
        _totalDownloadSize += node->Size;
}

void DownloadManager::ClearDownload()
{
    Downloads.clear();
    RefreshTotalDownloadSize();
}

void DownloadManager::CancelDownloadBundle()
{
    CancelDownloadAll();
    if (const auto bar = DownloadProgressBar::Instance())
        bar->Clear();
}

void DownloadManager::CancelDownloadAll()
{
    // Set before the abort, so that whatever the abort wakes already finds it. The group is
    // missing until the content server's address is set.
    _isCancelled = true;
    if (const auto group = AssetBundleManager::SubNetworkGroup())
        group->Abort();
    AssetBundleManager::Instance()->LoadManager.ClearDownloadRequests();
    ClearDownload();
}

std::string DownloadManager::GetByteSizeToDisplaySizeStr(int64_t byteSize)
{
    if (byteSize < 1)
        return "0 MB";
    // 1572864 bytes give "1.5 MB". A single byte would round to 0.0, so small sizes are shown as
    // "0.1 MB" and only an empty download as "0 MB".
    const float size = float(byteSize) / (1 << 20);
    return size <= 0.11f ? "0.1 MB" : Format("{0:F1} MB", {size});
}

} // namespace App
