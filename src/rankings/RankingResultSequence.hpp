#pragma once
#include "core/SingletonComponent.hpp"
#include "engine/Reply.hpp"
#include "kit/results/CommonAchievementPopup.hpp"
#include "rankings/RankingResultCards.hpp"
#include "rankings/RankingResultMyRecord.hpp"
#include "rankings/RankingResultWindow.hpp"
#include "sns/SnsContents.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// What came of a ranking that is over: the event, the player's place, and what was given for it. The scene
// RankingResult, over the home.
class RankingResultSequence final : public SingletonComponent<RankingResultSequence>
{
public:
    // What waits for the player, one after the other. Nothing happens, and nobody is called, when there is none.
    static Routine StartRankingResult(Callback<void()> onStart, Callback<void()> onFinish);

    // How the best of a season are presented, below that object. Empty: the step is left out.
    static inline Callback<Routine(SceneObject* parent, int64_t eventId, Text pastRanking)> ShowSeasonTop;

private:
    void Bind(SceneFields& fields) override;
    void OnSingletonAwake() override;

    // Begins and ends behind the loading cover. Whether there was something to show: if not, the others wait.
    Reply<bool> Play(MstEventTypeEnum eventType, int64_t eventId);
    Routine PlayRewards(MstEventTypeEnum eventType, int64_t eventId, List<Ref<ItemModel>> rewards);
    Routine PlayContributionPoint(MstEventTypeEnum eventType, int64_t eventId, int64_t gained);

    Handle<RankingResultWindow> _window;
    Handle<RankingResultTitle> _title;
    Handle<RankingResultHonor> _honor;
    Handle<RankingResultRewardTitle> _rewardTitle;
    Handle<RankingResultRewardItem> _rewardItem;
    Handle<RankingResultRewardContributionPoint> _rewardContributionPoint;
    Handle<RankingResultMyRecord> _myRecord;
    Handle<CommonAchievementPopup> _achievementPopup;
    Handle<CaptureScreenButton> _captureButton; // beside the player's place
    SnsContents::Data _share; // what it tells
};

} // namespace App
