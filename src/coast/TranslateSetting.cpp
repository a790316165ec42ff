/*
 * Turns a quest id into the spot on the coast map where the quest is found. A lasting place wins;
 * a place for a while counts only within its period. An id of zero or less, or one without a
 * record, gives none.
 */
#include "coast/TranslateSetting.hpp"

#include "core/time/AppTimeUtil.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"

namespace App
{

std::optional<TranslateSetting> TranslateSetting::Create(int64_t questId)
{
    const auto& master = Master();
    const auto quest = questId > 0 ? master.Get<MstQuestRecord>().Get(questId) : nullptr;
    if (!quest)
        return {};
    if (const auto place = GetWorldMapPlace(quest, master))
        return TranslateSetting{.WorldMapPlaceRecord = place, .FocusQuestRecord = quest};
    const auto eventPlace = GetWorldMapEventPlace(quest, master);
    if (eventPlace && AppTimeUtil::IsWithinPeriod(eventPlace->Start, eventPlace->End))
        return TranslateSetting{.WorldMapEventPlaceRecord = eventPlace, .FocusQuestRecord = quest};
    return {};
}

} // namespace App
