#include "hub/party/PartyEditQuestInfo.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "hub/event/WallDefenseTargetData.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/escape.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "records/master/rescue.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/wall_defense.hpp"

#include <algorithm>

namespace App
{

namespace
{

template <class Row>
List<int64_t> Collect(int64_t setId, int64_t Row::* field)
{
    auto ids = List<int64_t>::Empty();
    if (setId)
        for (const Row& row : Master().Get<Row>().Each(setId))
            if (row.*field && std::ranges::find(ids, row.*field) == ids.end())
                ids.push_back(row.*field);
    return ids;
}

template <class Row>
int64_t IdOf(const Ref<const Row>& row)
{
    return row ? row->Id : 0;
}

} // namespace

bool PartyEditQuestInfo::IsValid() const
{
    switch (EventType)
    {
    case MstEventTypeEnum::Normal:
    case MstEventTypeEnum::StoryTour: return bool(QuestRecord);
    case MstEventTypeEnum::Rescue: return bool(RescueRecord);
    case MstEventTypeEnum::Escape: return bool(EscapeRecord);
    case MstEventTypeEnum::WallDefense: return bool(WallDefenseRecord);
    case MstEventTypeEnum::SeasonChallenge: return bool(SeasonChallengeRecord);
    default: return false;
    }
}

bool PartyEditQuestInfo::IsExistEventBonus() const
{
    return EventType == MstEventTypeEnum::Rescue || EventType == MstEventTypeEnum::Escape
        || EventType == MstEventTypeEnum::WallDefense || EventType == MstEventTypeEnum::SeasonChallenge;
}

bool PartyEditQuestInfo::IsMainQuest() const
{
    return (EventType == MstEventTypeEnum::Normal || EventType == MstEventTypeEnum::StoryTour) && QuestRecord
        && QuestRecord->QuestType == MstQuestTypeEnum::Main;
}

std::pair<MstAttributionEnum, List<MstAttributionEnum>> PartyEditQuestInfo::GetRecommendAttributions() const
{
    const MasterdataAccessor& master = Master();
    std::pair<MstAttributionEnum, List<MstAttributionEnum>> result;
    const auto take = [&](const std::pair<MstAttributionEnum, MstAttributionEnum>& pair)
    { result = {pair.first, {pair.second}}; };
    switch (EventType)
    {
    case MstEventTypeEnum::Normal:
    case MstEventTypeEnum::StoryTour:
        if (QuestRecord)
            take(App::GetRecommendAttributions(QuestRecord, master));
        break;
    case MstEventTypeEnum::Rescue:
        if (RescueRecord && RescueLayerFloorRecord)
            take(App::GetRecommendAttributions(RescueLayerFloorRecord, master));
        break;
    case MstEventTypeEnum::Escape:
        if (EscapeRecord && EscapeDungeonSetRecord)
            take(App::GetRecommendAttributions(EscapeDungeonSetRecord, master));
        break;
    case MstEventTypeEnum::WallDefense:
        if (WallDefenseTargetData)
            for (const MstAttributionEnum weakness : WallDefenseTargetData->GetWeakAttributionEnums(master))
            {
                if (IsElementalAttribution(weakness))
                    result.first = weakness;
                else if (IsPhysicsAttribution(weakness))
                    result.second.push_back(weakness);
            }
        break;
    case MstEventTypeEnum::SeasonChallenge:
        if (SeasonChallengeBattleSetting)
            result = App::GetRecommendAttributions(SeasonChallengeBattleSetting, master);
        break;
    default: break;
    }
    if (result.second.empty())
        result.second.push_back(MstAttributionEnum::None);
    return result;
}

int64_t PartyEditQuestInfo::GetWeaponPlaceBonusSetId() const
{
    const MasterdataAccessor& master = Master();
    const auto of = [](const Ref<const MstWorldLayerRecord>& layer)
    { return layer ? layer->WeaponPlaceBonusSetId : 0; };
    switch (EventType)
    {
    case MstEventTypeEnum::Normal:
    case MstEventTypeEnum::StoryTour: return of(GetWorldLayerRecord(QuestRecord, master));
    case MstEventTypeEnum::Rescue:
        return RescueRecord ? of(master.Get<MstWorldLayerRecord>().Get(RescueRecord->EventLayer)) : 0;
    case MstEventTypeEnum::Escape: return EscapeRecord ? EscapeRecord->WeaponPlaceBonusSetId : 0;
    case MstEventTypeEnum::SeasonChallenge:
        return SeasonChallengeBattleSetting ? SeasonChallengeBattleSetting->WeaponPlaceBonusSetId : 0;
    default: return 0;
    }
}

std::optional<MightSetting> PartyEditQuestInfo::CreateMightSetting() const
{
    if (!IsValid() || EventType == MstEventTypeEnum::StoryTour)
        return std::nullopt;
    const auto [element, blows] = GetRecommendAttributions();
    MightSetting setting{.RecommendedAttribution1 = element,
        .RecommendedAttribution2 = blows,
        .WeaponPlaceBonusSetId = GetWeaponPlaceBonusSetId()};
    if (EventType == MstEventTypeEnum::Normal)
        setting.Level = GetRecommendLevel(QuestRecord, Master());
    else if (EventType == MstEventTypeEnum::SeasonChallenge)
        setting.Level = 1;
    else if (EventType == MstEventTypeEnum::WallDefense)
    {
        // The first two weaknesses, whatever they are.
        auto weak = List<MstAttributionEnum>::Empty();
        if (WallDefenseTargetData)
            weak = WallDefenseTargetData->GetWeakAttributionEnums(Master());
        weak.resize(2);
        setting.RecommendedAttribution1 = weak[0];
        setting.RecommendedAttribution2 = {weak[1]};
        setting.EventId = WallDefenseRecord->Id;
    }
    return setting;
}

List<int64_t> PartyEditQuestInfo::GetEventBonusStyleId() const
{
    switch (EventType)
    {
    case MstEventTypeEnum::Rescue: return Collect(IdOf(RescueRecord), &MstRescueStyleBonusRecord::StyleId);
    case MstEventTypeEnum::Escape: return Collect(IdOf(EscapeRecord), &MstEscapeStyleBonusRecord::StyleId);
    case MstEventTypeEnum::WallDefense: return Collect(IdOf(WallDefenseRecord), &MstWdStyleBonusRecord::StyleId);
    case MstEventTypeEnum::SeasonChallenge:
        return Collect(SeasonChallengeBattleSetting ? SeasonChallengeBattleSetting->StyleBonusSetting : 0,
            &MstSeasonChallengeStyleBonusSettingRecord::StyleId);
    default: return List<int64_t>::Empty();
    }
}

List<int64_t> PartyEditQuestInfo::GetEventBonusSpiritId() const
{
    switch (EventType)
    {
    case MstEventTypeEnum::Rescue: return Collect(IdOf(RescueRecord), &MstRescueSpiritBonusRecord::SpiritId);
    case MstEventTypeEnum::Escape: return Collect(IdOf(EscapeRecord), &MstEscapeSpiritBonusRecord::SpiritId);
    case MstEventTypeEnum::WallDefense: return Collect(IdOf(WallDefenseRecord), &MstWdSpiritBonusRecord::SpiritId);
    case MstEventTypeEnum::SeasonChallenge:
        return Collect(SeasonChallengeBattleSetting ? SeasonChallengeBattleSetting->SpiritBonusSetting : 0,
            &MstSeasonChallengeSpiritBonusSettingRecord::SpiritId);
    default: return List<int64_t>::Empty();
    }
}

List<int64_t> PartyEditQuestInfo::GetEventBonusAccessoryId() const
{
    return Collect(EventType == MstEventTypeEnum::SeasonChallenge && SeasonChallengeBattleSetting
            ? SeasonChallengeBattleSetting->AccessoryBonusSetting
            : 0,
        &MstSeasonChallengeAccessoryBonusSettingRecord::AccessoryId);
}

} // namespace App
