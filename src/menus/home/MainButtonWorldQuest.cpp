/*
 * Decides which signs hang on the world quest button. ShowNews first clears them all, then goes
 * down a fixed ranking and returns at the first match: key character balloon, daily quest, newly
 * opened place, trial deadline. The new mark alone does not end the search.
 */
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/event/MstTrialPlaySetRecordExtensions.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "kit/coast/WorldMapDailyQuestInfo.hpp"
#include "kit/coast/WorldMapEntry.hpp"
#include "menus/home/HomeButton.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

// The way to the coast, and the most urgent thing there.
class MainButtonWorldQuest final : public HomeButton
{
public:
    void ShowNews(bool isShown) override
    {
        // Each early return below relies on this: a sign that is not reached must not linger from
        // the previous call.
        for (const auto& sign : {_newMark, _progress, _keyCharaInfo, _trialTime})
            UIUtil::SetDisplay(sign, false);
        UIUtil::SetDisplay(_dailyQuestInfo, false);
        if (!isShown || !IsOpen() || !Hub<QuestEntry>()->IsAchieveWorldMapTutorialQuest())
            return;
        if (AppPrefs::GetWorldQuestInfoBalloon())
            return UIUtil::SetDisplay(_keyCharaInfo, true);
        // Set before the check, so that the daily button already has its target when quests
        // remain.
        _dailyQuestInfo->OnTapDailyButton = {
            this, [this](int64_t questId) { GoTo(WorldMapEntry{.ForceOpenQuestId = questId}); }};
        if (_dailyQuestInfo->CheckPlayableDailyQuestRemain())
            return;
        // No return here, so this mark can stand beside the progress sign or the trial time.
        UIUtil::SetDisplay(_newMark, !AppPrefs::GetNewPlayableWorldQuest().empty());
        if (!AppPrefs::GetNewOpenWorldMapPlace().empty())
            return UIUtil::SetDisplay(_progress, true);
        const Time end = GetPlayableTrialPlayEarliestTime();
        // An empty time, or one from PelDateTimeMax on, is no deadline that could be printed.
        if (end == Time() || end >= DateTimeDef::PelDateTimeMax)
            return;
        UIUtil::SetDisplay(_trialTime, true);
        _trialPlayTimeText->Text = Message::Get(MstMessageTypeEnum::Until, {AppTimeUtil::GetMdHmString(end)});
    }

private:
    void Bind(SceneFields& fields) override
    {
        HomeButton::Bind(fields);
        fields.Bind(NAMED(_newMark, _progress, _keyCharaInfo, _trialTime, _trialPlayTimeText, _dailyQuestInfo));
    }

    Handle<SceneObject> _newMark, _progress, _keyCharaInfo, _trialTime;
    Handle<Label> _trialPlayTimeText;
    Handle<WorldMapDailyQuestInfo> _dailyQuestInfo;
};

HOVRA_COMPONENT(MainButtonWorldQuest)

} // namespace App
