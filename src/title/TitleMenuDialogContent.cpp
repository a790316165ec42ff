#include "title/TitleMenuDialogContent.hpp"

#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/download/DownloadManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/CoreHooks.hpp"
#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "hub/session/ServiceEnd.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/web.hpp"
#include "records/protocol/account.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/GameSetting.hpp"
#include "storage/MasterdataManager.hpp"
#include "title/TitleOptionDialogContent.hpp"
#include "ui/UIUtil.hpp"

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
    _stateMachine.Register(State::Wait, {this, &TitleMenuDialogContent::UpdateWait});
    _stateMachine.Register(State::Idle, {this, &TitleMenuDialogContent::UpdateIdle});
    _stateMachine.Register(State::ShowInfo, {this, &TitleMenuDialogContent::UpdateShowInfo});
    _stateMachine.Register(State::ShowPage, {this, &TitleMenuDialogContent::UpdateShowPage});
    _stateMachine.Register(State::CacheClear, {this, &TitleMenuDialogContent::UpdateCacheClear});
    _stateMachine.Register(State::Setting, {this, &TitleMenuDialogContent::UpdateSetting});
    _stateMachine.Register(State::Finish, {this, &TitleMenuDialogContent::UpdateFinish});
    _stateMachine.Next(State::Wait);
}

void TitleMenuDialogContent::Setup(Dialog* parentDialog)
{
    _parentDialog = parentDialog;
    _parentDialog->SetAutoClose(false);
    AddEntry(_infoButton, State::ShowInfo);
    AddEntry(_contactButton, State::ShowPage, MstWebTypeEnum::Contact);
    AddEntry(_tosButton, State::ShowPage, MstWebTypeEnum::TermsOfService);
    AddEntry(_privacyPolicyButton, State::ShowPage, MstWebTypeEnum::PrivacyPolicy);
    AddEntry(_cacheClearButton, State::CacheClear);
    AddEntry(_settingButton, State::Setting);
    AddEntry(_paymentServicesActButton, State::ShowPage, MstWebTypeEnum::PaymentServicesAct);
    AddEntry(_copyrightNoticeButton, State::ShowPage, MstWebTypeEnum::CopyrightNotice);
    const bool isOffline = Hub<ServiceEnd>()->IsOfflineApp();
    AddEntry(_disclaimerButton, State::ShowPage, isOffline ? MstWebTypeEnum::Disclaimer2 : MstWebTypeEnum::Disclaimer1);
    UIUtil::SetDisplay(_disclaimerButton, CoreHooks::IsServiceEnd());
    for (AppButton* button : {_infoButton, _contactButton, _cacheClearButton, _paymentServicesActButton})
        UIUtil::SetDisplay(button, !isOffline);
}

void TitleMenuDialogContent::AddEntry(AppButton* button, State state, MstWebTypeEnum page)
{
    const auto open = [this, state, page]
    {
        if (!IsIdle() || _closeRequest)
            return;
        _page = page;
        _stateMachine.Next(state);
    };
    UIUtil::AddListener(button, {this, open});
}

Routine TitleMenuDialogContent::UpdateWait()
{
    co_yield _parentDialog->WaitAllowUserInput();
    _stateMachine.Next(State::Idle);
}

Routine TitleMenuDialogContent::UpdateIdle()
{
    while (!_closeRequest)
        co_yield Frame{};
    _stateMachine.Next(State::Finish);
}

Routine TitleMenuDialogContent::UpdateFinish()
{
    _parentDialog->ForceClose();
    co_return;
}

// The news come from the game server's side; while it is closed another page tells why.
Routine TitleMenuDialogContent::UpdateShowInfo()
{
    const Answer<Ref<ProtocolVersionCheckResponse>> answer;
    co_yield _webApi.PostParallel(ProtocolVersionCheckRequest(), answer);
    const bool isOpen = *answer && !_webApi.LatestMaintenanceFlag;
    co_yield WebViewManager::Open(isOpen ? MstWebTypeEnum::InfoUpdate : MstWebTypeEnum::MaintenanceStaticUrl);
    _stateMachine.Next(State::Idle);
}

Routine TitleMenuDialogContent::UpdateShowPage()
{
    co_yield WebViewManager::Open(_page);
    _stateMachine.Next(State::Idle);
}

// ---- the cache

Routine TitleMenuDialogContent::UpdateCacheClear()
{
    const std::string title = Message::Get(MstMessageTypeEnum::TitleCacheClear);
    const Answer<bool> isYes;
    co_yield DialogManager::OpenQuestion(title, Message::Get(MstMessageTypeEnum::MsgCacheClearAsk), isYes);
    while (*isYes && MasterdataManager::Instance()->IsBusy())
        co_yield Frame{};
    if (*isYes && ClearCaches())
        co_yield DialogManager::OpenNotice(title, Message::Get(MstMessageTypeEnum::MsgCacheClearFinish));
    else if (*isYes)
        co_yield DialogManager::OpenErrorModal(Message::Get(MstMessageTypeEnum::MsgError));
    _stateMachine.Next(State::Idle);
}

bool TitleMenuDialogContent::ClearCaches()
{
    AudioManager::StopAndClearBundle();
    bool isDone = AssetBundleManager::Instance()->ClearCache();
    if (!CoreHooks::IsServiceEnd()) // afterwards nobody delivers the tables any more
        isDone = MasterdataManager::Instance()->ClearCache() && isDone;
    DownloadManager::ClearLatestBundleFileExistCheckTime();
    AssetUpkeep::DeleteShaderCache(MstCommonSettingTypeEnum::CacheClearWithShader);
    AudioManager::PlayBgm(Pellor::SystemBgm::Cue::Bgm_Title);
    return isDone;
}

// ---- the picture quality

Routine TitleMenuDialogContent::UpdateSetting()
{
    const auto requested = AppPrefs::GetDeviceSpecSettingRequest();
    const auto start = requested ? OptionData::Graphic(*requested) : GameSetting::GraphicSpec;
    const Answer<std::optional<OptionData::Graphic>> decided;

    const auto setting =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::Setting), "title/TitleOptionDialogContent");
    setting->EnableButtonTextOkToClose = true;
    setting->OnSetupCustomContent = {this, [start, decided](SceneObject* content)
        {
            const auto onDecide = [decided](OptionData::Graphic level) { *decided = level; };
            content->Get<TitleOptionDialogContent>()->Initialize({start, {Always, onDecide}});
        }};
    co_yield DialogManager::OpenModal(setting);

    if (*decided) // holds from the next way into the game on
    {
        AppPrefs::SetDeviceSpecSettingRequest(true, int32_t(**decided));
        AppPrefs::SetDeviceSpecCheckFlag(false);
    }
    _stateMachine.Next(State::Idle);
}

} // namespace App
