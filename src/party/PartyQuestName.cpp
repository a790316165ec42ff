/*
 * Builds the name of what a party is made up for. GetQuestName picks the record that belongs to
 * the event type, and the GetName overload for that record joins a place, day or enemy type with
 * the name proper. Where the record is missing, rescue, escape, wall defence and season challenge
 * fall back to a general message for the event, while ordinary quests give an empty string.
 */
#include "party/PartyQuestName.hpp"

#include "core/Message.hpp"
#include "core/util/StringDefine.hpp"
#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/time/MstDayOfWeekRecordExtensions.hpp"
#include "hub/event/WallDefenseTargetData.hpp"
#include "records/master/common.hpp"
#include "records/master/enemy.hpp"
#include "records/master/escape.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/wall_defense.hpp"

namespace App
{

namespace
{

std::string GetName(const MstQuestRecord* quest)
{
    if (!quest)
        return {};
    // No layer is looked up for a world map quest, so layer is null there. It goes through FieldOf
    // as a pointer, since reading layer->LayerName directly would dereference null.
    const auto layer = IsWorldMapQuest(quest, Master()) ? nullptr : GetWorldLayerRecord(quest, Master());
    return StringDefine::JoinNames({FieldOf(layer, &MstWorldLayerRecord::LayerName), quest->DisplayName});
}

std::string GetName(const MstRescueLayerFloorRecord* floor)
{
    if (!floor)
        return Message::Get(MstMessageTypeEnum::RescueEvent);
    const auto layer = Master().Get<MstRescueLayerRecord>().Get(floor->Id);
    return StringDefine::JoinNames({FieldOf(layer, &MstRescueLayerRecord::LayerName), floor->FloorName});
}

std::string GetName(const WallDefenseTargetData* target)
{
    if (!target)
        return Message::Get(MstMessageTypeEnum::WallDefenseEvent);
    return StringDefine::JoinNames({GetDisplayName(target->GetEnemyTypeEnum()), target->GetEnemyName()});
}

std::string GetName(const MstSeasonChallengeBattleSettingRecord* battle)
{
    if (!battle)
        return Message::Get(MstMessageTypeEnum::SeasonChallenge);
    const auto boss = GetSeasonChallengeBossRecord(battle, Master());
    return StringDefine::JoinNames(
        {GetDisplayName(battle->DayOfWeekTypeId), FieldOf(boss, &MstEnemyRecord::DisplayName)});
}

} // namespace

std::string GetQuestName(const PartyEditQuestInfo* quest)
{
    // A null quest is treated as Invalid and ends in the first group of cases, which is why only
    // that group tests the pointer. The cases from Rescue on are reached with a real quest and may
    // dereference it.
    switch (quest ? quest->EventType : MstEventTypeEnum::Invalid)
    {
    case MstEventTypeEnum::Invalid:
    case MstEventTypeEnum::Normal:
    case MstEventTypeEnum::StoryTour: return quest ? GetName(quest->QuestRecord) : "";
    case MstEventTypeEnum::Rescue: return GetName(quest->RescueLayerFloorRecord);
    case MstEventTypeEnum::Escape:
        // Escape has no GetName overload, so its fallback is chosen here.
        return quest->EscapeDungeonSetRecord ? std::string(quest->EscapeDungeonSetRecord->DisplayName)
                                             : Message::Get(MstMessageTypeEnum::EscapeEvent);
    case MstEventTypeEnum::WallDefense: return GetName(quest->WallDefenseTargetData);
    case MstEventTypeEnum::SeasonChallenge: return GetName(quest->SeasonChallengeBattleSetting);
    // An event type not named above gives an empty name.
    default: return {};
    }
}

} // namespace App
