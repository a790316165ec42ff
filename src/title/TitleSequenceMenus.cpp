// What the title offers beside the road to the game.
#include "assets/download/DownloadLoading.hpp"
#include "assets/download/DownloadManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/Refusal.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "hub/session/MasterState.hpp"
#include "hub/session/ScreenSleep.hpp"
#include "hub/session/ServiceEnd.hpp"
#include "platform/services/AppAttribution.hpp"
#include "records/master/message_ids.hpp"
#include "title/account/RegisterTransferTypeIdDialogContent.hpp"
#include "title/account/TransferMenuDialogContent.hpp"
#include "title/account/TransferTypeIdDialogContent.hpp"
#include "title/RefundInfoDialogContent.hpp"
#include "title/TitleSequence.hpp"

namespace App
{

Routine TitleSequence::UpdateTitleMenu()
{
    const auto setting =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::Menu), "title/TitleMenuDialogContent");
    setting->EnableButtonTextOkToClose = true;
    co_yield DialogManager::OpenModal(setting);
    _stateMachine.Next(State::Idle);
}

Routine TitleSequence::UpdateAppExit()
{
    if (!co_await DialogManager::OpenQuestion(
            Message::Get(MstMessageTypeEnum::TitleExitConfirm), Message::Get(MstMessageTypeEnum::MsgExitAsk)))
    {
        _stateMachine.Next(State::Idle);
        co_return;
    }
    Background::Set(true); // the reminders are noted
    FrameLoop::Quit();
}

// ---- everything at once

Routine TitleSequence::UpdateManualDownload()
{
    const auto downloads = DownloadManager::Instance();
    const std::string title = Message::Get(MstMessageTypeEnum::DownloadAtOnce);
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    co_yield downloads->StartAndWaitLoadBundleList(0);
    co_yield downloads->CheckDownloadList({MstBundleDownloadTypeEnum::Beforehand, MstBundleDownloadTypeEnum::Title,
                                              MstBundleDownloadTypeEnum::Prologue03},
        false);

    const int64_t size = downloads->TotalDownloadSize();
    const auto question = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    question->Title = title;
    question->Message = Message::Get(
        MstMessageTypeEnum::MsgDownloadBeforehandAsk, {DownloadManager::GetByteSizeToDisplaySizeStr(size)});
    question->SetYesNo(MstMessageTypeEnum::Ok, MstMessageTypeEnum::ToTitle);
    if (size < 1)
        co_yield DialogManager::OpenModal(
            MakeRefusal(title, Message::Get(MstMessageTypeEnum::MsgDownloadAlreadyFinish)));
    else if (co_await DialogManager::Ask(question) == Dialog::ButtonType::Yes)
    {
        Hub<ScreenSleep>()->SetUpdateScreenSleep(false);
        co_yield NowLoading::Instance()->ShowAndWaitFinish(DownloadLoading::Screen());
        const bool hasRoom =
            co_await DownloadManager::CheckStorageFree(
                {.ByteSize = size, .EnableCancel = true, .ButtonMessageNo = MstMessageTypeEnum::ToTitle})
            == DownloadManager::CheckStorageSetting::Result::Success;
        const bool isWhole = hasRoom && co_await DownloadEverything();
        Hub<ScreenSleep>()->SetUpdateScreenSleep(true);
        if (hasRoom)
            co_yield DialogManager::OpenNotice(title,
                Message::Get(isWhole ? MstMessageTypeEnum::MsgDownloadFinish : MstMessageTypeEnum::MsgDownloadBreak));
    }
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    _stateMachine.Next(State::Idle);
}

Reply<bool> TitleSequence::DownloadEverything()
{
    const Answer<bool> isBroken;
    AudioManager::StopAndClearBundle(); // its files may be replaced
    AudioManager::PlayBgm(Pellor::SystemBgm::Cue::Bgm_Title);
    const auto onBreak = [isBroken]
    {
        *isBroken = true;
        DownloadManager::Instance()->CancelDownloadBundle();
    };
    NowLoading::Instance()->SetBreakButton({Always, onBreak});
    co_yield DownloadManager::Instance()->DownloadBundle({});
    co_return !*isBroken;
}

// ---- to another device, and from one

Routine TitleSequence::UpdateTransferMenu()
{
    using Choice = TransferMenuDialogContent::SelectMenuType;
    const Answer<Choice> choice;
    const auto menu =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::DataTransfer), "title/TransferMenuDialogContent");
    menu->EnableButtonTextOkToClose = true;
    menu->InitializeContent<TransferMenuDialogContent>(TransferMenuDialogContent::Setting{choice});
    co_yield DialogManager::OpenModal(menu);

    if (*choice == Choice::TransferAccount)
        co_yield TransferTypeIdDialogContent::Show();
    if (*choice == Choice::RegisterTransfer && co_await ExecLogin())
    {
        co_yield RegisterTransferTypeIdDialogContent::Show();
        RequestInit();
    }
    else
        _stateMachine.Next(State::Idle);
}

// ---- money back, after the service's end

Routine TitleSequence::UpdateRefund()
{
    co_yield ShowRefund();
    RequestInit();
}

Routine TitleSequence::ShowRefund()
{
    const auto hub = Hub<ServiceEnd>();
    hub->ClearFixedRefundPeriodStatus();
    if (IsAccountEmpty())
    {
        co_yield ShowAccountNotFound();
        co_return;
    }
    if (!co_await ExecVersionCheck())
        co_return;
    co_yield Hub<MasterState>()->UpdateMaster();
    const Time now = TimeUtil::ServerTime();
    const auto isAvailable = [&hub](Time time) { return IsRefundPeriodAvailable(hub->GetRefundPeriodStatus(time)); };
    if (!isAvailable(now) && !isAvailable(hub->AdjustMarginRefundableEndTime(now)))
        co_return;
    hub->SetFixedRefundPeriodStatus(RefundPeriodStatus::Available); // it doesn't end under the player's hands

    if (!co_await ExecLogin() || !co_await ExecGetUserData())
        co_return;
    TellReporter();
    AppAttribution::Initialize(false);
    ApplyDeviceSettings();
    co_yield RefundInfoDialogContent::ShowRefundDialog();
}

} // namespace App
