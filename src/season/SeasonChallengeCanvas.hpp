/*
 * Declares the top screen of the season event, on which the player sees the day's target and
 * starts the fight. Its owner hands in the records through Initialize, waits for IsReady, then
 * runs the ranking report, PlayIn and, for a new season, PlayNewSeason. Readiness and idleness are
 * those of the base, narrowed by the parts this canvas adds.
 */
#pragma once
#include "art/living/CommonNavigateCharacter.hpp"
#include "events/EventTopCanvas.hpp"
#include "menus/side/CommonGemInfo.hpp"
#include "quest/detail/QuestDetail.hpp"
#include "season/SeasonChallengeTarget.hpp"

namespace App
{

// The top of Seven Bells: today's whale, and the crew that goes.
class SeasonChallengeCanvas final : public EventTopCanvas
{
public:
    struct Setting
    {
        Ref<const MstSeasonChallengeRecord> SeasonChallengeRecord;
        Ref<const MstSeasonChallengeBattleSettingRecord> BattleSetting; // today's
    };

    Callback<void()> OnEnterBattle;

    void Initialize(Setting setting); // any number of times
    // The navigator counts too, so whoever waits for this before PlayIn doesn't start without her.
    bool IsReady() const override { return EventTopCanvas::IsReady() && _navigateCharacter->IsReady(); }
    // While the quest detail is busy, the whole canvas counts as busy.
    bool IsIdle() const override { return EventTopCanvas::IsIdle() && _questDetail->IsIdle(); }
    void PlayIn() override;

    Routine UpdateShowRankingProgress(); // once a week, behind the loading cover
    Routine PlayNewSeason();
    void PlayNavigatorAnimation(bool isAfterBattle);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;

    void ShowDay();
    void ShowFooter() override;
    void ShowQuestDetail();
    Routine ShowRewards();
    // A refill renews the AP part alone, without another Initialize.
    void OnRefilled() override { _questDetail->UpdateApInfo(); }

    Handle<Label> _honorMedalNumText, _dayOfWeekText, _worldLayerText;
    std::vector<Handle<SceneObject>> _todaySigns; // from Sunday on
    Handle<SeasonChallengeTarget> _seasonChallengeTarget;
    Handle<CommonGemInfo> _commonGemInfo;
    Handle<QuestDetail> _questDetail;
    Handle<CommonNavigateCharacter> _navigateCharacter;

    Setting _setting;
};

} // namespace App
