// The player's own account on the microblog: how the game comes to know it.
#include "core/Message.hpp"
#include "data/rules/player/ProfileDataExtensions.hpp"
#include "data/rules/settings/TextRecords.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/session/AccountCommands.hpp"
#include "kit/players/ProfileText.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "net/NetworkManager.hpp"
#include "net/WebAddress.hpp"
#include "platform/AgreementDialogContent.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/settings.hpp"
#include "records/master/web.hpp"
#include "records/user/profile.hpp"
#include "sns/SnsManager.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

using Words = MstMessageTypeEnum;

namespace
{

// Only the game server learns of the session, wherever the design data say that the page is.
std::string GetSessionCookie(const std::string& page)
{
    const auto asked = WebAddress::Parse(page), game = WebAddress::Parse(NetworkManager::ServerUri());
    const bool isOwn = asked && game && asked->Scheme == game->Scheme && asked->Authority() == game->Authority();
    return isOwn ? ".ruentoioft_pv=" + NetworkManager::SessionId : "";
}

} // namespace

Routine SnsManager::CoopSns()
{
    if (IsEnableSns())
        co_return;
    const auto dialog = MakeRef<Dialog::Setting>("", "dialogs/ImageDialogContent");
    dialog->SetYesNo(Words::ToTwitterLinkage, Words::Cancel);
    co_yield TutorialManager::ShowPages("2D/Tips/Sns/Prefab/TipsSnsCooperation.prefab", dialog);
    if (dialog->Pressed == Dialog::ButtonType::Yes && co_await ConfirmSns())
        co_yield Authenticate();
}

Reply<bool> SnsManager::ConfirmSns()
{
    const Text version = GetSns(Master().Get<MstVersionRecord>());
    if (version.empty())
        co_return false;
    if (AppPrefs::GetSnsVersion() == version)
        co_return true;
    const bool isAgreed = co_await AgreementDialogContent::Ask(
        Words::TitleLinkageConfirm, "title/SnsConfirmDialogContent", Words::Yes, Words::No);
    if (isAgreed)
        AppPrefs::SetSnsVersion(version);
    co_return isAgreed;
}

// The page knows who asks by the session, and tells the game which account it is.
Routine SnsManager::Authenticate()
{
    const std::string page = WebViewManager::GetUri(MstWebTypeEnum::TwitterCoop);
    WebViewWindow::ClearCookies();
    co_yield WebViewManager::Open(Message::Get(Words::TwitterLinkage),
        {.Uri = page, .EnableRetryCancel = true, .Cookie = GetSessionCookie(page)},
        Dialog::CancelOperationType::IgnoreAll); // a tap beside the page would lose what was written there
    WebViewWindow::ClearCookies();
    if (!IsEnableSns())
        co_return;
    co_yield Hub<AccountCommands>()->SendGetUserData();
    if (AppPrefs::GetRecommendChangeUserName())
    {
        co_yield OfferName();
        AppPrefs::SetDisableRecommendChangeUserName();
    }
}

// Others are about to see it.
Routine SnsManager::OfferName()
{
    return EditProfileText({.Name = Words::UserName,
                               .Field = &ProfileData::UserName,
                               .MaxLength = UserNameMaxLength,
                               .IsAnyChange = true,
                               .Message = Message::Get(Words::MsgSuccessTwitterLinkage)},
        {});
}

} // namespace App
