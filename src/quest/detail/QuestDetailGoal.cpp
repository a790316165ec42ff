/*
 * Turns whatever the party is sent to into one QuestDetailGoal, so that the panel can treat quests
 * and events alike. The public Of looks at the event type and the record that belongs to it, then
 * hands the record to one of the overloads above it or fills in the few fields itself. Fields that
 * aren't named keep their defaults.
 */
#include "quest/detail/QuestDetailGoal.hpp"

#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/event/RescueFloors.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "hub/event/WallDefenseTargetData.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/escape.hpp"
#include "records/master/item.hpp"
#include "records/master/quest.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"

namespace App
{

namespace
{

QuestDetailGoal Of(const MstQuestRecord& quest)
{
    return {.Title = quest.DisplayName,
        .RecommendMight = quest.RecommendMight,
        .RecommendLevel = GetRecommendLevel(&quest, Master()),
        .UseStamina = quest.UseStamina,
        .Dungeon = GetQuestDungeon(&quest, Master()),
        .FirstClearRewards = GetFirstClearRewards(&quest, Master())};
}

QuestDetailGoal Of(const MstRescueLayerFloorRecord& floor)
{
    // The price stands in the layer, which is found by the floor's own Id; might and dungeon come
    // from the floor.
    const auto layer = Master().Get<MstRescueLayerRecord>().Get(floor.Id);
    return {.Title = GetLayerAndFloorName(&floor, Master()),
        .RecommendMight = floor.RecommendMight,
        .RecommendLevel = GetRecommendLevel(&floor, Master()),
        .UseStamina = int32_t(FieldOf(layer, &MstRescueLayerRecord::UseStamina)),
        .Dungeon = Master().Get<MstDungeonRecord>().Get(floor.DungeonId),
        .FirstClearRewards = GetRescueFirstClearRewardAll(&floor, Master())};
}

QuestDetailGoal Of(const MstEscapeDungeonSetRecord& cave)
{
    return {.Title = cave.DisplayName,
        .RecommendMight = cave.RecommendMight,
        .RecommendLevel = GetRecommendLevel(&cave, Master()),
        .UseStamina = cave.UseStamina,
        .Dungeon = Master().Get<MstDungeonRecord>().Get(cave.DungeonId),
        .FirstClearRewards = GetQuestRewardAll(&cave, Master())};
}

} // namespace

QuestDetailGoal QuestDetailGoal::Of(const PartyEditQuestInfo& info)
{
    using enum MstEventTypeEnum;
    // Type and record must both fit. An event whose record is missing falls through to the quest
    // at the end. App:: is needed because the member Of hides the free functions of that name.
    if (info.EventType == Rescue && info.RescueLayerFloorRecord)
        return App::Of(*info.RescueLayerFloorRecord);
    if (info.EventType == Escape && info.EscapeDungeonSetRecord)
        return App::Of(*info.EscapeDungeonSetRecord);
    // Only a level is known here. Might and stamina stay 0, so the entry check finds no stamina
    // lacking.
    if (info.EventType == WallDefense && info.WallDefenseTargetData)
        return {.RecommendLevel = int32_t(info.WallDefenseTargetData->GetLevel())};
    // The level is a fixed 1, since 0 would mean none.
    if (info.EventType == SeasonChallenge && info.SeasonChallengeRecord)
        return {.RecommendLevel = 1, .UseStamina = info.SeasonChallengeRecord->UseStamina};
    // With no quest either, the goal is empty: no title, no price, no dungeon.
    return info.QuestRecord ? App::Of(*info.QuestRecord) : QuestDetailGoal();
}

} // namespace App
