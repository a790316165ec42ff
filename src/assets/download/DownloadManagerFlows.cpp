// What the player is asked, and the transfers themselves.
#include "assets/bundle/AssetBundleDefine.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/download/DownloadLoading.hpp"
#include "assets/download/DownloadManager.hpp"
#include "assets/download/DownloadProgressBar.hpp"
#include "audio/AudioManager.hpp"
#include "core/define/FileExtensionDefine.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/assets/MstBundleDownloadFilterRecordExtensions.hpp"
#include "data/queries/home/MstHomeTalkRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/Clock.hpp"
#include "engine/Platform.hpp"
#include "hub/HubBase.hpp"
#include "records/master/home.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"

#include <algorithm>

namespace App
{

namespace
{

constexpr double HashSaveSeconds = 1;
constexpr Span FileCheckInterval{3 * TicksPerHour};

// Yes and no, or one button that only agrees.
template <class Setting>
Routine Ask(std::string title, std::string message, const Setting& setting, const Answer<bool>& isYes)
{
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::System);
    dialog->Title = std::move(title);
    dialog->Message = std::move(message);
    dialog->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
    if (setting.EnableCancel)
        dialog->SetYesNo(setting.ButtonMessageYes, setting.ButtonMessageNo);
    dialog->OnClick = {Always, [isYes](Dialog::ButtonType button) { *isYes = button != Dialog::ButtonType::No; }};
    return DialogManager::OpenModal(dialog);
}

bool IsCueSheet(const AssetBundleNode* node)
{
    return node->Path.ends_with(FileExtensionDefine::Acb) || node->Path.ends_with(FileExtensionDefine::Awb);
}

// What this player needs at hand: characters, coats and Glims of their own, and the stories that are due.
std::vector<std::string> GetPlayerTags()
{
    using namespace AssetBundleDefine;
    const UserData& user = Hub()->User();
    std::vector<std::string> tags;
    for (const auto& chara : user.Charas)
        tags.push_back(GetCharaTag(chara->CharaId));
    for (const auto& style : user.PlayerStyles)
        tags.push_back(GetStyleTag(style->StyleId));
    for (const auto& spirit : user.Spirits)
        tags.push_back(GetSpiritTag(spirit->SpiritId));
    for (const auto& event : GetCurrentHomeEvent())
        if (event->DramaScene > 0)
            tags.push_back(GetDramaTag(event->DramaScene));
    return tags;
}

} // namespace

Routine DownloadManager::CheckStorageFree(CheckStorageSetting setting)
{
    const int64_t neededKilobytes = CalcNeedStorageSize(setting.ByteSize) / 1024;
    const Answer<bool> goesOn = true;
    while (*goesOn && neededKilobytes >= Folders::FreeSpace() / 1024)
        co_yield Ask(Message::Get(MstMessageTypeEnum::TitleError),
            Message::Get(MstMessageTypeEnum::MsgStorageShortage, {GetByteSizeToDisplaySizeStr(setting.ByteSize)}),
            setting, goesOn);
    setting.CallbackResult(*goesOn ? CheckStorageSetting::Result::Success : CheckStorageSetting::Result::Cancel);
}

Routine DownloadManager::DownloadBundleLoginCheck(
    NowLoading::Setting nowLoading, Callback<void(DownloadResult)> callback)
{
    co_yield StartAndWaitLoadBundleList(0);
    SetupBundleLog();

    DownloadBundleSetting setting;
    setting.Check = {.TargetCheckFlag = CheckDownloadSetting::Filter | CheckDownloadSetting::Tag,
        .FilterNames = GetFilterNames(MstBundleDownloadTypeEnum::Title),
        .TagNames = GetPlayerTags(),
        .QuickCheck = true,
        .ExcludeExpireBundle = true};
    // The files themselves are looked at now and then only.
    const Time now = TimeUtil::ServerTime();
    if (std::abs((now - _latestBundleFileExistCheckTime).Ticks) >= FileCheckInterval.Ticks)
    {
        _latestBundleFileExistCheckTime = now;
        setting.Check.QuickCheck = false;
    }
    setting.EnableCancel = true;
    setting.ButtonMessageNo = MstMessageTypeEnum::ToTitle;
    setting.NowLoadingSetting = std::move(nowLoading);
    setting.CallbackResult = std::move(callback);
    co_yield DownloadBundleFromList(std::move(setting));
}

Routine DownloadManager::DownloadBundleRecollectionCheck(
    NowLoading::Setting nowLoading, Callback<void(DownloadResult)> callback)
{
    EnableSaveBundleInfo = true;
    co_yield StartAndWaitLoadBundleList(0);
    SetupBundleLog();

    DownloadBundleSetting setting;
    setting.Check = {.FilterNames = GetFilterNames(MstBundleDownloadTypeEnum::Recollection), .IsRecollection = true};
    setting.EnableCancel = true;
    setting.ButtonMessageNo = MstMessageTypeEnum::ToTitle;
    setting.NowLoadingSetting = std::move(nowLoading);
    setting.IsRecollection = true;
    setting.CallbackResult = std::move(callback);
    co_yield DownloadBundleFromList(std::move(setting));
}

