#pragma once
#include "hub/battle/BattleBasicData.hpp"
#include "hub/HubBase.hpp"
#include "records/master/player.hpp"
#include "records/master/season_challenge.hpp"
#include "records/protocol/event.hpp"
#include "records/user/ranking.hpp"

#include <array>

namespace App
{

struct BattleResultData;

// One foe, another mood each day of the week. The damage done to it is the score.
class SeasonChallenges : public virtual HubBase
{
public:
    // ---- each day has a party of its own

    static constexpr std::array<std::pair<MstDayOfWeekTypeEnum, MstPartyNoEnum>, 7> SeasonChallengePartyNoDic = {
        {{MstDayOfWeekTypeEnum::MONDAY, MstPartyNoEnum::SeasonChallnegeMonday},
            {MstDayOfWeekTypeEnum::TUESDAY, MstPartyNoEnum::SeasonChallnegeTuesday},
            {MstDayOfWeekTypeEnum::WEDNESDAY, MstPartyNoEnum::SeasonChallnegeWednesday},
            {MstDayOfWeekTypeEnum::THURSDAY, MstPartyNoEnum::SeasonChallnegeThursday},
            {MstDayOfWeekTypeEnum::FRIDAY, MstPartyNoEnum::SeasonChallnegeFriday},
            {MstDayOfWeekTypeEnum::SATURDAY, MstPartyNoEnum::SeasonChallnegeSaturday},
            {MstDayOfWeekTypeEnum::SUNDAY, MstPartyNoEnum::SeasonChallnegeSunday}}};
    static int32_t SeasonChallengePartyNo(MstDayOfWeekTypeEnum dayOfWeek); // 0 for no day
    static MstDayOfWeekTypeEnum SeasonChallengePartyDayOfWeek(int32_t partyNo); // Monday for any other party
    static int32_t GetCurrentSeasonChallengePartyNo(MstDayOfWeekTypeEnum dayOfWeek); // or the one chosen for all days

    // ---- the player's scores; none or 0 without

    Ref<SeasonChallengeInfo> GetSeasonChallengeInfo(int64_t eventId) const;
    List<Ref<SeasonChallengeWeekInfo>> GetSeasonChallengeWeekInfoList(int64_t eventId) const;
    Ref<SeasonChallengeWeekInfo> GetSeasonChallengeWeekInfo(int64_t eventId, MstDayOfWeekTypeEnum dayOfWeek) const;
    static int64_t GetCurrentSeasonChallengeEventId(); // announced, or still with rewards
    static int64_t GetPlayableSeasonChallengeEventId();
    // Whether the season has come a week further since its progress was last shown.
    static bool CheckDisplaySeasonChallengeProgress(Time nowTime);

    // ---- the fight

    AnswerTo<ProtocolSeasonChallengeEntryRequest> SendSeasonChallengeEntry(
        Time entryDateTime, int64_t eventId, MstDayOfWeekTypeEnum dayOfWeek);
    AnswerTo<ProtocolSeasonChallengeResultRequest> SendSeasonChallengeResult(
        BattleResultData battleResultData, int64_t damageValue);
    // None when there is nothing to fight.
    Ref<BattleBasicData> CreateSeasonChallengeBasicData(
        const Ref<const MstSeasonChallengeRecord>& seasonChallengeRecord,
        const Ref<const MstSeasonChallengeBattleSettingRecord>& battleSettingRecord) const;
};

} // namespace App
