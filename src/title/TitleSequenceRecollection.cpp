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
        [](const auto& table) { return MasterdataAccessor::Instance().Rows(table->Record) != nullptr; });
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
    const Answer<RecollectionError> error;
    const Answer<bool> isReady(isOffline && !IsAccountEmpty());
    if (hub->IsServiceEnd() && IsAccountEmpty())
        co_yield ShowAccountNotFound();
    else if (isOffline)
        hub->SetFixedRefundPeriodStatus(RefundPeriodStatus::Finish);
    else if (hub->IsServiceEnd())
        co_yield RefreshRecollectionData(isReady, error);
    if (!*isReady)
    {
        RequestInit();
        co_return;
    }
    while (MasterdataManager::Instance()->IsBusy())
        co_yield Frame{};

    const auto info = LoadOfflineCopy();
    const Answer<bool> hasBundles;
    if (info)
    {
        DownloadManager::Instance()->SetAssetBundleSaveInfo(DownloadManager::Instance()->LoadAssetBundleSaveInfo());
        co_yield DownloadManager::Instance()->ExistBundleRecollectionCheck(hasBundles);
    }
    if (*error == RecollectionError::None)
        *error = !info            ? RecollectionError::UserDataNotFound
            : !CheckMasterExist() ? RecollectionError::MasterNotFound
            : !*hasBundles        ? RecollectionError::BundleNotFound
                                  : RecollectionError::None;
    if (*error != RecollectionError::None)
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
        AssetUpkeep::DeleteShaderCache(MstCommonSettingTypeEnum::ShaderCacheClearByQualityChanged);
        co_yield ShowGraphicSpecChange(**changedLevel);
    }
    RecoHomeCharacter::LoadRecollectionPrefs();
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    SequenceManager::Instance()->Load(SceneDefine::GetName(SceneDefine::StaticScene::RecollectionHome));
}

// While a server still answers, the device's copy is made or made anew.
Routine TitleSequence::RefreshRecollectionData(Succeeded callback, Callback<void(RecollectionError)> onError)
{
    const auto hub = Hub<ServiceEnd>();
    const Answer<bool> isSuccess;
    co_yield ExecVersionCheck(isSuccess);
    if (!*isSuccess)
        co_return;
    co_yield Hub<MasterState>()->UpdateMaster();
    hub->SetFixedRefundPeriodStatus(hub->GetRefundPeriodStatus());
    *isSuccess = hub->IsServiceEnd();
    if (*isSuccess)
        co_yield ExecTermsOfService(isSuccess);

    const auto known = LoadOfflineCopy();
    const bool isOwn = known && known->UserData->Profile->FriendCode == NetworkManager::FriendCode;
    if (*isSuccess && !isOwn)
    {
        hub->DeleteStorageUserDataSaveInfo();
        co_yield ExecLogin(isSuccess);
        if (*isSuccess)
            co_yield ExecGetUserData(isSuccess);
        if (*isSuccess && !ServiceEnd::IsValidRecollectionUserData(&hub->User()))
            onError(RecollectionError::PrologueNotFinish);
        else if (*isSuccess && hub->SaveStorageUserDataSaveInfo(MakeRef<UserData>(hub->User())))
            SaveRecollectionPrefs(hub->User());
        hub->IsLogin = false; // the rest needs no session, and goes on however long the player is away
    }
    using Result = DownloadManager::DownloadResult;
    const Answer<Result> result(Result::Success);
    if (*isSuccess && LoadOfflineCopy())
    {
        *result = Result::Error;
        co_yield DownloadManager::Instance()->DownloadBundleRecollectionCheck(DownloadLoading::Screen(), result);
    }
    callback(*isSuccess && *result == Result::Success);
}

} // namespace App
