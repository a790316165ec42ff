/*
 * Shares pictures and films to an SNS app and collects the points for them. ShareFrom ties a
 * capture button to a screen; after the capture, ShareFor runs ShareScreenShot, which asks the
 * player, shares, and passes the outcome to ShareResultDialog. Films go a similar way after a
 * download. Shares, visits to a page and the portal meet in SendTrigger, which decides whether
 * StoryTours is told. Most flows are coroutines that wait at dialogs, so what they use must be
 * held by value or by handle.
 */
#include "sns/SnsManager.hpp"

#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/download/DownloadManager.hpp"
#include "core/define/EnvDefine.hpp"
#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/Platform.hpp"
#include "net/api/ResCode.hpp"
#include "net/NetworkManager.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/settings.hpp"
#include "records/master/web.hpp"
#include "records/user/profile.hpp"
#include "sns/SnsSharer.hpp"

namespace App
{

namespace
{

using PointFrom = MstSnsPointFromEnum;
using Words = MstMessageTypeEnum;

bool IsUploadDisabled() { return EnvDefine::IsEnvFlagOn(MstEnvironmentFlags::DisableSnsUpload); }
// Gives 0 while there is no profile; SendTrigger compares its targets with this value.
int64_t GetOwnId() { return Hub()->User().Profile ? Hub()->User().Profile->UserId : 0; }
Routine NotInstallDialog() { return DialogManager::OpenErrorModal(Message::Get(Words::MsgTwitterNotFound)); }

bool IsOfLinkedOnly(PointFrom pointFrom)
{
    // SendTrigger drops these unless IsEnableSns holds. Sharing itself doesn't ask for it, so a
    // picture can go out without any points following.
    return pointFrom == PointFrom::ShareScreenShot || pointFrom == PointFrom::ShareMovie
        || pointFrom == PointFrom::MyPortal;
}

// Neither the controls nor a notice nor a prompt to tap belong to a picture.
void ShowControls(const SceneObject& screen, CanvasGroup* controls, bool isShown)
{
    SimpleInformation::Clear();
    if (controls)
        controls->Opacity = isShown ? 1 : 0;
    // The two calls on the prompt belong in pairs; ShareFrom provides them as PreExec and
    // PostExec.
    const auto prompt = screen.GetInChildren<TapScreen>(true);
    if (prompt && isShown)
        prompt->PostCaptureExec();
    else if (prompt)
        prompt->PreCaptureExec();
}

} // namespace

bool SnsManager::IsSnsAppInstall() { return SnsSharer::CheckInstall(); }

void SnsManager::SetTwitterSetting()
{
    const auto setting =
        GetRecord(Master().Get<MstCommonSettingParamRecord>(), MstCommonSettingTypeEnum::TwitterSetting);
    // A missing or empty setting leaves the class name as it was.
    if (setting && !setting->StrParam1.empty())
        SnsSharer::TwitterAndroidClassName = setting->StrParam1;
}

// ---- sharing

Reply<SnsManager::ShareResult> SnsManager::CheckShare(Words question)
{
    // Error means that the app is missing and the player has been told; Cancel means the player
    // said no. Callers return either as it is, without another dialog.
    if (!IsSnsAppInstall())
    {
        co_yield NotInstallDialog();
        co_return ShareResult::Error;
    }
    const bool isYes =
        co_await DialogManager::OpenQuestion(Message::Get(Words::TitleMoveConfirm), Message::Get(question));
    co_return isYes ? ShareResult::Success : ShareResult::Cancel;
}

Reply<SnsManager::ShareResult> SnsManager::ShareScreenShot(SnsContents::Data data, Words question)
{
    if (IsUploadDisabled())
        co_return ShareResult::Cancel;
    if (const auto result = co_await CheckShare(question); result != ShareResult::Success)
        co_return result;
    // The path is read only now, so the capture must be done before this runs. ShareFrom sees to
    // that by sharing from OnFinishCallback.
    const bool isShared = SnsSharer::ShareImages(data.GetBody(), {CaptureScreenButton::GetScreenShotPath()});
    co_yield ShareResultDialog(PointFrom::ShareScreenShot, data.MessageType, isShared);
    co_return isShared ? ShareResult::Success : ShareResult::Error;
}

Routine SnsManager::ShareFor(Handle<CaptureScreenButton> button, SnsContents::Data data)
{
    // SetFinish must wait for the whole share, a cancelled or failed one too. The button may be
    // gone by then, hence the test of the handle.
    co_yield ShareScreenShot(std::move(data));
    if (button)
        button->SetFinish();
}

Reply<SnsManager::ShareResult> SnsManager::ShareMovie(SnsContents::Data data)
{
    const auto node = AssetBundleManager::Instance()->FindNode(data.FilePath, true);
    // Tested from left to right: with uploads off or no node for the path, the download dialog
    // doesn't open. A download that doesn't succeed also ends as Cancel.
    if (IsUploadDisabled() || !node
        || co_await DownloadManager::Instance()->DownloadConfirmDialog({data.FilePath})
            != DownloadManager::DownloadResult::Success)
        co_return ShareResult::Cancel;
    const std::string film = AssetBundleManager::CachePath + "/" + std::string(node->Path);
    // Without the film on disk there is nothing to ask about; isShared then turns out false and
    // the error dialog follows.
    if (SnsSharer::IsThere(film))
        if (const auto result = co_await CheckShare(Words::MsgTweetAndMovieAsk); result != ShareResult::Success)
            co_return result;
    const bool isShared = SnsSharer::IsThere(film) && SnsSharer::ShareMovie(data.GetBody(), film);
    co_yield ShareResultDialog(PointFrom::ShareMovie, data.MessageType, isShared);
    co_return isShared ? ShareResult::Success : ShareResult::Error;
}

Reply<SnsManager::ShareResult> SnsManager::ForceGetShareMoviePoint(MstSnsMessageEnum messageType)
{
    if (IsUploadDisabled())
        co_return ShareResult::Cancel;
    if (!IsSnsAppInstall())
    {
        co_yield NotInstallDialog();
        co_return ShareResult::Error;
    }
    // No film is shared on this path. The false makes TellPoints leave out the line that says the
    // post is finished.
    co_yield SendTrigger(PointFrom::ShareMovie, messageType, {GetOwnId()}, false);
    co_return ShareResult::Success;
}

Routine SnsManager::ShareResultDialog(PointFrom pointFrom, MstSnsMessageEnum messageType, bool isShared)
{
    // Success has no dialog here, since SendTrigger tells of the points itself.
    if (isShared)
        return SendTrigger(pointFrom, messageType, {GetOwnId()});
    const std::string cause = Message::GetFolderFault(); // then there was no picture
    return DialogManager::OpenErrorModal(cause.empty() ? Message::Get(Words::MsgTweetError) : cause);
}

void SnsManager::ShareFrom(CaptureScreenButton* button, Component* screen, Callback<SnsContents::Data()> contents,
    Callback<bool()> isIdle, Handle<CanvasGroup> controls)
{
    const Handle<CaptureScreenButton> capture = button;
    // The contents are asked for after the capture, so the text tells the state at that time and
    // not at setup.
    const auto share = [screen, capture, contents]
    {
        const auto canvas = screen->GetSceneObject()->GetInParents<Canvas>(); // the screen itself may be hidden
        canvas->Run(ShareFor(capture, contents()));
    };
    const auto see = [screen, controls](bool isAll) -> Callback<void()>
    { return {screen, [screen, controls, isAll] { ShowControls(*screen->GetSceneObject(), controls, isAll); }}; };
    // PreExec hides the controls and PostExec brings them back; without the second they would stay
    // at Opacity 0.
    button->Setup({.CaptureRenderRoot = screen->GetSceneObject(),
        .OnParentReady = std::move(isIdle),
        .PreExec = see(false),
        .PostExec = see(true),
        .OnFinishCallback = {screen, share}});
}

// ---- points

Reply<StoryTours::SnsPoints> SnsManager::SendTrigger(
    PointFrom pointFrom, MstSnsMessageEnum messageType, List<int64_t> targetUserIds, bool existMoviePath)
{
    const bool isVisit = pointFrom == PointFrom::ShowTwitter || pointFrom == PointFrom::ShowHashTag;
    const bool isOwn = targetUserIds.size() == 1 && targetUserIds[0] == GetOwnId();
    // Dropped without a word: an empty list, a visit to one's own page or hashtag, and a source
    // that needs the link while it is off. The list is moved away below, so these tests must come
    // first.
    if (targetUserIds.empty() || (isVisit && isOwn) || (IsOfLinkedOnly(pointFrom) && !IsEnableSns()))
        co_return {};
    const auto [response, points] =
        co_await Hub<StoryTours>()->SendSnsTrigger(pointFrom, messageType, std::move(targetUserIds));
    // A notice of points follows only the two kinds of share; visits and the portal stay silent on
    // success.
    if (!IsSuccess(response))
        co_yield DialogManager::TellFailure(response);
    else if (pointFrom == PointFrom::ShareScreenShot || pointFrom == PointFrom::ShareMovie)
        co_yield TellPoints(pointFrom, points, existMoviePath);
    co_return {response, points};
}

Routine SnsManager::TellPoints(PointFrom pointFrom, int64_t points, bool existMoviePath)
{
    const bool isMovie = pointFrom == PointFrom::ShareMovie;
    // A picture always gets the finish line, a film only with existMoviePath.
    std::string text = isMovie && !existMoviePath ? "" : Message::Get(Words::MsgTweetFinish) + "\n";
    // Points of 0 are told as the daily limit, with separate wording for films. A picture worth 5
    // gets the finish line, the 5 points and the closing line about friends.
    text += points > 0 ? Message::Get(Words::MsgGetSnsPoint, {points})
                       : Message::Get(isMovie ? Words::MsgSnsPointLimitPerDayFromMovie : Words::MsgSnsPointLimitPerDay);
    return DialogManager::OpenNotice(
        Message::Get(Words::Sns), text + "\n" + Message::Get(Words::MsgSnsPointFriendShare));
}

Reply<bool> SnsManager::SendGood(List<Ref<SnsHistoryData>> goodList)
{
    if (!IsEnableSns())
        co_return false;
    const auto answer = co_await Hub<StoryTours>()->SendSnsTrigger(std::move(goodList));
    co_yield DialogManager::TellFailure(answer);
    co_return IsSuccess(answer);
}

Reply<StoryTours::SnsPoints> SnsManager::OpenPortal()
{
    // The own id is no hindrance here, as the portal isn't a visit; IsEnableSns still has to hold.
    // Invalid is passed because no message is shared.
    return SendTrigger(PointFrom::MyPortal, MstSnsMessageEnum::Invalid, {GetOwnId()});
}

// ---- others

Routine SnsManager::ShowTwitter(int64_t targetUserId, std::string twitterAccount)
{
    return Visit(PointFrom::ShowTwitter, targetUserId, MstWebTypeEnum::TwitterUserPage, std::move(twitterAccount));
}

Routine SnsManager::ShowHashTag(int64_t targetUserId, std::string hashTag)
{
    return Visit(PointFrom::ShowHashTag, targetUserId, MstWebTypeEnum::TwitterHashTag, std::move(hashTag));
}

Routine SnsManager::Visit(PointFrom pointFrom, int64_t targetUserId, MstWebTypeEnum page, std::string name)
{
    if (name.empty())
        co_return;
    if (!IsSnsAppInstall())
    {
        co_yield NotInstallDialog();
        co_return;
    }
    // The trigger comes first, and its failure dialog if there is one; the page opens whatever the
    // outcome, even for one's own account, where no trigger is sent.
    co_yield SendTrigger(pointFrom, MstSnsMessageEnum::Invalid, {targetUserId});
    // The name is escaped so that signs with a meaning in an address stay part of the name.
    OpenAddress(WebViewManager::GetUri(page) + WebViewManager::EscapeData(name));
}

} // namespace App
