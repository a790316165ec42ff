#pragma once
#include "hub/event/StoryTourAssetFolderPathList.hpp"
#include "hub/HubBase.hpp"
#include "records/master/event_names.hpp"
#include "records/master/story_tour_names.hpp"
#include "records/master/web.hpp"
#include "records/protocol/event.hpp"
#include "records/protocol/gacha.hpp"
#include "records/protocol/sns.hpp"
#include "records/user/profile_names.hpp"

#include <algorithm>
#include <optional>

namespace App
{

// The story tour with its lucky box, and what is shared.
class StoryTours : public virtual HubBase
{
public:
    // ---- the tour

    AnswerTo<ProtocolStoryTourGetRewardRequest> SendStoryTourGetRewardRequest();
    AnswerTo<ProtocolEventGachaRequest> SendEventGachaOpen(int64_t eventGachaId, int64_t openNum);
    AnswerTo<ProtocolEventGachaBoxResetRequest> SendEventGachaBoxReset(int64_t eventGachaId);
    static Ref<const MstStoryTourRecord> GetOpenStoryTour(); // can be played, or its rewards still be had
    Ref<StoryTourInfo> GetStoryTourInfo(int64_t storyTourId) const; // none until a login has brought it
    // The first one that is still to come or to be taken; none after the last.
    Ref<const MstStoryTourPointRewardRecord> GetNextReward(const MstStoryTourRecord* tour) const;
    struct BoxNumbers
    {
        int64_t Point = 0; // that the player has
        int64_t ByPoint = 0; // draws that they pay for
        int64_t Remain = 0; // prizes that are left
        int64_t Max = 0; // draws at once

        int64_t Openable() const { return std::min({ByPoint, Remain, Max}); }
        bool IsMaxOpenable() const { return Max > 0 && Openable() == Max; }
    };
    BoxNumbers GetBoxNumbers(const MstEventGachaRecord* gacha) const; // zeros for none
    // Where its pictures lie; at once for the tour that was asked for last.
    void GetStoryTourAssetFolderPath(
        int64_t storyTourEventId, const Callback<void(StoryTourAssetFolderPathList paths)>& callback);

    // ---- sharing

    using SnsPoints = std::pair<Ref<ProtocolSnsTriggerResponse>, int64_t>; // the answer, and what was just earned
    Reply<SnsPoints> SendSnsTrigger(
        MstSnsPointFromEnum pointFrom, MstSnsMessageEnum messageType, List<int64_t> targetUserIds);
    AnswerTo<ProtocolSnsTriggerRequest> SendSnsTrigger(List<Ref<SnsHistoryData>> goodList); // liked
    AnswerTo<ProtocolSnsGetHistoryRequest> SendSnsGetHistory();

    bool IsCoopSns() const; // an account there is linked
    static bool IsTweetRecently(const ProfileDisplayData* data); // where others may see it
    static bool IsTweetRecently(Time lastTweetTime);

private:
    std::optional<StoryTourAssetFolderPathList> _storyTourAssetFolderPaths;
};

} // namespace App