Routine DownloadManager::ExistBundleRecollectionCheck(Callback<void(bool)> callback)
{
    if (!ExistsBundleList())
    {
        callback(false);
        co_return;
    }
    co_yield CheckDownload({.FilterNames = GetFilterNames(MstBundleDownloadTypeEnum::Recollection),
        .QuickCheck = true,
        .IsRecollection = true});
    callback(!_isCheckFailed && _totalDownloadSize < 1);
}

Routine DownloadManager::DownloadConfirmDialog(
    std::vector<std::string> assetPaths, Callback<void(DownloadResult)> callback)
{
    const Answer<DownloadResult> result = DownloadResult::Error;
    DownloadBundleSetting setting;
    setting.Check.FilterNames = std::move(assetPaths);
    setting.EnableCancel = true;
    setting.NowLoadingSetting = NowLoading::Setting{.InfoType = NowLoading::InfoType::Downloading};
    setting.CallbackResult = result;
    co_yield DownloadBundleFromList(std::move(setting));
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    callback(*result);
}

Routine DownloadManager::DownloadBundleFromList(DownloadBundleSetting setting)
{
    const Answer<DownloadResult> result = DownloadResult::Error;
    co_yield RunDownloadBundle(setting, result);
    setting.CallbackResult(*result);
}

// The answer stays an error unless this says otherwise.
Routine DownloadManager::RunDownloadBundle(DownloadBundleSetting setting, Answer<DownloadResult> result)
{
    if (!ExistsBundleList())
        co_yield StartAndWaitLoadBundleList(0);
    if (!ExistsBundleList())
        co_return;
    co_yield CheckDownload(setting.Check);
    if (_isCheckFailed)
        co_return;
    const int64_t size = _totalDownloadSize;
    if (size < 1)
    {
        *result = DownloadResult::Success;
        co_return;
    }

    *result = DownloadResult::Cancel;
    const Answer<bool> isYes;
    co_yield Ask(Message::Get(setting.IsRecollection ? MstMessageTypeEnum::RecollectionDownload
                                                     : MstMessageTypeEnum::TitleDownload),
        Message::Get(setting.IsRecollection ? MstMessageTypeEnum::MsgRecollectionDonwloadAsk
                                            : MstMessageTypeEnum::MsgDownloadAsk,
            {GetByteSizeToDisplaySizeStr(size)}),
        setting, isYes);
    if (!*isYes)
        co_return;
    const Answer<CheckStorageSetting::Result> storage;
    co_yield CheckStorageFree({.ByteSize = size,
        .EnableCancel = setting.EnableCancel,
        .ButtonMessageYes = setting.ButtonMessageYes,
        .ButtonMessageNo = setting.ButtonMessageNo,
        .CallbackResult = storage});
    if (*storage != CheckStorageSetting::Result::Success)
        co_return;

    if (setting.NowLoadingSetting)
    {
        co_yield NowLoading::Instance()->ShowAndWaitFinish(*setting.NowLoadingSetting);
        if (setting.NowLoadingSetting->Content.CustomContent)
            co_yield DownloadLoading::PreLoad();
    }
    if (std::ranges::any_of(Downloads, &IsCueSheet)) // it may be one that plays now
    {
        AudioManager::StopAndClearBundle();
        AudioManager::PlayBgm(Pellor::SystemBgm::Cue::Bgm_Title);
    }
    co_yield DownloadAll();
    *result = _isCancelled ? DownloadResult::Cancel : _hasFailed ? DownloadResult::Error : DownloadResult::Success;
}

Routine DownloadManager::DownloadBundle(Callback<void()> onEnd)
{
    if (_totalDownloadSize > 0)
        co_yield DownloadAll();
    onEnd();
}

Routine DownloadManager::DownloadAll()
{
    if (Downloads.empty())
        co_yield CheckDownload({});
    _isCancelled = _hasFailed = false;
    RefreshTotalDownloadSize();
    const auto bundles = AssetBundleManager::Instance();
    const Ref<Http2Group> group = AssetBundleManager::SubNetworkGroup();
    if (group)
        group->ResetProgress();
    bundles->AutoSaveHash = false;

    std::vector<Ref<AssetBundleDownloadRequest>> requests;
    for (const auto& node : Downloads)
        requests.push_back(bundles->LoadManager.Download(node, group ? group->GroupId() : 0));
    if (const auto bar = DownloadProgressBar::Instance())
        bar->SetEnable(true);
    double hashSaveTime = Clock::RealTime();
    while (!Downloads.empty())
    {
        for (const auto& request : requests)
            if (request->IsDone())
            {
                _hasFailed |= request->IsAborted();
                std::erase_if(
                    Downloads, [&request](const auto& node) { return node->Path == request->Bundle()->Path; });
            }
        std::erase_if(requests, [](const auto& request) { return request->IsDone(); });
        if (group)
            _finishedDownloadSize = group->TotalProgressSize();
        if (bundles->ChangeHash() && Clock::RealTime() - hashSaveTime > HashSaveSeconds)
        {
            bundles->SaveHash();
            hashSaveTime = Clock::RealTime();
        }
        co_yield Frame{};
    }
    SaveLog();
    bundles->SaveHash();
    bundles->AutoSaveHash = true;
    if (const auto bar = DownloadProgressBar::Instance())
        bar->SetEnable(false);
}

} // namespace App
