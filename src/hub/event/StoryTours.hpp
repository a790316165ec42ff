#pragma once
#include "hub/event/StoryTourAssetFolderPathList.hpp"
#include "hub/HubBase.hpp"
#include "records/master/web.hpp"
#include "records/protocol/event.hpp"
#include "records/protocol/gacha.hpp"
#include "records/protocol/sns.hpp"

#include <optional>

namespace App
{

// The story tour with its lucky box, and what is shared.
class StoryTours : public virtual HubBase
{
public:
    // ---- the tour; these tell nobody when no answer came

    using RewardCallback = Callback<void(int32_t resCode, List<Ref<ItemModel>> items)>;
    Routine SendStoryTourGetRewardRequest(RewardCallback callback); // nor after a refusal
    Routine SendEventGachaOpen(int64_t eventGachaId, int64_t openNum, Answered<ProtocolEventGachaResponse> callback);
    Routine SendEventGachaBoxReset(int64_t eventGachaId, Answered<ProtocolEventGachaBoxResetResponse> callback);
    // Where its pictures lie; at once for the tour that was asked for last.
    void GetStoryTourAssetFolderPath(
        int64_t storyTourEventId, const Callback<void(StoryTourAssetFolderPathList paths)>& callback);

    // ---- sharing

    using PointCallback = Callback<void(Ref<ProtocolSnsTriggerResponse> response, int64_t points)>; // just earned
    Routine SendSnsTrigger(MstSnsPointFromEnum pointFrom, MstSnsMessageEnum messageType, List<int64_t> targetUserIds,
        PointCallback callback);
    Routine SendSnsTrigger(List<Ref<SnsHistoryData>> goodList, Answered<ProtocolSnsTriggerResponse> callback); // liked
    Routine SendSnsGetHistory(Answered<ProtocolSnsGetHistoryResponse> callback);

    bool IsCoopSns() const; // an account there is linked
    static bool IsTweetRecently(const ProfileDisplayData* data); // where others may see it
    static bool IsTweetRecently(Time lastTweetTime);

private:
    std::optional<StoryTourAssetFolderPathList> _storyTourAssetFolderPaths;
};

} // namespace App
