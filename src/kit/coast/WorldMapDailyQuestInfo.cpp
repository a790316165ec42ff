/*
 * Picks the daily quest to offer and keeps its id, which the button's listener reads only when
 * tapped, so a later check can change the target without a new listener.
 */
#include "kit/coast/WorldMapDailyQuestInfo.hpp"

#include "hub/quest/QuestEntry.hpp"
#include "kit/coast/CoastQuests.hpp"
#include "records/master/quest.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WorldMapDailyQuestInfo)

void WorldMapDailyQuestInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _dailyNormalInfo, _dailyLimitInfo));
}

void WorldMapDailyQuestInfo::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnTapDailyButton(_questId); }});
}

bool WorldMapDailyQuestInfo::CheckPlayableDailyQuestRemain()
{
    auto quests = Hub<QuestEntry>()->GetPlayableDailyQuest();
    UIUtil::SetDisplay(this, !quests.empty());
    if (quests.empty())
        return false;
    QuestCompare::Sort(quests);
    const auto limited =
        std::ranges::find_if(quests, [](const auto& quest) { return GetPlayablePeriodCondition(quest, Master()); });
    const bool isLimited = limited != quests.end();
    UIUtil::SetDisplay(_dailyLimitInfo, isLimited);
    UIUtil::SetDisplay(_dailyNormalInfo, !isLimited);
    // The list isn't empty here, so front() is valid. A quest with a playable period goes before
    // it, and with several of them the first in sort order is taken.
    _questId = (isLimited ? *limited : quests.front())->Id;
    return true;
}

} // namespace App
