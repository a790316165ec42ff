#pragma once
#include "engine/Coroutine.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "hub/event/StoryTours.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/profile_names.hpp"
#include "sns/SnsContents.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// The way to where players show each other what they have seen: over an app of the device, which the player may have
// linked to the game's account. Visits, likes and pictures earn points.
class SnsManager
{
public:
    enum class ShareResult
    {
        Cancel,
        Error,
        Success
    };

    static bool IsEnableSns() { return Hub<StoryTours>()->IsCoopSns(); } // an account is linked
    static bool IsSnsAppInstall();
    static void SetTwitterSetting(); // which page of that app takes a post: the design data know

    // ---- sharing. Nothing happens before the prologue has ended and while the server doesn't want it.

    static Reply<ShareResult> ShareScreenShot(SnsContents::Data data,
        MstMessageTypeEnum question = MstMessageTypeEnum::MsgTweetAsk); // with the last picture of the screen
    static Routine ShareFor(Handle<CaptureScreenButton> button, SnsContents::Data data); // which has taken that picture
    static Reply<ShareResult> ShareMovie(SnsContents::Data data);
    static Reply<ShareResult> ForceGetShareMoviePoint(MstSnsMessageEnum messageType); // for an ending without one
    // The button takes a picture of that screen and shares it; only while `isIdle` says so, if it is given. What
    // belongs to `controls` isn't on the picture.
    static void ShareFrom(CaptureScreenButton* button, Component* screen, Callback<SnsContents::Data()> contents,
        Callback<bool()> isIdle = {}, Handle<CanvasGroup> controls = {});

    // ---- others, and the portal that tells who was there

    static Routine ShowTwitter(int64_t targetUserId, std::string twitterAccount);
    static Routine ShowHashTag(int64_t targetUserId, std::string hashTag);
    static Reply<StoryTours::SnsPoints> OpenPortal();
    static Reply<bool> SendGood(List<Ref<SnsHistoryData>> goodList); // whether they were taken
    // What happened is reported, and what it earned told. Nothing is sent that earns nothing.
    static Reply<StoryTours::SnsPoints> SendTrigger(MstSnsPointFromEnum pointFrom, MstSnsMessageEnum messageType,
        List<int64_t> targetUserIds, bool existMoviePath = true);

    // ---- the player's own account there

    static Routine CoopSns(); // links it, unless one is
    static Reply<bool> ConfirmSns(); // the player agrees to its rules, whenever they have changed

private:
    static Reply<ShareResult> CheckShare(MstMessageTypeEnum question);
    static Routine ShareResultDialog(MstSnsPointFromEnum pointFrom, MstSnsMessageEnum messageType, bool isShared);
    static Routine TellPoints(MstSnsPointFromEnum pointFrom, int64_t points, bool existMoviePath);
    static Routine Visit(MstSnsPointFromEnum pointFrom, int64_t targetUserId, MstWebTypeEnum page, std::string name);
    static Routine Authenticate();
    static Routine OfferName();
};

} // namespace App
