/*
 * Shows a campaign page in a modal dialog and leads the player from there to another game.
 * ShowCampaign opens the dialog, waits for its end and then opens the information page if that was
 * asked for. Meanwhile ShowPage fetches the player's entry address, loads the page and closes the
 * dialog once the page is closed. Enter needs that address, so its button stays off until the
 * address and a loaded page are both there.
 */
#include "home/news/KolvaneCampaignDialogContent.hpp"

#include "core/CoreHooks.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/Platform.hpp"
#include "hub/home/HomeState.hpp"
#include "net/api/ResCode.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/home.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/settings.hpp"
#include "records/master/web.hpp"
#include "sns/SnsSharer.hpp"

namespace App
{

HOVRA_COMPONENT(KolvaneCampaignDialogContent)

Routine KolvaneCampaignDialogContent::ShowCampaign()
{
    const auto dialog =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::TitleKolvaneCampaign), "home/KolvaneCampaign");
    dialog->ButtonSet = Dialog::ButtonSetType::None;
    // This routine and the content's callback share one answer, so what AskForDetail sets can
    // still be read here when the dialog has closed.
    const Answer<bool> wantsDetail;
    dialog->InitializeContent<KolvaneCampaignDialogContent>(
        Callback<void()>(Always, [wantsDetail] { *wantsDetail = true; }));
    co_yield DialogManager::OpenModal(dialog);
    if (*wantsDetail)
        co_yield WebViewManager::Open(MstWebTypeEnum::KolvaneCampaignInfo);
}

void KolvaneCampaignDialogContent::WhenCreated()
{
    OnTap(_detailInfoButton, {this, &KolvaneCampaignDialogContent::AskForDetail});
    OnTap(_entryButton, {this, &KolvaneCampaignDialogContent::Enter});
    UIUtil::AddListener(_cancelButton, {this, [this] { _parentDialog->ForceClose(); }});
    UIUtil::SetDisplay(_detailInfoButton, !WebViewManager::GetUri(MstWebTypeEnum::KolvaneCampaignInfo).empty());
    UIUtil::SetButtonInteractable(_entryButton, false);
}

Routine KolvaneCampaignDialogContent::ShowPage()
{
    const auto answer = co_await Hub<HomeState>()->SendKolvaneCampaignEntryInfo();
    // A failure is told but does not end the routine: the page is loaded all the same, and the
    // empty _entryUrl keeps the entry button off.
    co_yield DialogManager::TellFailure(answer, true);
    if (IsSuccess(answer))
        _entryUrl = answer->Url;
    co_yield _parentDialog->WaitAllowUserInput();
    const auto letIn = [this](const std::string&, bool isSuccess)
    {
        if (isSuccess)
            UIUtil::SetButtonInteractable(_entryButton, !_entryUrl.empty());
    };
    _page->SetTitleAbove(_parentDialog->GetTitle());
    // The page can be closed during the waits above; then nothing is loaded, and the loop below
    // ends at once.
    if (!_page->IsClosed())
        _page->Load({.Uri = WebViewManager::GetUri(MstWebTypeEnum::KolvaneCampaignUserPage),
            .DisableAutoQuery = true,
            .OnPageFinished = {this, letIn}});
    while (!_page->IsClosed())
        co_yield Frame();
    _parentDialog->ForceClose();
}

Routine KolvaneCampaignDialogContent::AskForDetail()
{
    // The wish is noted before closing, because ShowCampaign reads it when the modal ends.
    _onRequestDispInfo();
    _parentDialog->ForceClose();
    return {};
}

Routine KolvaneCampaignDialogContent::Enter()
{
    // Asked at the tap, since the period can end while the dialog is open.
    if (!IsValidPeriod())
    {
        CoreHooks::OpenReturnToTitleDialog(Message::Get(MstMessageTypeEnum::MsgCampaignFinish));
        co_return;
    }
    const auto game =
        GetRecord(Master().Get<MstCommonSettingParamRecord>(), MstCommonSettingTypeEnum::KqAndroidPackageName);
    // Without the other game on the device, a notice and then its store page come instead. The
    // dialog stays open, so the entry can be tapped again later.
    if (!SnsSharer::CheckInstallDirect(FieldOf(game, &MstCommonSettingParamRecord::StrParam1)))
    {
        co_yield DialogManager::OpenNotice({}, Message::Get(MstMessageTypeEnum::MsgKqNotFound));
        OpenAddress(WebViewManager::GetUri(MstWebTypeEnum::KqStoreApp));
        co_return;
    }
    OpenAddress(WebViewManager::GetUri(_entryUrl));
    _parentDialog->ForceClose();
}

bool KolvaneCampaignDialogContent::IsValidPeriod()
{
    // One banner of this type whose period holds the present time is enough; rows with an Id of 0
    // or less do not count.
    return Master().Get<MstHomeBannerRecord>().Find(
               [](const auto& banner)
               {
                   return banner.Id > 0 && banner.TranslateType == MstHomeButtonTypeEnum::KolvaneCampaign
                       && AppTimeUtil::IsWithinPeriod(banner.Start, banner.End);
               })
        != nullptr;
}

} // namespace App
