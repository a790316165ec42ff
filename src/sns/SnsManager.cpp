#include "sns/SnsManager.hpp"

#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/download/DownloadManager.hpp"
#include "core/define/EnvDefine.hpp"
#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/Platform.hpp"
#include "hub/session/AccountCommands.hpp"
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
int64_t GetOwnId() { return Hub()->User().Profile ? Hub()->User().Profile->UserId : 0; }
Routine NotInstallDialog() { return DialogManager::OpenErrorModal(Message::Get(Words::MsgTwitterNotFound)); }

bool IsOfLinkedOnly(PointFrom pointFrom)
{
    return pointFrom == PointFrom::ShareScreenShot || pointFrom == PointFrom::ShareMovie
        || pointFrom == PointFrom::MyPortal;
}

// Neither the controls nor a prompt to tap belong to a picture.
void ShowControls(const SceneObject& screen, CanvasGroup* controls, bool isShown)
{
    if (controls)
        controls->Opacity = isShown ? 1 : 0;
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
    const auto setting = GetRecord(
        MasterdataAccessor::Instance().Get<MstCommonSettingParamRecord>(), MstCommonSettingTypeEnum::TwitterSetting);
    if (setting && !setting->StrParam1.empty())
        SnsSharer::TwitterAndroidClassName = setting->StrParam1;
}

// ---- sharing

Routine SnsManager::CheckShare(Words question, Shared callback)
{
    callback(ShareResult::Error);
    if (!IsSnsAppInstall())
    {
        co_yield NotInstallDialog();
        co_return;
    }
    const Answer<bool> isYes;
    co_yield DialogManager::OpenQuestion(Message::Get(Words::TitleMoveConfirm), Message::Get(question), isYes);
    callback(*isYes ? ShareResult::Success : ShareResult::Cancel);
}

Routine SnsManager::ShareScreenShot(SnsContents::Data data, Shared callback, Words question)
{
    const Answer<ShareResult> result(ShareResult::Cancel);
    if (!IsUploadDisabled())
        co_yield CheckShare(question, result);
    if (*result == ShareResult::Success)
    {
        const bool isShared = SnsSharer::ShareImages(data.GetBody(), {CaptureScreenButton::GetScreenShotPath()});
        co_yield ShareResultDialog(PointFrom::ShareScreenShot, data.MessageType, isShared);
        *result = isShared ? ShareResult::Success : ShareResult::Error;
    }
    callback(*result);
}

Routine SnsManager::ShareMovie(SnsContents::Data data, Shared callback)
{
    const Answer<ShareResult> result(ShareResult::Cancel);
    const auto node = AssetBundleManager::Instance()->FindNode(data.FilePath);
    if (IsUploadDisabled() || !node)
    {
        callback(ShareResult::Cancel);
        co_return;
    }
    const Answer<DownloadManager::DownloadResult> loaded(DownloadManager::DownloadResult::Error);
    co_yield DownloadManager::Instance()->DownloadConfirmDialog({data.FilePath}, loaded);
    const std::string film = AssetBundleManager::CachePath + "/" + std::string(node->Path);
    if (*loaded == DownloadManager::DownloadResult::Success && !SnsSharer::IsThere(film))
    {
        co_yield ShareResultDialog(PointFrom::ShareMovie, data.MessageType, false);
        *result = ShareResult::Error;
    }
    else if (*loaded == DownloadManager::DownloadResult::Success)
        co_yield CheckShare(Words::MsgTweetAndMovieAsk, result);
    if (*result == ShareResult::Success)
    {
        const bool isShared = SnsSharer::ShareMovie(data.GetBody(), film);
        co_yield ShareResultDialog(PointFrom::ShareMovie, data.MessageType, isShared);
        *result = isShared ? ShareResult::Success : ShareResult::Error;
    }
    callback(*result);
}

Routine SnsManager::ForceGetShareMoviePoint(MstSnsMessageEnum messageType, Shared callback)
{
    if (IsUploadDisabled())
        callback(ShareResult::Cancel);
    else if (!IsSnsAppInstall())
    {
        co_yield NotInstallDialog();
        callback(ShareResult::Error);
    }
    else
    {
        co_yield SendTrigger(PointFrom::ShareMovie, messageType, {GetOwnId()}, {}, false);
        callback(ShareResult::Success);
    }
}

