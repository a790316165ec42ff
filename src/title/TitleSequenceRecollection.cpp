// The way into the book that stays when the service has ended.
#include "assets/download/DownloadLoading.hpp"
#include "assets/download/DownloadManager.hpp"
#include "core/Message.hpp"
#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "hub/session/MasterState.hpp"
#include "hub/session/ServiceEnd.hpp"
#include "net/NetworkManager.hpp"
#include "platform/services/AppAttribution.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/chara.hpp"
#include "records/user/save.hpp"
#include "shore/RecoHomeCharacter.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/MasterdataManager.hpp"
#include "title/TitleSequence.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

namespace
{

Ref<UserDataSaveInfo> LoadOfflineCopy() // none unless the book can be opened with it
{
    const auto info = Hub<ServiceEnd>()->LoadStorageUserDataSaveInfo();
    return info && ServiceEnd::IsValidRecollectionUserData(info->UserData) ? info : nullptr;
}

// Also those without a row: whatever a server has ever sent, or the app has brought along.
bool CheckMasterExist()
{
    return std::ranges::all_of(MasterdataManager::Instance()->GetLoaders(),
        [](const auto& table) { return Master().Rows(table->Record) != nullptr; });
}

// Whom the book shows first: the first of the home's characters.
void SaveRecollectionPrefs(const UserData& user)
{
    const PlayerStyleData* first = nullptr;
    for (const auto& style : user.PlayerStyles)
        if (style->HomeStyleNo > 0 && (!first || style->HomeStyleNo < first->HomeStyleNo))
            first = style;
    if (first && AppPrefs::GetRecollectionLastHomeStyleId() != first->StyleId)
        AppPrefs::SetRecollectionLastHomeStyleId(first->StyleId);
}

} // namespace

Routine TitleSequence::UpdateRecollection()
{
    const auto hub = Hub<ServiceEnd>();
    hub->ClearFixedRefundPeriodStatus();
    const bool isOffline = hub->IsOfflineApp();
    std::optional<RecollectionError> error; // none when there is nothing to go on with
    if (isOffline && !IsAccountEmpty())
        error = RecollectionError::None;
    if (hub->IsServiceEnd() && IsAccountEmpty())
        co_yield ShowAccountNotFound();
    else if (isOffline)
        hub->SetFixedRefundPeriodStatus(RefundPeriodStatus::Finish);
    else if (hub->IsServiceEnd())
        error = co_await RefreshRecollectionData();
    if (!error)
    {
        RequestInit();
        co_return;
    }
    while (MasterdataManager::Instance()->IsBusy())
        co_yield Frame{};

    const auto info = LoadOfflineCopy();
    bool hasBundles = false;
    if (info)
    {
        DownloadManager::Instance()->SetAssetBundleSaveInfo(DownloadManager::Instance()->LoadAssetBundleSaveInfo());
        hasBundles = co_await DownloadManager::Instance()->ExistBundleRecollectionCheck();
    }
    if (error == RecollectionError::None)
        error = !info             ? RecollectionError::UserDataNotFound
            : !CheckMasterExist() ? RecollectionError::MasterNotFound
            : !hasBundles         ? RecollectionError::BundleNotFound
                                  : RecollectionError::None;
    if (error != RecollectionError::None)
    {
        co_yield DialogManager::OpenNotice({},
            Message::Get(MstMessageTypeEnum::MsgRecollectionDataNotFound) + "\n(C" + std::to_string(int(*error)) + ")");
        RequestInit();
        co_return;
    }
    if (NetworkManager::UserId == 0)
        NetworkManager::UserId = info->UserData->Profile->UserId;
    TellReporter();
    AppAttribution::Initialize(false);
    ApplyDeviceSettings();
    AppTimeUtil::EnableCheckRelogin = AppTimeUtil::EnableCheckContributionEventInit = false;
    const Answer<std::optional<OptionData::Graphic>> changedLevel;
    const auto onChange = [changedLevel](OptionData::Graphic level) { *changedLevel = level; };
    hub->SetDirectUserData(info->UserData, {Always, onChange});
    if (*changedLevel)
    {
        co_yield NowLoading::Instance()->ShowAndWaitFinish();
        UIUtil::SetDisplay(_uiRoot, false);
        AssetUpkeep::DeleteShaderCache(MstCommonSettingTypeEnum::ShaderCacheClearByQualityChanged);
        co_yield ShowGraphicSpecChange(**changedLevel);
    }
    RecoHomeCharacter::LoadRecollectionPrefs();
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    UIUtil::SetDisplay(_uiRoot, true);
    SequenceManager::Instance()->Load(SceneDefine::GetName(SceneDefine::StaticScene::RecollectionHome));
}

// While a server still answers, the device's copy is made or made anew.
Reply<std::optional<TitleSequence::RecollectionError>> TitleSequence::RefreshRecollectionData()
{
    const auto hub = Hub<ServiceEnd>();
    if (!co_await ExecVersionCheck())
        co_return std::nullopt;
    co_yield Hub<MasterState>()->UpdateMaster();
    hub->SetFixedRefundPeriodStatus(hub->GetRefundPeriodStatus());
    if (!hub->IsServiceEnd() || !co_await ExecTermsOfService())
        co_return std::nullopt;

    auto error = RecollectionError::None;
    bool isSuccess = true;
    const auto known = LoadOfflineCopy();
    if (!known || known->UserData->Profile->FriendCode != NetworkManager::FriendCode)
    {
        hub->DeleteStorageUserDataSaveInfo();
        isSuccess = co_await ExecLogin() && co_await ExecGetUserData();
        if (isSuccess && !ServiceEnd::IsValidRecollectionUserData(&hub->User()))
            error = RecollectionError::PrologueNotFinish;
        else if (isSuccess && hub->SaveStorageUserDataSaveInfo(MakeRef<UserData>(hub->User())))
            SaveRecollectionPrefs(hub->User());
        hub->IsLogin = false; // the rest needs no session, and goes on however long the player is away
    }
    if (isSuccess && LoadOfflineCopy())
        isSuccess = co_await DownloadManager::Instance()->DownloadBundleRecollectionCheck(DownloadLoading::Screen())
            == DownloadManager::DownloadResult::Success;
    if (!isSuccess)
        co_return std::nullopt;
    co_return error;
}

} // namespace App
