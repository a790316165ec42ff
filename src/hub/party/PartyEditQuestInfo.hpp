#pragma once
#include "base/Ref.hpp"
#include "base/Text.hpp"
#include "core/App.hpp"
#include "data/queries/battle/Might.hpp"
#include "records/master/escape_names.hpp"
#include "records/master/quest_names.hpp"
#include "records/master/rescue_names.hpp"
#include "records/master/season_challenge_names.hpp"
#include "records/master/wall_defense_names.hpp"

#include <optional>
#include <utility>

namespace App
{

struct WallDefenseTargetData;

// What a party is made up for: its quest or event, with the rows that say what helps there.
struct PartyEditQuestInfo
{
    MstEventTypeEnum EventType{};
    Ref<const MstQuestRecord> QuestRecord;
    Ref<const MstEscapeRecord> EscapeRecord;
    Ref<const MstEscapeDungeonSetRecord> EscapeDungeonSetRecord;
    Ref<const MstRescueRecord> RescueRecord;
    Ref<const MstRescueLayerFloorRecord> RescueLayerFloorRecord;
    Ref<const MstWdRecord> WallDefenseRecord;
    Ref<App::WallDefenseTargetData> WallDefenseTargetData;
    Ref<const MstSeasonChallengeRecord> SeasonChallengeRecord;
    Ref<const MstSeasonChallengeBattleSettingRecord> SeasonChallengeBattleSetting;

    bool IsValid() const; // it has the row that its type asks for
    bool IsExistEventBonus() const; // some styles and gear count more there
    bool IsMainQuest() const;
    // An element, and kinds of blow; None where nothing is recommended.
    std::pair<MstAttributionEnum, List<MstAttributionEnum>> GetRecommendAttributions() const;
    int64_t GetWeaponPlaceBonusSetId() const;
    std::optional<MightSetting> CreateMightSetting() const; // what counts for might there; none unless valid
    // Each id once, in the order of the rows.
    List<int64_t> GetEventBonusStyleId() const;
    List<int64_t> GetEventBonusSpiritId() const;
    List<int64_t> GetEventBonusAccessoryId() const;
};

} // namespace App
