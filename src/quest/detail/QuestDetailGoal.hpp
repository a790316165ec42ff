#pragma once
#include "hub/party/PartyEditQuestInfo.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/master/item_names.hpp"

#include <string>

namespace App
{

// Where the party goes, as its panel tells it: a quest, or a floor, a cave, a great foe of an event.
struct QuestDetailGoal
{
    std::string Title;
    int64_t RecommendMight = 0;
    int32_t RecommendLevel = 0; // 0 for none
    int32_t UseStamina = 0; // of its event's kind
    Ref<const MstDungeonRecord> Dungeon; // none without one
    List<Ref<const MstRewardRecord>> FirstClearRewards;

    static QuestDetailGoal Of(const PartyEditQuestInfo& info);
};

} // namespace App