Routine SnsManager::ShareResultDialog(PointFrom pointFrom, MstSnsMessageEnum messageType, bool isShared)
{
    return isShared ? SendTrigger(pointFrom, messageType, {GetOwnId()})
                    : DialogManager::OpenErrorModal(Message::Get(Words::MsgTweetError));
}

void SnsManager::ShareFrom(CaptureScreenButton* button, Component* screen, Callback<SnsContents::Data()> contents,
    Callback<bool()> isIdle, Handle<CanvasGroup> controls)
{
    const Handle<CaptureScreenButton> capture = button;
    const auto finish = [capture](ShareResult) { capture->SetFinish(); };
    const auto share = [screen, capture, contents, finish]
    {
        const auto canvas = screen->GetSceneObject()->GetInParents<Canvas>(); // the screen itself may be hidden
        canvas->Run(ShareScreenShot(contents(), {capture, finish}));
    };
    const auto see = [screen, controls](bool isAll) -> Callback<void()>
    { return {screen, [screen, controls, isAll] { ShowControls(*screen->GetSceneObject(), controls, isAll); }}; };
    button->Setup({.CaptureRenderRoot = screen->GetSceneObject(),
        .OnParentReady = std::move(isIdle),
        .PreExec = see(false),
        .PostExec = see(true),
        .OnFinishCallback = {screen, share}});
}

// ---- points

Routine SnsManager::SendTrigger(PointFrom pointFrom, MstSnsMessageEnum messageType, List<int64_t> targetUserIds,
    StoryTours::PointCallback callback, bool existMoviePath)
{
    const bool isVisit = pointFrom == PointFrom::ShowTwitter || pointFrom == PointFrom::ShowHashTag;
    const bool isOwn = targetUserIds.size() == 1 && targetUserIds[0] == GetOwnId();
    if (targetUserIds.empty() || (isVisit && isOwn) || (IsOfLinkedOnly(pointFrom) && !IsEnableSns()))
    {
        callback(nullptr, 0);
        co_return;
    }
    const Answer<Ref<ProtocolSnsTriggerResponse>, int64_t> answer;
    co_yield Hub<StoryTours>()->SendSnsTrigger(pointFrom, messageType, std::move(targetUserIds), answer);
    const auto& [response, points] = *answer;
    callback(response, points);
    if (!IsSuccess(response))
        co_yield DialogManager::TellFailure(CodeOf(response));
    else if (pointFrom == PointFrom::ShareScreenShot || pointFrom == PointFrom::ShareMovie)
        co_yield TellPoints(pointFrom, points, existMoviePath);
}

Routine SnsManager::TellPoints(PointFrom pointFrom, int64_t points, bool existMoviePath)
{
    const bool isMovie = pointFrom == PointFrom::ShareMovie;
    std::string text = isMovie && !existMoviePath ? "" : Message::Get(Words::MsgTweetFinish) + "\n";
    text += points > 0 ? Message::Get(Words::MsgGetSnsPoint, {points})
                       : Message::Get(isMovie ? Words::MsgSnsPointLimitPerDayFromMovie : Words::MsgSnsPointLimitPerDay);
    return DialogManager::OpenNotice(
        Message::Get(Words::Sns), text + "\n" + Message::Get(Words::MsgSnsPointFriendShare));
}

Routine SnsManager::SendGood(List<Ref<SnsHistoryData>> goodList, Callback<void(bool)> callback)
{
    const Answer<Ref<ProtocolSnsTriggerResponse>> answer;
    if (IsEnableSns())
    {
        co_yield Hub<StoryTours>()->SendSnsTrigger(std::move(goodList), answer);
        co_yield DialogManager::TellFailure(CodeOf(*answer));
    }
    callback(IsSuccess(*answer));
}

Routine SnsManager::OpenPortal(StoryTours::PointCallback callback)
{
    return SendTrigger(PointFrom::MyPortal, MstSnsMessageEnum::Invalid, {GetOwnId()}, std::move(callback));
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
    co_yield SendTrigger(pointFrom, MstSnsMessageEnum::Invalid, {targetUserId});
    OpenAddress(WebViewManager::GetUri(page) + WebViewManager::EscapeData(name));
}

} // namespace App
