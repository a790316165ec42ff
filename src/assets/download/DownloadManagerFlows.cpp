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
Reply<Dialog::ButtonType> Ask(std::string title, std::string message, const Setting& setting,
    Dialog::CancelOperationType cancel = Dialog::CancelOperationType::IgnoreOutside)
{
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::System);
    dialog->Title = std::move(title);
    dialog->Message = std::move(message);
    dialog->CancelOperationType = cancel;
    if (setting.EnableCancel)
        dialog->SetYesNo(setting.ButtonMessageYes, setting.ButtonMessageNo);
    return DialogManager::Ask(dialog);
}

bool IsCueSheet(const AssetBundleNode* node)
{
    return node->Path.ends_with(FileExtensionDefine::Acb) || node->Path.ends_with(FileExtensionDefine::Awb);
}

// While many files come their records are saved now and then. Afterwards they are saved by themselves again, also when
// the download goes with its scene.
class RareSaves
{
public:
    RareSaves() { Set(false); }
    RareSaves(const RareSaves&) = delete;
    ~RareSaves() { Set(true); }

private:
    static void Set(bool isByItself)
    {
        if (const auto bundles = AssetBundleManager::Instance())
            bundles->AutoSaveHash = isByItself;
    }
};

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

Reply<DownloadManager::CheckStorageSetting::Result> DownloadManager::CheckStorageFree(CheckStorageSetting setting)
{
    const int64_t neededKilobytes = CalcNeedStorageSize(setting.ByteSize) / 1024;
    const std::string size = GetByteSizeToDisplaySizeStr(setting.ByteSize); // the text asks for more than that
    const auto cancel = // a tap beside the one button agrees, too
        setting.EnableCancel ? Dialog::CancelOperationType::IgnoreOutside : Dialog::CancelOperationType::Default;
    auto result = CheckStorageSetting::Result::Success;
    while (result == CheckStorageSetting::Result::Success && neededKilobytes >= Folders::FreeSpace() / 1024)
        if (co_await Ask(Message::Get(MstMessageTypeEnum::TitleError),
                Message::Get(MstMessageTypeEnum::MsgStorageShortage, {size}), setting, cancel)
            == Dialog::ButtonType::No)
            result = CheckStorageSetting::Result::Cancel;
    setting.CallbackResult(result);
    co_return result;
}

Reply<DownloadManager::DownloadResult> DownloadManager::DownloadBundleLoginCheck(NowLoading::Setting nowLoading)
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
    co_return co_await DownloadBundleFromList(std::move(setting));
}

Reply<DownloadManager::DownloadResult> DownloadManager::DownloadBundleRecollectionCheck(NowLoading::Setting nowLoading)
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
    co_return co_await DownloadBundleFromList(std::move(setting));
}

Reply<bool> DownloadManager::ExistBundleRecollectionCheck()
{
    if (!ExistsBundleList())
        co_return false;
    co_yield CheckDownload({.FilterNames = GetFilterNames(MstBundleDownloadTypeEnum::Recollection),
        .QuickCheck = true,
        .IsRecollection = true});
    co_return !_isCheckFailed && _totalDownloadSize < 1;
}

Reply<DownloadManager::DownloadResult> DownloadManager::DownloadConfirmDialog(std::vector<std::string> assetPaths)
{
    DownloadBundleSetting setting;
    setting.Check.FilterNames = std::move(assetPaths);
    setting.EnableCancel = true;
    setting.NowLoadingSetting = NowLoading::Setting{.InfoType = NowLoading::InfoType::Downloading};
    const auto result = co_await DownloadBundleFromList(std::move(setting));
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    co_return result;
}

Reply<DownloadManager::DownloadResult> DownloadManager::DownloadBundleFromList(DownloadBundleSetting setting)
{
    const auto result = co_await RunDownloadBundle(setting);
    setting.CallbackResult(result);
    co_return result;
}

Reply<DownloadManager::DownloadResult> DownloadManager::RunDownloadBundle(DownloadBundleSetting setting)
{
    if (!ExistsBundleList())
        co_yield StartAndWaitLoadBundleList(0);
    if (!ExistsBundleList())
        co_return DownloadResult::Error;
    co_yield CheckDownload(setting.Check);
    if (_isCheckFailed)
        co_return DownloadResult::Error;
    const int64_t size = _totalDownloadSize;
    if (size < 1)
        co_return DownloadResult::Success;

    const auto pressed = co_await Ask(Message::Get(setting.IsRecollection ? MstMessageTypeEnum::RecollectionDownload
                                                                          : MstMessageTypeEnum::TitleDownload),
        Message::Get(setting.IsRecollection ? MstMessageTypeEnum::MsgRecollectionDonwloadAsk
                                            : MstMessageTypeEnum::MsgDownloadAsk,
            {GetByteSizeToDisplaySizeStr(size)}),
        setting);
    if (pressed == Dialog::ButtonType::None || pressed == Dialog::ButtonType::No)
        co_return DownloadResult::Cancel;
    if (co_await CheckStorageFree({.ByteSize = size,
            .EnableCancel = setting.EnableCancel,
            .ButtonMessageYes = setting.ButtonMessageYes,
            .ButtonMessageNo = setting.ButtonMessageNo})
        != CheckStorageSetting::Result::Success)
        co_return DownloadResult::Cancel;

    if (setting.NowLoadingSetting)
    {
        if (setting.NowLoadingSetting->Content.CustomContent)
        {
            NowLoading::Instance()->ChangeInfoType(NowLoading::InfoType::Downloading);
            co_yield DownloadLoading::PreLoad();
        }
        co_yield NowLoading::Instance()->ShowAndWaitFinish(*setting.NowLoadingSetting);
    }
    if (std::ranges::any_of(Downloads, &IsCueSheet)) // it may be one that plays now
    {
        AudioManager::StopAndClearBundle();
        AudioManager::PlayBgm(Pellor::SystemBgm::Cue::Bgm_Title);
    }
    co_yield DownloadAll();
    co_return _isCancelled ? DownloadResult::Cancel : _hasFailed ? DownloadResult::Error : DownloadResult::Success;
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
    const RareSaves rareSaves;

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
    if (const auto bar = DownloadProgressBar::Instance())
        bar->SetEnable(false);
}

} // namespace App
