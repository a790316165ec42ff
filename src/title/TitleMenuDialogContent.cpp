#include "title/TitleMenuDialogContent.hpp"

#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/download/DownloadManager.hpp"
#include "audio/AudioManager.hpp"
#include "base/Log.hpp"
#include "core/CoreHooks.hpp"
#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "home/news/OperatorInfoDialogContent.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "hub/session/MasterState.hpp"
#include "hub/session/ServiceEnd.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/web.hpp"
#include "records/protocol/account.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/GameSetting.hpp"
#include "storage/MasterdataManager.hpp"
#include "title/TitleOptionDialogContent.hpp"
#include "title/TitleSequence.hpp"

namespace App
{

HOVRA_COMPONENT(TitleMenuDialogContent)

void TitleMenuDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_infoButton, _contactButton, _tosButton, _privacyPolicyButton, _cacheClearButton, _settingButton,
        _paymentServicesActButton, _disclaimerButton, _copyrightNoticeButton));
}

void TitleMenuDialogContent::WhenCreated()
{
    _webApi.SubNetworkGroup = true;
    _webApi.IgnoreErrorCheck = true;
    const bool isOffline = Hub<ServiceEnd>()->IsOfflineApp();
    const std::pair<AppButton*, MstWebTypeEnum> pages[] = {{_contactButton, MstWebTypeEnum::Contact},
        {_tosButton, MstWebTypeEnum::TermsOfService}, {_privacyPolicyButton, MstWebTypeEnum::PrivacyPolicy},
        {_paymentServicesActButton, MstWebTypeEnum::PaymentServicesAct},
        {_copyrightNoticeButton, MstWebTypeEnum::CopyrightNotice},
        {_disclaimerButton, isOffline ? MstWebTypeEnum::Disclaimer2 : MstWebTypeEnum::Disclaimer1}};
    for (const auto& [button, page] : pages)
        OnTap(button, {Always, [page] { return WebViewManager::Open(page); }});
    OnTap(_infoButton, {this, &TitleMenuDialogContent::ShowInfo});
    OnTap(_cacheClearButton, {this, &TitleMenuDialogContent::AskClearCache});
    OnTap(_settingButton, {this, &TitleMenuDialogContent::ShowSetting});

    UIUtil::SetDisplay(_disclaimerButton, CoreHooks::IsServiceEnd());
    for (AppButton* button : {_infoButton, _contactButton, _cacheClearButton, _paymentServicesActButton})
        UIUtil::SetDisplay(button, !isOffline);
}

// A closed server has no news but the reason.
Routine TitleMenuDialogContent::ShowInfo()
{
    const auto answer = co_await _webApi.PostParallel(ProtocolVersionCheckRequest());
    if (answer && !_webApi.LatestMaintenanceFlag)
        co_yield OperatorInfoDialogContent::Show({});
    else
        co_yield WebViewManager::Open(MstWebTypeEnum::MaintenanceStaticUrl);
}

// ---- the cache

Routine TitleMenuDialogContent::AskClearCache()
{
    const std::string title = Message::Get(MstMessageTypeEnum::TitleCacheClear);
    const bool isYes = co_await DialogManager::OpenQuestion(title, Message::Get(MstMessageTypeEnum::MsgCacheClearAsk));
    while (isYes && MasterdataManager::Instance()->IsBusy())
        co_yield Frame{};
    if (!isYes)
        co_return;
    ClearCaches();
    co_yield DialogManager::OpenNotice(title, Message::Get(MstMessageTypeEnum::MsgCacheClearFinish));
}

// A file that can't be deleted stops nothing: whatever it is for is fetched anew.
void TitleMenuDialogContent::ClearCaches()
{
    AudioManager::StopAndClearBundle();
    bool isDone = AssetBundleManager::Instance()->ClearCache();
    if (!CoreHooks::IsServiceEnd()) // afterwards nobody delivers the tables any more
        isDone = MasterdataManager::Instance()->ClearCache() && isDone;
    DownloadManager::ClearLatestBundleFileExistCheckTime();
    WebViewWindow::ClearCookies();
    AssetUpkeep::DeleteShaderCache(MstCommonSettingTypeEnum::CacheClearWithShader);
    AudioManager::PlayBgm(Pellor::SystemBgm::Cue::Bgm_Title);
    if (!isDone)
        Log::Warning("title", "some of the cache can't be deleted");
}

// ---- picture quality and language

Routine TitleMenuDialogContent::ShowSetting()
{
    const auto requested = AppPrefs::GetDeviceSpecSettingRequest();
    const Answer<std::optional<OptionData::Graphic>> level;
    const Answer<LanguageType> language;
    TitleOptionDialogContent::Setting content;
    content.StartGraphicSpec = requested ? OptionData::Graphic(*requested) : GameSetting::GraphicSpec;
    content.OnDecideGraphicSpec = {Always, [level](OptionData::Graphic choice) { *level = choice; }};
    if (!CoreHooks::IsServiceEnd()) // afterwards nobody delivers the other one's texts any more
        content.OnDecideLanguage = language;

    const auto setting =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::Setting), "title/TitleOptionDialogContent");
    setting->EnableButtonTextOkToClose = true;
    setting->InitializeContent<TitleOptionDialogContent>(content);
    co_yield DialogManager::OpenModal(setting);

    if (*level) // holds from the next way into the game on
    {
        AppPrefs::SetDeviceSpecSettingRequest(true, int32_t(**level));
        AppPrefs::SetDeviceSpecCheckFlag(false);
    }
    if (*language != LanguageType::None)
    {
        Hub<MasterState>()->ChangeLanguage(*language);
        TitleSequence::Rebuild();
    }
}

} // namespace App
