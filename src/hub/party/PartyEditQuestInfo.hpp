#pragma once
#include "base/Ref.hpp"
#include "core/App.hpp"
#include "records/Forward.hpp"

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
};

} // namespace App
